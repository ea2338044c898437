import { DEFAULT_WEEKLY_GOAL } from '../../../global/goals/weekly-goal';
import { injuryChoice, interestChoice, shownAnswers } from '../../../global/profile/answers';
import type { UserAccount, UserProfile } from '../../../global/user-doc/user-doc';

type Chosen = 'gender' | 'birthYear' | 'weightType' | 'distanceUnit' | 'weeklyGoal' | 'activityLevel';
type GoalChoices = Pick<UserAccount, 'onboardingChoice' | 'onboardingChoiceSecondary'>;

export interface ProfileForm extends Pick<UserProfile, 'firstName' | 'lastName' | Chosen>, GoalChoices {
  displayWeight?: number | null;
  dailyStepGoal?: number;
  workoutInterest: string[];
  injuryArea: string[];
  painScale: Record<string, number>;
}

export interface ProfileFormAccess {
  form: Readonly<ProfileForm>;
  change: (fields: Partial<ProfileForm>) => void;
}

/** What stands in for an unset field is only shown: it is no change, so it isn't saved. */
export const fillProfileForm = (profile: UserProfile, account: GoalChoices): ProfileForm => ({
  firstName: profile.firstName,
  lastName: profile.lastName,
  gender: profile.gender,
  birthYear: profile.birthYear,
  displayWeight: profile.displayWeight,
  weightType: profile.weightType,
  distanceUnit: profile.distanceUnit,
  dailyStepGoal: profile.dailyStepGoal ?? 10000,
  weeklyGoal: profile.weeklyGoal ?? DEFAULT_WEEKLY_GOAL,
  activityLevel: profile.activityLevel,
  workoutInterest: shownAnswers(interestChoice(), profile.workoutInterest),
  injuryArea: shownAnswers(injuryChoice(), profile.injuryArea),
  painScale: profile.painScale ?? {},
  onboardingChoice: account.onboardingChoice,
  onboardingChoiceSecondary: account.onboardingChoiceSecondary,
});

/** The member's changes as the two records keep them. A weight that was emptied leaves the stored one alone. */
export function toRecords(changes: Partial<ProfileForm>, before: Partial<ProfileForm>, stored: UserProfile) {
  const { onboardingChoice, onboardingChoiceSecondary, displayWeight, ...others } = changes;
  const profile: Partial<UserProfile> = others;

  if ('dailyStepGoal' in changes) profile.dailyStepGoal ??= 0;

  if (displayWeight || changes.weightType) {
    // A figure and its unit are one answer, and the member means the two that they see: another device may have stored
    // others meanwhile.
    profile.displayWeight = displayWeight || before.displayWeight || stored.displayWeight;
    profile.weightType ??= before.weightType ?? stored.weightType;
  }

  const account: Partial<GoalChoices> = {
    ...(onboardingChoice && { onboardingChoice }),
    ...(onboardingChoiceSecondary && { onboardingChoiceSecondary }),
  };
  return { profile, account };
}
