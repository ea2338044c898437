import { injuryChoice, interestChoice, shownAnswers } from '../../../global/profile/answers';
import type { UserAccount, UserProfile } from '../../../global/user-doc/user-doc';

type Chosen = 'gender' | 'birthYear' | 'weightType' | 'distanceUnit' | 'weeklyGoal' | 'activityLevel';
type GoalChoices = Pick<UserAccount, 'onboardingChoice' | 'onboardingChoiceSecondary'>;

/** The editor's fields. Numbers that are typed stay text until they are saved. */
export interface ProfileForm extends Pick<UserProfile, 'firstName' | 'lastName' | Chosen>, GoalChoices {
  displayWeight: string;
  dailyStepGoal: string;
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
  displayWeight: String(profile.displayWeight ?? ''),
  weightType: profile.weightType,
  distanceUnit: profile.distanceUnit,
  dailyStepGoal: String(profile.dailyStepGoal ?? 10000),
  weeklyGoal: profile.weeklyGoal ?? 5,
  activityLevel: profile.activityLevel,
  workoutInterest: shownAnswers(interestChoice(), profile.workoutInterest),
  injuryArea: shownAnswers(injuryChoice(), profile.injuryArea),
  painScale: profile.painScale ?? {},
  onboardingChoice: account.onboardingChoice,
  onboardingChoiceSecondary: account.onboardingChoiceSecondary,
});

/** The member's changes as the two records keep them. Text that is no number leaves the stored number alone. */
export function toRecords(changes: Partial<ProfileForm>, stored: UserProfile) {
  const { onboardingChoice, onboardingChoiceSecondary, displayWeight, dailyStepGoal, ...others } = changes;
  const profile: Partial<UserProfile> = others;

  const steps = Number(dailyStepGoal);
  if (Number.isFinite(steps)) profile.dailyStepGoal = steps;

  // Many keyboards offer only a comma for decimals.
  const weight = Number.parseFloat(displayWeight?.replace(',', '.') ?? '');
  if (Number.isFinite(weight) || changes.weightType) {
    // The weight in pounds is derived from the two, so one is never written without the other.
    profile.displayWeight = Number.isFinite(weight) ? weight : stored.displayWeight;
    profile.weightType ??= stored.weightType;
  }

  const account: Partial<GoalChoices> = {
    ...(onboardingChoice && { onboardingChoice }),
    ...(onboardingChoiceSecondary && { onboardingChoiceSecondary }),
  };
  return { profile, account };
}
