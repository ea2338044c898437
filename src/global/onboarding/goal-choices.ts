/** Why a member came. Each call makes a new table in the current language, which is the caller's to change. */
import { translate } from '../translations/translate';
import { mapValues } from '../utils/map-values';

export interface PrimaryGoalChoice {
  /** As the account keeps it. */
  onboardingChoice: string;
  /** The profile's goal that follows from the choice. */
  goal: string | null;
  /** The next step, below "/onboarding" or "/recommendation". */
  href: string;
  label: string;
}

export interface SecondaryChoice {
  label: string;
  /** As the account keeps it. */
  onboardingChoiceSecondary: string;
}

/** Both fields are empty where a choice has no follow-up. */
export interface SecondaryQuestion {
  question: string;
  choices: SecondaryChoice[];
}

const PRIMARY_CHOICES = [
  { onboardingChoice: 'lose-weight', goal: 'GOAL_LOSE', label: 'GOAL_LOSE' },
  { onboardingChoice: 'build-muscle', goal: 'GOAL_BUILD', label: 'GOAL_BUILD' },
  { onboardingChoice: 'increase-flexibility', goal: 'GOAL_FLEXIBILITY', label: 'GOAL_FLEXIBILITY' },
  { onboardingChoice: 'sports-performance', goal: 'GOAL_SPORTS', label: 'GOAL_SPORTS' },
  { onboardingChoice: 'daily-workouts', goal: null, label: 'DAILY_WORKOUTS' },
  { onboardingChoice: 'physical-therapy', goal: 'GOAL_INJURY', label: 'GOAL_INJURY' },
  { onboardingChoice: 'pregnancy-workouts', goal: null, label: 'PRENATAL_WORKOUTS' },
  { onboardingChoice: 'access-kids', goal: null, label: 'GO_TO_KAVORA_KIDS' },
];

const FOLLOW_UPS: Record<string, { question: string; labels: Record<string, string> } | null> = {
  'access-kids': {
    question: 'TELL_MORE_ABOUT_YOU',
    labels: { teacher: 'I_AM_TEACHER', parent: 'I_AM_PARENT', student: 'I_AM_STUDENT', other: 'NONE_ABOVE' },
  },
  'pregnancy-workouts': {
    question: 'WHAT_PREGNANCY_STAGE',
    labels: { 'expecting-baby': 'IM_EXPECTING', 'baby-arrived': 'MY_BABY_ARRIVED' },
  },
  'physical-therapy': {
    question: 'WHAT_STAGE_RECOVERY',
    labels: {
      'currently-with-pt': 'PT_WITH_PRO',
      'previously-with-pt': 'PT_PREVIOUSLY_WITH_PRO',
      doctor: 'I_AM_DOC',
      other: 'OTHER',
    },
  },
  'sports-performance': {
    question: 'WHAT_SPORT_IMPROVE',
    labels: { cycling: 'CYCLING', running: 'running.jogging', other: 'OTHER' },
  },
  'daily-workouts': null,
  'lose-weight': null,
  'build-muscle': null,
  'increase-flexibility': null,
  // No longer offered, but older accounts hold them.
  'personalize-plan': null,
  'browse-workouts': null,
};

export const getPrimaryGoalChoices = (): PrimaryGoalChoice[] =>
  PRIMARY_CHOICES.map(({ onboardingChoice, goal, label }) => ({
    onboardingChoice,
    goal,
    href: FOLLOW_UPS[onboardingChoice] ? `/secondary/${onboardingChoice}` : '/activity-level',
    label: translate(label),
  }));

export const getPrimaryGoalLabels = (): Record<string, string> =>
  Object.fromEntries(getPrimaryGoalChoices().map(({ onboardingChoice, label }) => [onboardingChoice, label]));

export const findPrimaryGoalChoice = (onboardingChoice?: string | null): PrimaryGoalChoice | undefined =>
  getPrimaryGoalChoices().find((choice) => choice.onboardingChoice === onboardingChoice);

/** By primary choice. */
export const getSecondaryQuestions = (): Record<string, SecondaryQuestion> =>
  mapValues(FOLLOW_UPS, (followUp) => ({
    question: translate(followUp?.question),
    choices: Object.entries(followUp?.labels ?? {}).map(([onboardingChoiceSecondary, label]) => ({
      label: translate(label),
      onboardingChoiceSecondary,
    })),
  }));

/** The answers to the follow-up of a primary choice, by key. */
export function getSecondaryLabels(onboardingChoice?: string | null): Record<string, string> {
  const choices = getSecondaryQuestions()[onboardingChoice ?? '']?.choices ?? [];
  return Object.fromEntries(choices.map(({ onboardingChoiceSecondary, label }) => [onboardingChoiceSecondary, label]));
}
