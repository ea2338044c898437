import type { WorkoutSettings } from './records';

/** What applies until a member chooses otherwise. Copy it, never change it. */
export const DEFAULT_WORKOUT_SETTINGS: Readonly<WorkoutSettings> = {
  userYogaRounds: 1,
  userWorkoutLength: 5,
  userCircuitRounds: 1,
  breakFrequency: 5,
  breakLength: 30,
  exerciseLength: 30,
  shouldShuffleExercises: true,
  shouldPlayExerciseNameAudio: true,
  shouldPlayNextExerciseAudio: true,
  shouldPerformWarmUp: true,
  shouldPerformCooldown: true,
  shouldPlayRestBreaks: true,
  shouldPlayInstructionalCues: true,
  shouldPlayMotivationalAudio: true,
  countdownAudioStyle: 'voice',
  leadInBreakSeconds: 5,
  trainerVoice: 'lumi',
  shouldPlayWelcomeAndCongratsAudio: true,
  poseLength: 20,
  userWeightInLbs: 150,
};

/** The preferences that a member edits on the settings form; lengths and weight have screens of their own. */
export type WorkoutSettingsForm = Omit<
  WorkoutSettings,
  'userYogaRounds' | 'userWorkoutLength' | 'userCircuitRounds' | 'userWeightInLbs'
>;

const { userYogaRounds, userWorkoutLength, userCircuitRounds, userWeightInLbs, ...formDefaults } =
  DEFAULT_WORKOUT_SETTINGS;

export const WORKOUT_SETTINGS_FORM_DEFAULTS: Readonly<WorkoutSettingsForm> = formDefaults;

export const LONGEST = { minutes: 60, rounds: 12, seconds: 600 };

/**
 * A length that comes from an address or a form, as a whole number from 1 to 60 minutes, 12 rounds or 600 seconds.
 * Nothing, 0 or a text that is no number stands for "not chosen" and gives undefined.
 */
export function boundLength(length: number | string | null | undefined, unit: keyof typeof LONGEST) {
  const wanted = Number(length ?? 0);
  if (!Number.isFinite(wanted) || wanted === 0) {
    return undefined;
  }
  return Math.min(Math.max(Math.round(wanted), 1), LONGEST[unit]);
}

const LENGTH_SETTINGS = [
  ['userWorkoutLength', 'minutes'],
  ['userCircuitRounds', 'rounds'],
  ['userYogaRounds', 'rounds'],
  ['exerciseLength', 'seconds'],
  ['poseLength', 'seconds'],
  ['breakLength', 'seconds'],
  ['leadInBreakSeconds', 'seconds'],
] as const;

/** Stored settings with their lengths within bounds. A 0 stays: it means "none" or "the usual length". */
export function boundSettings(settings: Partial<WorkoutSettings>): Partial<WorkoutSettings> {
  const bounded = { ...settings };
  for (const [field, unit] of LENGTH_SETTINGS) {
    if (settings[field]) {
      bounded[field] = boundLength(settings[field], unit) ?? DEFAULT_WORKOUT_SETTINGS[field];
    }
  }
  return bounded;
}
