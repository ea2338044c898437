import type { ContentEnvironment } from '../../packages/kv-api';
import type { WorkoutSettings } from '../../packages/workout-engine';
import type { CurrentAccountStatus } from '../purchases/account-status';
import { DEFAULT_ACCOUNT_STATUS } from '../purchases/account-status';

/** Most new members are somewhere around this age, so the picker starts here. */
export const DEFAULT_BIRTH_YEAR = new Date().getFullYear() - 35;

export interface UserAccount {
  env: ContentEnvironment;
  authType: string | null;
  affiliateId: string | null;
  signUpDate: string | number | null;
  orgId: string | null;
  locale: string | null;
  email: string | null;
  emailPreference: unknown;
  freeWorkoutLimit: number | null;
  /** Milliseconds. */
  nextOnboardingPrompt: number | null;
  onboardingChoice: string | null;
  onboardingChoiceSecondary: string | null;
  pinnedCollection: string | null;
  homeDisplayCardChoice: 'my-plan' | 'daily-workouts' | 'pinned-collection' | 'other-recommendation' | null;
  stepSource?: string | null;
  gymPassId?: string | null;
  /** The member as the payment service knows them, after a purchase on the web. */
  stripeId?: string;
  groups?: string[];
  uid?: string;
}

/** All-time totals; only the backend writes them. */
export interface AllTimeStats {
  activeDays: number;
  caloriesBurned: number;
  totalSessions: number;
  totalWorkoutTime: number;
  workoutStreakWeeks: number;
  lastWorkoutCreatedOn: string | null;
  lastWorkoutTimestampMillis: number;
  lastWorkoutCollectionSlug: string | null;
  lastWorkoutSlug: string | null;
  streakWeekStart: string | null;
  lastContentViewedOn: string | null;
  lastContentTimestampMillis: number | null;
  lastContentCollectionSlug: string | null;
  lastContentSlug: string | null;
  /** Both are missing until the first steps have arrived. */
  stepCountTotal?: number;
  distanceMetersTotal?: number;
}

export interface UserProfile {
  activityLevel: string | null;
  /** In the member's own unit, see `weightType`. */
  displayWeight: number;
  weightInLbs: number;
  weightType: 'lb' | 'kg';
  birthYear: number;
  firstName: string | null;
  gender: string | null;
  goal: string | null;
  help: string | null;
  lastName: string | null;
  /** A JPEG data URL. */
  photo: string | null;
  weeklyGoal: number;
  dailyStepGoal: number;
  distanceUnit: 'miles' | 'kilometers';
  workoutInterest: string[] | null;
  injuryArea: string[] | null;
  /** From 0 to 4 for each injured area. */
  painScale: Record<string, number> | null;
  workoutMinutesGoal: number;
}

/** When the member signed in; content released since then is marked as new. Milliseconds. */
export interface ReleaseData {
  previousSignInTimestamp: number;
  currentSignInTimestamp: number;
}

export interface UserMeta {
  releaseData?: ReleaseData;
  lastFeatureAnnouncementSeen?: number;
  lastFeatureAnnouncementVersionSeen?: string;
  lastEnjoyingWorkoutsAsked?: number;
  lastShareYearInReviewAsked?: number;
}

/** The tokens and choices of one connected service. */
interface UserIntegration {
  accessToken?: string | null;
  refreshToken?: string | null;
  /** Fitbit's token. */
  access_token?: string;
  readWorkoutsFrom?: boolean;
  writeWorkoutsTo?: boolean;
  [field: string]: unknown;
}

export type UserIntegrations = Record<string, UserIntegration | undefined>;

export interface UserEntitlements {
  allowPremium?: { code?: string; source?: string; requireEmailVerification?: boolean };
}

/** The member's document, users/{uid}. */
export interface UserDoc {
  account: UserAccount;
  allTimeStats: AllTimeStats;
  integrations: UserIntegrations;
  currentAccountStatus: CurrentAccountStatus;
  profile: UserProfile;
  meta: UserMeta;
  entitlements: UserEntitlements;
  workoutSettings: Partial<WorkoutSettings>;
  plan: { currentPlanSlug: string | null };
  /** The member's challenge entries by challenge id. */
  challenges?: Record<string, unknown>;
}

/** A document as it is stored: older ones lack fields, and so may each of their records. */
export type StoredUserDoc = { [Field in keyof UserDoc]?: Partial<UserDoc[Field]> };

export const DEFAULT_USER_DOC: UserDoc = {
  account: {
    env: 'prod',
    authType: null,
    affiliateId: null,
    signUpDate: null,
    orgId: null,
    locale: null,
    email: null,
    emailPreference: null,
    freeWorkoutLimit: null,
    nextOnboardingPrompt: null,
    onboardingChoice: null,
    onboardingChoiceSecondary: null,
    pinnedCollection: null,
    homeDisplayCardChoice: null,
  },
  allTimeStats: {
    activeDays: 0,
    caloriesBurned: 0,
    totalSessions: 0,
    totalWorkoutTime: 0,
    workoutStreakWeeks: 0,
    lastWorkoutCreatedOn: null,
    lastWorkoutTimestampMillis: 0,
    lastWorkoutCollectionSlug: null,
    lastWorkoutSlug: null,
    streakWeekStart: null,
    lastContentViewedOn: null,
    lastContentTimestampMillis: null,
    lastContentCollectionSlug: null,
    lastContentSlug: null,
  },
  integrations: {},
  currentAccountStatus: DEFAULT_ACCOUNT_STATUS,
  profile: {
    activityLevel: null,
    displayWeight: 175,
    weightInLbs: 175,
    weightType: 'lb',
    birthYear: DEFAULT_BIRTH_YEAR,
    firstName: null,
    gender: null,
    goal: null,
    help: null,
    lastName: null,
    photo: null,
    weeklyGoal: 3,
    dailyStepGoal: 10000,
    distanceUnit: 'miles',
    workoutInterest: null,
    injuryArea: null,
    painScale: null,
    workoutMinutesGoal: 150,
  },
  meta: {},
  entitlements: {},
  workoutSettings: {},
  plan: { currentPlanSlug: null },
};
