/*
 * Renders the whole settings form against a test store and checks what it shows, what it disables
 * and what it writes. The actions that would save or play something are replaced by spies, so a
 * test ends by looking at the fields handed to `saved` or the calls made to `voice`. Rows are
 * found by their text keys, which is what the expected lists contain. The shared `kvApi` stands
 * for language and environment, and a test changes it before it opens the form.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { afterEach, vi } from 'vitest';
import type { WorkoutSettings } from '../../../packages/workout-engine';
import { startTestStore } from '../../../stores/testing/test-store';
import { ANY_WORKOUT, type OpenWorkout, resetTiming, TABATA } from './settings-form';
import './kv-workout-settings';

/**
 * `vi.mock` factories are moved above the imports, so what they refer to has to be hoisted too, or
 * it wouldn't exist yet when they run.
 */
const { kvApi, saved, voice } = vi.hoisted(() => ({
  kvApi: { language: 'en', env: 'prod' },
  saved: vi.fn(),
  voice: vi.fn(),
}));
vi.mock('../../../global/content/content-client', () => ({ kvApi }));
vi.mock('../../../global/analytics/analytics', () => ({ trackEvent: vi.fn() }));
// The real action is dispatched through the store, so the substitute returns a thunk: `saved` is
// called on dispatch, with the fields alone.
vi.mock('../../../actions/user', () => ({ updateUserWorkoutSettings: (settings: object) => () => saved(settings) }));
vi.mock('../../../actions/workout-player', () => ({ setPoseLength: () => () => {} }));
// Both functions report to one spy, which makes the order of stopping and playing visible in a
// single list of calls.
vi.mock('../../../actions/workout-player-audio', () => ({
  queueAndPlayAudio: voice,
  stopWorkoutAudio: () => voice('stop'),
}));

// The form reads `kvApi` while rendering, so a language left over from one test would change the
// rows of the next.
afterEach(() => {
  Object.assign(kvApi, { language: 'en', env: 'prod' });
  vi.clearAllMocks();
});

/**
 * Without a workout the prop stays undefined, which exercises the form's own fallback. Otherwise
 * the given fields are laid over a workout that allows everything.
 */
async function open(workout?: OpenWorkout, workoutSettings: Partial<WorkoutSettings> = {}) {
  const store = startTestStore({ user: { workoutSettings } });
  const { root, waitForChanges } = await render(
    <kv-workout-settings workoutPlayer={workout && { ...ANY_WORKOUT, ...workout }} />,
    { waitForReady: false },
  );
  await expect.poll(() => root.querySelector('ion-item')).toBeTruthy();
  // Matching the beginning is enough, and necessary: a row's text goes on with its note or its
  // number.
  const find = (selector: string, text: string) =>
    [...root.querySelectorAll<HTMLElement>(selector)].find(({ textContent }) => textContent?.startsWith(text));
  return {
    root,
    store,
    // The first child is the label's own text, without the note that may follow it in the same
    // element.
    labels: (selector: string) =>
      [...root.querySelectorAll(`${selector} ion-label`)].map(({ firstChild }) => firstChild?.textContent),
    async tap(text: string) {
      find('ion-item, ion-button', text)?.click();
      await waitForChanges();
    },
    async change(selector: string, text: string, detail: object) {
      find(selector, text)?.dispatchEvent(new CustomEvent('ionChange', { detail }));
      await waitForChanges();
    },
  };
}

const REST = ['REST', 'REST_BREAK', 'LENGTH_REST'];

// The lists follow the order on the screen. The empty first one also relies on rest breaks being
// on by default, since otherwise the two rows for their frequency and length would be disabled.
it.each<[OpenWorkout | undefined, string[]]>([
  [undefined, []],
  [{ isPlan: true }, ['WARM_UPS', 'COOL_DOWNS', 'RANDOM', 'LENGTH_EXERCISE', ...REST, 'HITT', 'TABATA']],
  [{ workoutTimingStyle: 'seven' }, ['LENGTH_TRANS', 'LENGTH_EXERCISE']],
  [{ isYoga: true }, [...REST, 'HITT', 'TABATA']],
  [{ allowWarmup: false, allowRestBreaks: false }, ['WARM_UPS', 'COOL_DOWNS', ...REST]],
])('for the workout %o these are disabled: %o', async (workout, disabled) => {
  const { labels } = await open(workout);
  expect(labels('[disabled]')).toEqual(disabled);
});

// The workout's 47 wins over the stored 25 on the screen, yet it never enters the edits, so saving
// sends an empty object.
it("shows the workout's own pose length without storing it", async () => {
  const { root, tap } = await open({ isYoga: true, workoutSettings: { poseLength: 47 } }, { poseLength: 25 });
  expect(root.textContent).toContain('47');
  await tap('SAVE');
  expect(saved).toHaveBeenCalledExactlyOnceWith({});
});

it('shows what a workout that has begun plays by, whatever another device has stored since', async () => {
  const workoutSettings = { exerciseLength: 45 };
  const open45 = async (workoutStarted: boolean) =>
    (await open({ workoutStarted, workoutSettings }, { exerciseLength: 33 })).root.textContent;
  expect(await open45(true)).toContain('45');
  expect(await open45(false)).toContain('33');
});

// Yoga rules out rest breaks and shows the shuffle as off, and the workout itself forbids
// warm-ups, so no switch of the visible tab is on.
it('shows as off what a workout doesn’t allow, and leaves it as it is stored', async () => {
  const { labels, tap } = await open({ isYoga: true, allowWarmup: false }, { poseLength: 45, userWorkoutLength: 20 });
  expect(labels('.tab:not([hidden]) ion-toggle[checked]')).toEqual([]);
  expect(labels('ion-item')).toContain('POSE_LENGTH');
  await tap('SAVE');
  expect(saved).toHaveBeenCalledExactlyOnceWith({});
});

it('marks the preset that the form holds, and resets the timing alone', async () => {
  const kept = { poseLength: 45, shouldPerformCooldown: false, countdownAudioStyle: 'beeps' } as const;
  const { labels, tap } = await open(undefined, { ...kept, breakLength: 60 });
  await tap('TABATA');
  await tap('HITT');
  expect(labels('ion-item:has([name=checkmark-circle])')).toEqual(['HITT']);
  // A preset turns the rest breaks off, which disables the two rows that depend on them but not
  // the switch itself.
  expect(labels('[disabled]')).toEqual(['REST_BREAK', 'LENGTH_REST']);
  await tap('RESET');
  await tap('SAVE');
  const written = saved.mock.lastCall?.[0];
  // None of the kept fields may be among those written: sending even an unchanged value would
  // overwrite what is stored.
  expect(Object.keys(written).filter((field) => field in kept)).toEqual([]);
  expect(written).toEqual(expect.objectContaining(resetTiming(ANY_WORKOUT)));
});

// The stored break length of 60 must not turn up in the call, which has to equal the preset's
// three fields exactly.
it('writes only what was changed, and so undoes nothing that another device has chosen', async () => {
  const { tap } = await open(undefined, { breakLength: 60 });
  await tap('TABATA');
  await tap('SAVE');
  expect(saved).toHaveBeenCalledExactlyOnceWith(TABATA);
});

it('plays a sample of the chosen voice in place of whatever waits', async () => {
  const { change, tap } = await open();
  await change('ion-radio-group', 'MALE', { value: 'orvik' });
  await tap('PLAY_SAMPLE');
  expect(voice.mock.calls).toEqual([['stop'], [expect.stringMatching(/\/voices\/en\/orvik\/welcome-back\.mp3$/)]]);
});

// The hidden tab is the audio one, since the form opens on timing. Being in beta doesn't bring
// back the voice commands, which need English as well.
it('offers in other languages only what was recorded in them', async () => {
  Object.assign(kvApi, { language: 'de', env: 'beta' });
  const { root, labels } = await open();
  expect(root.querySelector('ion-radio-group')).toBeNull();
  expect(labels('.tab[hidden]')).toEqual([
    'SAY_EXERCISE_NAMES',
    'ANNOUNCE_NEXT_EXERCISE',
    'PLAY_WELCOME_CONGRATS_AUDIO',
  ]);
});

// Beta is needed for the row to be drawn at all. The choice is read back from the store because it
// never passes through the form.
it('keeps a setting of the device although the form is cancelled', async () => {
  kvApi.env = 'beta';
  const { store, change, tap } = await open();
  await change('ion-toggle', 'VOICE_COMMANDS', { checked: true });
  await tap('CANCEL');
  expect(store.getState().localSettings.voiceCommandsEnabled).toBe(true);
  expect(saved).not.toHaveBeenCalled();
});
