import { WORKOUT_SETTINGS_FORM_DEFAULTS, type WorkoutSettingsForm } from '../../../packages/workout-engine';
import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';

/** What the form needs to know of the workout that it was opened from. */
export type OpenWorkout = Pick<
  WorkoutPlayerSliceState,
  'isPlan' | 'isYoga' | 'workoutTimingStyle' | 'allowWarmup' | 'allowShuffle' | 'allowRestBreaks'
> &
  Partial<Pick<WorkoutPlayerSliceState, 'workoutSettings' | 'workoutStarted'>>;

/** Without a workout, everything can be changed. */
export const ANY_WORKOUT: OpenWorkout = { allowWarmup: true, allowShuffle: true, allowRestBreaks: true };

/** The form's fields that hold a value of the given type. */
export type FieldOf<Value> = {
  [Field in keyof WorkoutSettingsForm]: WorkoutSettingsForm[Field] extends Value ? Field : never;
}[keyof WorkoutSettingsForm];

/** The form as the tabs see it. */
export interface FormAccess {
  form: WorkoutSettingsForm;
  change: (fields: Partial<WorkoutSettingsForm>) => void;
}

type StoredSettings = { [Field in keyof WorkoutSettingsForm]?: WorkoutSettingsForm[Field] | null };

export function fillForm(stored: StoredSettings = {}): WorkoutSettingsForm {
  const fields = Object.keys(WORKOUT_SETTINGS_FORM_DEFAULTS) as (keyof WorkoutSettingsForm)[];
  const entries = fields.map((field) => [field, stored[field] ?? WORKOUT_SETTINGS_FORM_DEFAULTS[field]]);
  return Object.fromEntries(entries);
}

/** Which controls have an effect on the workout. */
export function allowances({ isPlan, isYoga, workoutTimingStyle, ...allows }: OpenWorkout) {
  const hasFixedIntervals = workoutTimingStyle === 'seven';
  return {
    warmUps: !!allows.allowWarmup && !isPlan,
    shuffle: !!allows.allowShuffle && !isPlan,
    transition: !hasFixedIntervals,
    exerciseLength: !isPlan && (!!isYoga || !hasFixedIntervals),
    rest: !!allows.allowRestBreaks && !isPlan && !isYoga,
    presets: !isPlan && !isYoga,
  };
}

export type Preset = Pick<WorkoutSettingsForm, 'shouldPlayRestBreaks' | 'exerciseLength' | 'leadInBreakSeconds'>;

/** The transition serves as the rest. */
export const HITT: Preset = { shouldPlayRestBreaks: false, exerciseLength: 30, leadInBreakSeconds: 15 };
export const TABATA: Preset = { shouldPlayRestBreaks: false, exerciseLength: 20, leadInBreakSeconds: 10 };

export const matchesPreset = (form: WorkoutSettingsForm, preset: Preset): boolean =>
  (Object.keys(preset) as (keyof Preset)[]).every((field) => form[field] === preset[field]);

/** The usual timing. Poses, cool-downs and everything that is heard stay as they are. */
export function resetTiming({ allowWarmup, allowRestBreaks, allowShuffle }: OpenWorkout): Partial<WorkoutSettingsForm> {
  const { leadInBreakSeconds, exerciseLength, breakFrequency, breakLength } = WORKOUT_SETTINGS_FORM_DEFAULTS;
  return {
    leadInBreakSeconds,
    exerciseLength,
    breakFrequency,
    breakLength,
    shouldPerformWarmUp: !!allowWarmup,
    shouldPlayRestBreaks: !!allowRestBreaks,
    shouldShuffleExercises: !!allowShuffle,
  };
}

/** What a switch of the form shows and does. */
export const switchOf = ({ form, change }: FormAccess, field: FieldOf<boolean>, label: string) => ({
  label,
  checked: form[field],
  onChange: (checked: boolean) => change({ [field]: checked }),
});
