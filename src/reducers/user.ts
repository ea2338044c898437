import type { Favorite } from '../global/favorites/favorites';
import { firstDashPart, secondDashPart } from '../global/plans/plan-slugs';
import { emptyUserStats, type UserStats } from '../global/statistics/user-stats';
import { DEFAULT_RELEASE_DATA } from '../global/user-doc/release-data';
import {
  type AllTimeStats,
  DEFAULT_USER_DOC,
  type ReleaseData,
  type StoredUserDoc,
  type UserAccount,
  type UserDoc,
  type UserIntegrations,
  type UserProfile,
} from '../global/user-doc/user-doc';
import type { ContentEnvironment } from '../packages/kv-api';
import { type Action, ActionType } from './action-types';

/** The member's document as last received, and what the application knows besides. */
export interface UserState extends UserDoc {
  favorites: Favorite[];
  /** The device has held this member's data since a sign-in. At a start without a session it is a trace of the last. */
  hasSignedIn: boolean;
  userJustSignedUp: boolean;
  /** Level and goal of the plan that the member has begun; without one, those that suit their profile. */
  recommendedLevel: string | null;
  recommendedGoal: string | null;
  userProfilePhotoUploading: boolean;
  /** The document has arrived since the application started. */
  userLoaded: boolean;
  userStats: UserStats;
  userStatsLoaded: boolean;
  userStatsUpdating: boolean;
  loyalUser: boolean;
  loyalUserLoaded: boolean;
  legacyProUser: boolean;
  releaseData: ReleaseData;
}

export const initialUserState = (): UserState => ({
  ...DEFAULT_USER_DOC,
  favorites: [],
  hasSignedIn: false,
  userJustSignedUp: false,
  recommendedLevel: null,
  recommendedGoal: null,
  userProfilePhotoUploading: false,
  userLoaded: false,
  userStats: emptyUserStats(),
  userStatsLoaded: false,
  userStatsUpdating: false,
  loyalUser: false,
  loyalUserLoaded: false,
  legacyProUser: false,
  releaseData: DEFAULT_RELEASE_DATA,
});

export function userReducer(state = initialUserState(), action: Action): UserState {
  switch (action.type) {
    case ActionType.SET_USER_DOC:
      return withUserDoc(state, action.userDoc ?? {});
    case ActionType.SET_USER_ACCOUNT:
      return { ...state, account: { ...state.account, ...action.account } };
    case ActionType.SET_USER_LOCALE:
      return { ...state, account: { ...state.account, locale: action.locale } };
    case ActionType.SET_USER_INTEGRATIONS:
      return { ...state, integrations: mergeIntegrations(state.integrations, action.integrations) };
    case ActionType.SET_FAVORITES:
      return { ...state, favorites: action.favorites };
    case ActionType.INCREASE_SESSION_COUNT: {
      const { allTimeStats } = state;
      const known = allTimeStats.totalSessions || 0;
      const totalSessions = Math.max(known, (action.sessionsBefore ?? known) + 1);
      return { ...state, allTimeStats: { ...allTimeStats, totalSessions } };
    }
    case ActionType.GET_USER_STATS:
      return { ...state, userStatsUpdating: true };
    case ActionType.SET_USER_STATS:
      return { ...state, userStats: action.userStats, userStatsLoaded: true, userStatsUpdating: false };
    case ActionType.USER_PROFILE_PHOTO_UPLOADING:
      return { ...state, profile: { ...state.profile, photo: action.photo }, userProfilePhotoUploading: true };
    case ActionType.USER_PROFILE_PHOTO_UPLOADED:
      return { ...state, userProfilePhotoUploading: false };
    case ActionType.SET_USER_JUST_SIGNED_UP:
      return { ...state, userJustSignedUp: true };
    case ActionType.SIGN_IN:
      return { ...state, hasSignedIn: true };
    case ActionType.SIGN_OUT:
      return initialUserState();
    default:
      return state;
  }
}

function withUserDoc(state: UserState, userDoc: StoredUserDoc): UserState {
  const { account, allTimeStats, meta, plan, profile } = userDoc;
  return {
    ...state,
    ...withoutNullRecords(userDoc),
    challenges: userDoc.challenges,
    account: { ...((account ?? state.account) as UserAccount), env: normalizeAccountEnv(account?.env) },
    allTimeStats: (allTimeStats ?? state.allTimeStats) as AllTimeStats,
    profile: (profile ?? state.profile) as UserProfile,
    recommendedGoal: firstDashPart(plan?.currentPlanSlug) ?? goalToPlanGoal(profile?.goal),
    recommendedLevel: secondDashPart(plan?.currentPlanSlug) || profile?.activityLevel || 'beginner',
    userLoaded: true,
    releaseData: meta?.releaseData ?? state.releaseData,
    workoutSettings: { ...userDoc.workoutSettings },
  };
}

/** A record that is stored as null is one that the member doesn't have. */
const withoutNullRecords = (userDoc: StoredUserDoc): Partial<UserDoc> =>
  Object.fromEntries(
    Object.entries(userDoc).map(([field, record]) => [field, record ?? DEFAULT_USER_DOC[field as keyof UserDoc]]),
  );

/** The goal of the plan that suits what the member wants to reach. */
export function goalToPlanGoal(goal?: string | null): 'leaner' | 'stronger' | 'custom' | 'fitter' {
  switch (goal) {
    case 'GOAL_LOSE':
    case 'GOAL_TONE':
    case 'GOAL_ENDURANCE':
      return 'leaner';
    case 'GOAL_BUILD':
    case 'GOAL_SPORTS':
      return 'stronger';
    case 'GOAL_INJURY':
      return 'custom';
    default:
      return 'fitter';
  }
}

const ACCOUNT_ENVIRONMENTS: unknown[] = ['alpha', 'beta', 'dev', 'prod', 'kids'] satisfies ContentEnvironment[];

export const normalizeAccountEnv = (env: unknown): ContentEnvironment =>
  ACCOUNT_ENVIRONMENTS.includes(env) ? (env as ContentEnvironment) : 'prod';

/** As the cloud merges them: a service keeps the fields that the change doesn't name, and an empty record empties it. */
function mergeIntegrations(integrations: UserIntegrations, changes: UserIntegrations): UserIntegrations {
  const merged = { ...integrations };
  for (const [service, fields] of Object.entries(changes)) {
    merged[service] = fields && Object.keys(fields).length ? { ...merged[service], ...fields } : fields;
  }
  return merged;
}
