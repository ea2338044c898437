/*
 * Draws the timing tab: the switches for the course of a workout, the lengths that open a number
 * wheel, two presets and a reset. `allowances` works out from the workout which controls have an
 * effect, and the rows are enabled accordingly. Values are read from the form, and each control
 * answers with `change`, so the tab holds no state and a change becomes visible with the next
 * render.
 */
import { h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import { presentModal } from '../../../global/ui/modals';
import { renderWorkoutSwitch } from '../../shared/inputs/setting-switch/setting-switch';
import {
  allowances,
  type FieldOf,
  type FormAccess,
  HITT,
  matchesPreset,
  type OpenWorkout,
  type Preset,
  resetTiming,
  switchOf,
  TABATA,
} from './settings-form';
import { renderGroup } from './settings-group';

/**
 * `unit` is the word beside the number in a row and `describe` the text on the wheel. Both receive
 * the count, so the wording can depend on it.
 */
const SECONDS = {
  unit: (count: number) => translate('SECOND', count),
  describe: (count: number) => translate('SMART_SEC', count),
};

const EXERCISES = {
  unit: (count: number) => translate('EXERCISE', count),
  describe: (count: number) => translate('SMART_EXERCISE_COUNT', count),
};

/**
 * Apart from `unit`, the keys are the names of the picker's props and are passed on as they stand.
 * The bounds limit what can be picked, not what is shown: a stored value outside them still
 * appears in its row.
 */
const NUMBERS = {
  leadInBreakSeconds: { min: 0, max: 200, ...SECONDS },
  exerciseLength: { min: 8, max: 180, ...SECONDS },
  poseLength: { min: 8, max: 180, ...SECONDS },
  breakFrequency: { min: 1, max: 25, ...EXERCISES },
  breakLength: { min: 8, max: 120, ...SECONDS },
};

const renderBlockedNote = () => <p class="kv-quiet">{translate('DISABLED_ON_THIS_WORKOUT')}</p>;

function renderNumberRow(
  { form, change }: FormAccess,
  field: FieldOf<number>,
  label: string,
  { isEnabled, saysWhy }: { isEnabled: boolean; saysWhy?: boolean | null },
) {
  // `unit` is split off because the picker has no such prop. The wheel clamps its start, so an
  // exercise length of 5 opens it at 8.
  const { unit, ...choices } = NUMBERS[field];
  const value = form[field];
  // `picked` is called with the final number when the member confirms, so turning the wheel or
  // cancelling leaves the form as it was.
  const pick = () =>
    presentModal(
      'kv-number-picker',
      { ...choices, label, value, picked: (number: number) => change({ [field]: number }) },
      { cssClass: 'kv-number-picker-modal' },
    );
  return (
    <ion-item key={field} button detail={false} disabled={!isEnabled} onClick={pick}>
      <ion-label class="ion-text-wrap">
        {label}
        {saysWhy && renderBlockedNote()}
      </ion-label>
      <div slot="end" class="number">
        <span class="kv-figure">{value}</span> <small>{unit(value)}</small>
      </div>
    </ion-item>
  );
}

/**
 * A preset is handed to `change` as a whole, so its three fields arrive in one edit. Tapping a
 * chosen one again doesn't take it back.
 */
function renderPreset({ form, change }: FormAccess, preset: Preset, name: string, note: string, isEnabled: boolean) {
  // The mark is worked out from the form and not remembered. With TABATA chosen, raising the
  // exercise length from 20 to 25 by hand removes it, and going back to 20 restores it.
  const isChosen = matchesPreset(form, preset);
  return (
    <ion-item button detail={false} disabled={!isEnabled} onClick={() => change(preset)}>
      <ion-label class="ion-text-wrap">
        {name}
        <p>{note}</p>
      </ion-label>
      {isChosen ? (
        <ion-icon slot="end" color="primary" name="checkmark-circle" aria-label={translate('PRESET_CHOSEN')} />
      ) : (
        <ion-icon slot="end" name="ellipse-outline" aria-hidden="true" />
      )}
    </ion-item>
  );
}

export function renderTimingTab(access: FormAccess, workout: OpenWorkout) {
  const allows = allowances(workout);
  // Yoga shows this switch as off whatever the form holds. Only the display is overridden, so the
  // stored choice survives.
  const shuffle = switchOf(access, 'shouldShuffleExercises', translate('RANDOM'));
  // Used for the pose or the exercise length, whichever is shown. The note appears for plans only;
  // fixed intervals disable the row without it.
  const length = { isEnabled: allows.exerciseLength, saysWhy: workout.isPlan };
  // The two rest rows need the workout's permission and the member's switch. The note is tied to
  // the permission alone, so it doesn't appear when the member has merely turned rests off.
  const rests = allows.rest && access.form.shouldPlayRestBreaks;
  return [
    renderGroup(translate('WORKOUT_FLOW'), [
      renderWorkoutSwitch(allows.warmUps, switchOf(access, 'shouldPerformWarmUp', translate('WARM_UPS'))),
      renderWorkoutSwitch(allows.warmUps, switchOf(access, 'shouldPerformCooldown', translate('COOL_DOWNS'))),
      renderWorkoutSwitch(allows.shuffle, { ...shuffle, checked: shuffle.checked && !workout.isYoga }),
    ]),
    renderGroup(translate('INTERVALS'), [
      renderNumberRow(access, 'leadInBreakSeconds', translate('LENGTH_TRANS'), { isEnabled: allows.transition }),
      workout.isYoga
        ? renderNumberRow(access, 'poseLength', translate('POSE_LENGTH'), length)
        : renderNumberRow(access, 'exerciseLength', translate('LENGTH_EXERCISE'), length),
    ]),
    renderGroup(
      translate('REST'),
      [
        renderWorkoutSwitch(allows.rest, switchOf(access, 'shouldPlayRestBreaks', translate('REST'))),
        renderNumberRow(access, 'breakFrequency', translate('REST_BREAK'), { isEnabled: rests, saysWhy: !allows.rest }),
        renderNumberRow(access, 'breakLength', translate('LENGTH_REST'), { isEnabled: rests }),
      ],
      !allows.rest && renderBlockedNote(),
    ),
    renderGroup(
      translate('TRY_TIMING'),
      [
        renderPreset(access, HITT, translate('HITT'), translate('HITT_DESC'), allows.presets),
        renderPreset(access, TABATA, translate('TABATA'), translate('TABATA_DESC'), allows.presets),
      ],
      !allows.presets && renderBlockedNote(),
    ),
    <ion-button class="reset" fill="clear" onClick={() => access.change(resetTiming(workout))}>
      {translate('RESET')}
    </ion-button>,
  ];
}
