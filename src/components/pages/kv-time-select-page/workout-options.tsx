/*
 * Renders the settings that stand beside a workout's length: seconds per exercise or pose, the
 * estimated total time, and switches for warm-up, cool-down and shuffling. The values shown come
 * from the workout's slice of the store, and a change leaves through the save callback as a
 * partial settings object. Nothing is kept here, so a control shows a new setting once the caller
 * renders again with an updated workout. Where saving is not possible, the controls are disabled
 * and a line asks the visitor to sign in.
 */
import { h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import { presentPopover } from '../../../global/ui/popover';
import { estimatedTimeText } from '../../../global/workouts/durations';
import { boundLength, type WorkoutSettings } from '../../../packages/workout-engine';
import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';
import { renderWorkoutSwitch } from '../../shared/inputs/setting-switch/setting-switch';

/** The settings that can be changed beside the length. They reach the workout by way of the member's document. */
export interface WorkoutOptions {
  workout: WorkoutPlayerSliceState;
  /** A visitor has no document. */
  canSave: boolean;
  /**
   * Takes just the settings that changed, such as { exerciseLength: 40 }, and not the whole set.
   */
  save: (settings: Partial<WorkoutSettings>) => void;
}

/**
 * The event's targets are typed without a value, so this gives them one that can be written.
 */
type NumberField = HTMLElement & { value?: number };

/** A typed or dialled number within bounds. Its fields are put right, which would go on showing one beyond them. */
export function takeNumber(change: CustomEvent<{ value: number }>, unit: 'minutes' | 'rounds' | 'seconds'): number {
  // If no bounded number comes back, 1 stands in, so the caller has a number to save in either
  // case.
  const taken = boundLength(change.detail.value, unit) ?? 1;
  // The target may be an inner input and currentTarget the element that listens, so both are
  // written. When they are the same element, the second write changes nothing.
  for (const field of [change.target, change.currentTarget] as NumberField[]) field.value = taken;
  return taken;
}

/**
 * Gives no row for custom timing or the style 'seven', where one length for all exercises is not
 * offered. Otherwise the same field edits poseLength for yoga and exerciseLength for the rest.
 */
function renderSecondsRow({ workout, canSave, save }: WorkoutOptions) {
  if (workout.customTiming || workout.workoutTimingStyle === 'seven') return undefined;
  const setting = workout.isYoga ? 'poseLength' : 'exerciseLength';
  const label = workout.isYoga ? translate('POSE_LENGTH') : translate('EXERCISE_LENGTH');
  // A setting that is missing shows as 0. The bounds apply when the number is changed, not when it
  // is shown.
  const seconds = workout.workoutSettings[setting] ?? 0;
  return (
    <div class="seconds-row">
      <span>{label}</span>
      <kv-number-input
        label={label}
        value={seconds}
        disabled={!canSave}
        onKvChange={(change) => save({ [setting]: takeNumber(change, 'seconds') })}
      />
      <span>{translate('SECOND', seconds)}</span>
    </div>
  );
}

/**
 * Hands the three parts of the estimate to the tooltip, placed by the tap that opened it. The
 * empty object keeps the destructuring from throwing when there are no estimates.
 */
async function explainEstimate(event: MouseEvent, { timeEstimates }: WorkoutPlayerSliceState) {
  const { warmupTime, exerciseTime, cooldownTime } = timeEstimates ?? {};
  await presentPopover(
    'kv-tooltip-time-estimate',
    { warmupTime, exerciseTime, cooldownTime },
    { event, side: 'top', alignment: 'center' },
  );
}

function renderEstimate(workout: WorkoutPlayerSliceState) {
  // Without a total, or with a total of 0, there is nothing to show. Yoga passes regardless,
  // because its line does not depend on timeEstimates and has no button to explain the parts.
  if (!workout.isYoga && !workout.timeEstimates?.totalTime) return undefined;
  return (
    <p class="estimate">
      {estimatedTimeText(workout.estimatedTotalTime ?? '')}
      {!workout.isYoga && (
        <button
          type="button"
          aria-label={translate('HOW_THE_TIME_ADDS_UP')}
          onClick={(tap) => explainEstimate(tap, workout)}
        >
          <ion-icon name="help-circle-outline" aria-hidden="true" />
        </button>
      )}
    </p>
  );
}

/** For a workout of rounds: how long each exercise takes, and what that comes to. */
export function renderRoundTiming(options: WorkoutOptions) {
  const { workout } = options;
  if (!workout.isYoga && workout.workoutTimingStyle === 'standard') return undefined;
  return (
    <div class="round-timing">
      {renderSecondsRow(options)}
      {renderEstimate(workout)}
    </div>
  );
}

export function renderSwitches({ workout, canSave, save }: WorkoutOptions) {
  // Builds what a switch needs from the name of its setting, so that the same key is read and
  // saved. Turning on warm-ups, for example, saves { shouldPerformWarmUp: true }. An unset value
  // counts as off.
  const row = (label: string, setting: keyof WorkoutSettings) => ({
    label,
    checked: Boolean(workout.workoutSettings[setting]),
    disabled: !canSave,
    onChange: (checked: boolean) => save({ [setting]: checked }),
  });
  // Kept apart because its checked state is overridden below: within a plan the switch shows as
  // off even if the stored setting is on. The setting itself stays as it was.
  const shuffle = row(translate('RANDOM'), 'shouldShuffleExercises');
  return (
    <section class="switches">
      <ion-list lines="full">
        {renderWorkoutSwitch(!!workout.allowWarmup, row(translate('WARM_UPS'), 'shouldPerformWarmUp'))}
        {renderWorkoutSwitch(!!workout.allowWarmup, row(translate('COOL_DOWNS'), 'shouldPerformCooldown'))}
        {renderWorkoutSwitch(!!workout.allowShuffle, { ...shuffle, checked: shuffle.checked && !workout.isPlan })}
      </ion-list>
      {!canSave && <p class="kv-quiet">{translate('SIGN_IN_TO_CHANGE_SETTINGS')}</p>}
    </section>
  );
}
