/*
 * Checks when leaving a page gives a workout up, and how voice commands start, restart, pick a
 * command and stop. The mocked actions return their own names as strings, and the local dispatch
 * runs functions as thunks and records everything else, so a test reads from the list what was
 * dispatched. Each voice test begins with start(), and afterEach stops the recogniser, because
 * voice-commands keeps it in a module variable that outlives a test.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import type { Thunk } from '../../../actions/thunk';
import { shouldCancelWorkoutOnLeave } from './route-changes';
import { findVoiceCommand, startVoiceCommands, stopVoiceCommands } from './voice-commands';

const env = vi.hoisted(() => ({ current: 'beta' }));
vi.mock('../../../global/content/content-client', () => ({
  kvApi: {
    // A getter, so that a test can change the environment after the modules have been loaded.
    get env() {
      return env.current;
    },
  },
}));
vi.mock('../../../actions/workout-player', () => {
  const thunk = (name: string) => () => name;
  return Object.fromEntries(
    ['cancelWorkout', 'endWorkout', 'pauseWorkout', 'playWorkout', 'previousExercise', 'skipExercise'].map((name) => [
      name,
      thunk(name),
    ]),
  );
});
/**
 * Turns true when the mocked module is first imported. The music test relies on no earlier test
 * having said a music phrase.
 */
const music = vi.hoisted(() => ({ isLoaded: false }));
vi.mock('../../../actions/music', () => {
  music.isLoaded = true;
  return { playMusic: () => 'playMusic', pauseMusic: () => 'pauseMusic', skipMusic: () => 'skipMusic' };
});
vi.mock('../../../global/analytics/analytics', () => ({ logFirebaseEvent: vi.fn() }));
vi.mock('../status-bar', () => ({}));

// "end-workout" or "player" in the target answers false before the page left is looked at, and so
// does a missing page.
it.each([
  ['/collections/yoga/sun/player/20', '/collections/yoga/sun/end-workout/90/20', false],
  ['/collections/yoga/sun/player/20', '/collections/yoga/sun/time-select', true],
  ['/collections/yoga/sun/time-select', '/collections/yoga/sun/player/20', false],
  ['/studio-workouts/live/one/player', '/', true],
  [null, '/', false],
])('leaving %s for %s gives the workout up: %s', (from, to, expected) => {
  expect(shouldCancelWorkoutOnLeave(from, to)).toBe(expected);
});

describe('voice commands', () => {
  class Recogniser {
    static made: Recogniser[] = [];
    listening = false;
    onend?: () => void;
    onerror?: (event: { error: string }) => void;
    onresult?: (event: unknown) => void;
    constructor() {
      Recogniser.made.push(this);
    }
    start() {
      this.listening = true;
    }
    /**
     * Calls onend as the end of listening does, so the tests can also use it for a silence.
     */
    abort() {
      this.listening = false;
      this.onend?.();
    }
  }

  const dispatched: unknown[] = [];
  const dispatch = (action: unknown): unknown =>
    typeof action === 'function'
      ? (action as Thunk)(
          dispatch as never,
          (() => ({ localSettings: { voiceCommandsEnabled: true } })) as never,
          undefined,
        )
      : dispatched.push(action);
  const start = () => {
    Recogniser.made = [];
    dispatched.length = 0;
    vi.useFakeTimers();
    vi.stubGlobal('window', { SpeechRecognition: Recogniser });
    dispatch(startVoiceCommands());
  };
  const listening = () => Recogniser.made.map((recogniser) => recogniser.listening);

  afterEach(() => {
    // Comes while the timers are still fake: abort() calls onend, whose restart timer must not
    // land on the real clock.
    dispatch(stopVoiceCommands());
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  it('are heard by one recogniser, also when a player follows a player', () => {
    start();
    dispatch(startVoiceCommands());
    vi.advanceTimersByTime(5000);
    // The first recogniser's restart timer fires after 1000 ms, finds another one in its place and
    // leaves it off.
    expect(listening()).toEqual([false, true]);
    dispatch(stopVoiceCommands());
    vi.advanceTimersByTime(5000);
    expect(listening()).toEqual([false, false]);
  });

  it('go on after a silence, but not without permission', () => {
    start();
    const [recogniser] = Recogniser.made;
    recogniser.abort();
    vi.advanceTimersByTime(1000);
    expect(listening()).toEqual([true]);
    // Clears the module's recogniser, so the timer set by the next abort() starts nothing.
    recogniser.onerror?.({ error: 'not-allowed' });
    recogniser.abort();
    vi.advanceTimersByTime(5000);
    expect(listening()).toEqual([false]);
  });

  it('act on the likeliest phrase that is one', () => {
    start();
    Recogniser.made[0].onresult?.({ resultIndex: 0, results: [[{ transcript: 'wade' }, { transcript: ' Weight ' }]] });
    expect(dispatched).toEqual(['pauseWorkout']);
    // Only whole phrases count: "stop" alone would pause, "stop workout" ends, and a sentence
    // around "stop" does nothing.
    expect(findVoiceCommand(['stop workout'])?.run()).toBe('endWorkout');
    expect(findVoiceCommand(['please stop the car'])).toBeUndefined();
  });

  it('drive the music, whose code is loaded only then', async () => {
    start();
    expect(music.isLoaded).toBe(false);
    for (const transcript of ['play song', 'stop music', 'skip this song']) {
      Recogniser.made[0].onresult?.({ resultIndex: 0, results: [[{ transcript }]] });
      // The music thunk dispatches only after its import, so each phrase is awaited to keep the
      // order.
      await vi.dynamicImportSettled();
    }
    expect(dispatched).toEqual(['playMusic', 'pauseMusic', 'skipMusic']);
  });

  it('belong to the beta', () => {
    env.current = 'prod';
    start();
    expect(Recogniser.made).toEqual([]);
    env.current = 'beta';
  });
});
