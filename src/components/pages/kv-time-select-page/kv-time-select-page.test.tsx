/*
 * Exercises the time selection page in a browser, drawn inside an ion-modal over a test store. The
 * actions are replaced by mocks that record what would be set or saved, so the player state stays
 * as a test gives it until the test dispatches a change itself. The open helper builds that state
 * and waits for the dial, after which a test reads the page or works its controls. Mocks and
 * timers are put back after each test, since all of them share the same ones.
 */
import { Capacitor } from '@capacitor/core';
import { expect, h, it, render } from '@stencil/vitest';
import { afterEach, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { trackEvent } from '../../../global/analytics/analytics';
import { findWorkoutBySlug } from '../../../global/workouts/lookups';
import { ActionType } from '../../../reducers/action-types';
import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';
import { startTestStore } from '../../../stores/testing/test-store';
import '../../shared/inputs/kv-number-input/kv-number-input';
import '../../shared/figures/kv-progress-arc/kv-progress-arc';
import './kv-time-select-page';

/**
 * Hoisted because vi.mock is lifted above the imports, and its factories would otherwise reach for
 * constants that don't exist yet.
 */
const { saved, setLength, setPose } = vi.hoisted(() => ({ saved: vi.fn(), setLength: vi.fn(), setPose: vi.fn() }));
// Shaped like a thunk: the outer call only builds the action, and the record is made when the
// store dispatches it.
vi.mock('../../../actions/user', () => ({ updateUserWorkoutSettings: (settings: object) => () => saved(settings) }));
vi.mock('../../../actions/custom-workouts', () => ({ subscribeToCustomEditWorkouts: () => () => {} }));
// loadWorkout does nothing here, so entering the page can't overwrite the state handed to open.
vi.mock('../../../actions/workout-player', () => ({
  loadWorkout: () => () => {},
  preloadOthers: () => {},
  setPoseLength: (seconds: number) => () => setPose(seconds),
  setWorkoutLength: (length: number) => () => setLength(length),
}));
vi.mock('../../../global/analytics/analytics', () => ({ trackEvent: vi.fn() }));
// Finds no record unless a test says otherwise, which leaves the page without levels.
vi.mock('../../../global/workouts/lookups', () => ({ findWorkoutBySlug: vi.fn(async () => null) }));

// One test fakes the timers and spies on isNativePlatform, and both would leak into the next.
// Clearing empties the recorded calls, which the shared mocks would otherwise carry along.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

/**
 * The given fields replace the defaults one level deep: passing workoutSettings drops all four
 * default settings. With userLoaded false the member's own document counts as not yet there.
 */
async function open(workout: Partial<WorkoutPlayerSliceState>, isModal = false, userLoaded = true) {
  const store = startTestStore({
    auth: { isAuthenticated: true },
    user: { userLoaded },
    workoutPlayer: {
      workoutSlug: 'flow',
      kvWorkoutReady: true,
      workoutTimingStyle: 'standard',
      workoutLength: 5,
      workoutSettings: { shouldPerformWarmUp: true, shouldShuffleExercises: true, poseLength: 20, exerciseLength: 30 },
      ...workout,
    },
  });
  const { root } = await render(
    <ion-modal>
      <kv-time-select-page collectionSlug="yoga" workoutSlug="flow" isModal={isModal} />
    </ion-modal>,
    { waitForReady: false },
  );
  // The arc is drawn for a workout that is still loading too, so this wait also suits tests that
  // begin with kvWorkoutReady false.
  await expect.poll(() => root.querySelector('kv-progress-arc svg')).toBeTruthy();
  return { root, store };
}

// Each row holds the player state, the label beside the seconds and the number of switches. An
// undefined label means that the row is absent, as for a circuit with custom timing. Yoga draws no
// switches at all.
it.each([
  [{ workoutTimingStyle: 'standard' }, undefined, 3],
  [{ workoutTimingStyle: 'circuit' }, 'EXERCISE_LENGTH', 3],
  [{ workoutTimingStyle: 'circuit', customTiming: true }, undefined, 3],
  [{ workoutTimingStyle: 'seven' }, undefined, 3],
  [{ workoutTimingStyle: 'yoga', isYoga: true }, 'POSE_LENGTH', 0],
] as const)('%o asks for the seconds of %s and has %i switches', async (workout, seconds, switches) => {
  const { root } = await open(workout);
  expect(root.querySelector('.seconds-row span')?.textContent).toBe(seconds);
  expect(root.querySelectorAll('ion-toggle')).toHaveLength(switches);
});

it("shows as off what the workout doesn't allow, and says so", async () => {
  // The default settings have warm-ups and shuffling on, so a toggle that is off here is off
  // because of the workout.
  const { root } = await open({ allowWarmup: false, isPlan: true });
  expect(root.querySelectorAll('ion-toggle[checked]')).toHaveLength(0);
  // textContent joins the label and the note without a space, hence WARM_UPS running into
  // DISABLED_ON_THIS_WORKOUT.
  expect([...root.querySelectorAll('ion-toggle[disabled]')].map(({ textContent }) => textContent)).toEqual([
    'WARM_UPSDISABLED_ON_THIS_WORKOUT',
    'COOL_DOWNSDISABLED_ON_THIS_WORKOUT',
  ]);
});

it('keeps a typed length within bounds, also in its field', async () => {
  // It starts at the maximum on purpose: 99 is cut to 60, which is the value already bound, so no
  // changed value comes along to correct the field's text.
  const { root } = await open({ workoutLength: 60 });
  await expect.poll(() => root.querySelector('.dial input')).toBeTruthy();
  const field = root.querySelector('.dial input') as HTMLInputElement;
  await userEvent.fill(field, '99');
  expect(saved).toHaveBeenLastCalledWith({ userWorkoutLength: 60 });
  // The typed text is only expected to be corrected once the field loses focus.
  field.blur();
  await expect.poll(() => field.value).toBe('60');
});

it('hands a typed pose length to the workout, since the stored one may be the same', async () => {
  const { root } = await open({ isYoga: true, workoutSettings: { poseLength: 40 } });
  root
    .querySelector('.seconds-row kv-number-input')
    ?.dispatchEvent(new CustomEvent('kvChange', { detail: { value: 20 } }));
  // Both calls count: one changes the loaded workout, the other stores the setting.
  expect(setPose).toHaveBeenCalledWith(20);
  expect(saved).toHaveBeenCalledWith({ poseLength: 20 });
});

it("stops waiting for a workout that can't be loaded", async () => {
  const { root, store } = await open({ kvWorkoutReady: false });
  // The slug has to match the page's own, as a failure of another workout isn't taken for this
  // one's.
  store.dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState: { failedSlug: 'flow' } });
  await expect.poll(() => root.querySelector('h1')?.textContent).toBe('PRELOADING_ERROR');
  expect(root.querySelector('kv-progress-arc, .select')).toBeNull();
});

it('works without levels when the look-up fails', async () => {
  // Set before open, because the page looks the workout up as soon as it is connected.
  vi.mocked(findWorkoutBySlug).mockRejectedValueOnce(new Error('offline'));
  const { root } = await open({});
  root.querySelector<HTMLElement>('[aria-label=WORKOUT_LONGER]')?.click();
  // One step up from the default length of 5.
  expect(setLength).toHaveBeenCalledWith(10);
  expect(root.querySelector('.levels')).toBeNull();
});

it('takes no length while the engine holds another workout', async () => {
  // kvWorkoutReady is true here, so the differing slug alone has to keep the controls disabled.
  const { root } = await open({ workoutSlug: 'the-one-before' });
  expect(root.querySelectorAll('.steps button:enabled, .select:not([disabled])')).toHaveLength(0);
});

// The writes are lists of arguments per call: one call with one object, or no call. A yoga length
// of 2 is stored as rounds, under userYogaRounds.
it.each([
  ['stores the length', true, [[{ userYogaRounds: 2 }]]],
  ["stores nothing that the member hasn't chosen before their own length is known", false, []],
])('in a modal closes and %s', async (_, isLengthKnown, writes) => {
  const { root } = await open({ workoutTimingStyle: 'yoga', isYoga: true, workoutLength: 2 }, true, isLengthKnown);
  const dismiss = vi.fn();
  // Puts a dismiss on the modal for closeModal to call, so the closing can be counted.
  Object.assign(root, { dismiss });
  // A modal has its button in the footer only, so the click below can't hit a second one.
  expect(root.querySelector('ion-header, ion-content .select')).toBeNull();
  root.querySelector<HTMLElement>('.select')?.click();
  expect(saved.mock.calls).toEqual(writes);
  expect(dismiss).toHaveBeenCalledOnce();
});

it('on a phone explains a long wait until the workout is there', async () => {
  // The spy and the fake timers must precede open: the page checks the platform and starts its
  // timer on loading.
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { root, store } = await open({ kvWorkoutReady: false });
  // Exactly the page's waiting time, so the timer just fires.
  vi.advanceTimersByTime(4000);
  await expect.poll(() => root.textContent).toContain('SLOW_DOWNLOADING_DESC');
  expect(trackEvent).toHaveBeenCalledWith('viewed_slow_loading_workout');
  // The prompt's flag stays set, and it is the ready workout that takes the text away.
  store.dispatch({ type: ActionType.KV_WORKOUT_READY, workoutPlayerState: {} });
  await expect.poll(() => root.textContent).not.toContain('SLOW_DOWNLOADING_DESC');
});
