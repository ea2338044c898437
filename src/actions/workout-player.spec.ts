/*
 * Drives the workout actions through a real store and the real engine and checks what comes of
 * them: the player's state, the pages and dialogs that open, the logs that are saved and the
 * events that are sent. Network, device, screen and cloud are mocked, and the fake clock moves
 * only when a test advances it. beforeEach makes a new store, grants access and initialises the
 * player, so a test typically loads a workout, settles, plays and then ends or cancels it.
 * Identity checks on the loaded workout tell whether it was kept or taken anew.
 */
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { kvApi } from '../global/content/content-client';
import type { WorkoutLog } from '../global/workout-logs/workout-log';
import { sampleRecord } from '../packages/workout-engine/player/testing/diary';
import { exercises } from '../packages/workout-engine/testing/sample-workout';
import { rootReducer } from '../reducers';
import { ActionType } from '../reducers/action-types';
import { type AppStore, appStore } from '../stores/app-store';
import {
  applyWorkoutSettings,
  cancelWorkout,
  confirmEndWorkout,
  endWorkout,
  initKvWorkout,
  loadWorkout,
  pauseWorkout,
  playExerciseIndex,
  playWorkout,
  preloadWorkoutAssets,
  previousExercise,
  setPlayerOnline,
  setWorkoutLength,
  skipExercise,
} from './workout-player';
import { currentPlayer } from './workout-player-instance';

/**
 * Hoisted because vitest lifts the vi.mock factories above the imports, where an ordinary constant
 * would not exist yet. allowSleep has to return a promise, since letScreenSleep calls catch on it.
 */
const outside = vi.hoisted(() => ({
  getDeviceModel: vi.fn(async () => 'Pixel-16'),
  showSubscribeModal: vi.fn(),
  trackEvent: vi.fn(),
  logFirebaseEvent: vi.fn(),
  keepWorkoutLog: vi.fn(),
  callCloudFunction: vi.fn(),
  confirm: vi.fn(),
  openDialog: vi.fn(),
  openPage: vi.fn(),
  allowSleep: vi.fn(async () => {}),
  initWatchCompanion: vi.fn(),
}));
vi.mock('../global/routing/go-to', () => ({ goTo: outside.openPage }));

vi.mock('../global/ui/alert', () => ({ confirmAction: outside.confirm }));
vi.mock('../global/ui/modals', () => ({ presentModal: outside.openDialog }));
vi.mock('@capacitor-community/keep-awake', () => ({
  KeepAwake: { keepAwake: async () => {}, allowSleep: outside.allowSleep },
}));
// Any slug finds a record here, so a test that needs a failed lookup has to arrange it itself.
vi.mock('../global/content/content-client', async () => {
  const { sampleContent, sampleRecord } = await import('../packages/workout-engine/player/testing/diary');
  return { kvApi: { ...sampleContent, uid: 'anna', getKavoraWorkout: async (slug: string) => sampleRecord({ slug }) } };
});
// The rest of the module stays real; initWatchCompanion is caught because a test needs the
// callback that it is given.
vi.mock('../global/apple-watch/apple-watch', async (load) => ({
  ...(await load<object>()),
  initWatchCompanion: outside.initWatchCompanion,
}));
// Without a database trackWellhubEvent returns early, so no partner event is sent.
vi.mock('../global/cloud/firebase', () => ({ firestoreDb: undefined }));
vi.mock('../global/cloud/call-cloud-function', () => ({ callCloudFunction: outside.callCloudFunction }));
vi.mock('../global/paywall/paywall', () => ({ showSubscribeModal: outside.showSubscribeModal }));
vi.mock('../global/support-chat/support-chat', () => ({ trackSupportEvent: vi.fn() }));
vi.mock('../global/environment/device', async (load) => ({
  ...(await load<object>()),
  getDeviceModel: outside.getDeviceModel,
}));
vi.mock('../global/routing/address', () => ({ getEmbeddingPageUrl: () => 'https://app.example/player' }));
vi.mock('../global/analytics/analytics', async () => ({
  ...(await import('../global/analytics/analytics-events')),
  trackEvent: outside.trackEvent,
  logFirebaseEvent: outside.logFirebaseEvent,
}));
vi.mock('../global/workout-logs/keep-workout-log', () => ({ keepWorkoutLog: outside.keepWorkoutLog }));

let store: AppStore;

/**
 * Opens a workout with its record at hand. A test that wants the workout to be looked up
 * dispatches loadWorkout without a record.
 */
const load = (slug: string, length?: number) =>
  store.dispatch(loadWorkout('mornings', slug, sampleRecord({ slug, name: slug }) as never, length));

/** Lets the promises settle; no second passes. */
const settle = () => vi.advanceTimersByTimeAsync(0);

const sentEvents = () => outside.trackEvent.mock.calls.map(([name]) => name);

beforeEach(async () => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Set anew before each test, so one that breaks the network doesn't spoil the next. Each call
  // makes its own Response, because the body of one can be read only once.
  vi.stubGlobal('fetch', async () => new Response('file'));
  vi.stubGlobal('document', { querySelector: () => null });
  outside.keepWorkoutLog.mockImplementation(async (log: WorkoutLog) => {
    // The end page was opened with this same object before the save, which is why the first test
    // finds the id in the page's log too.
    log.id = 'log-1';
    return 'written';
  });
  store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as AppStore;
  appStore.setStore(store);
  // Without an active subscription playWorkout would show the subscription dialog instead of
  // playing.
  store.dispatch({ type: ActionType.SET_SUBSCRIPTION, subscription: { subscription_status: 'active' } });
  await store.dispatch(initKvWorkout());
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('plays a workout, opens its end page and saves its log', async () => {
  await load('sunrise');
  await settle();
  expect(store.getState().workoutPlayer).toMatchObject({ workoutSlug: 'sunrise', kvWorkoutReady: true });

  await store.dispatch(playWorkout());
  // 138 seconds pass and 129 of them are logged, shown as 2:09; the log then counts 2 completed
  // minutes.
  vi.advanceTimersByTime(8_000 + 130_000);
  expect(store.getState().workoutPlayer).toMatchObject({ isPlaying: true, totalTimeLogged: '2:09' });

  await store.dispatch(endWorkout());
  const log = expect.objectContaining({ id: 'log-1', slug: 'sunrise', minutesCompleted: 2 });
  // The address ends with calories and minutes; the calories are left open, the minutes must be 2.
  expect(outside.openPage).toHaveBeenCalledWith(expect.stringMatching(/\/sunrise\/end-workout\/\d+\/2$/), 'root', {
    name: 'sunrise',
    workoutLog: log,
  });
  expect(outside.keepWorkoutLog).toHaveBeenCalledExactlyOnceWith(log);
  expect(sentEvents()).toEqual(['workout_started', 'workout_ended']);
  expect(outside.logFirebaseEvent).toHaveBeenCalledWith('kv_fa_workout_end', { slug: 'sunrise', minutes_completed: 2 });
});

it.each([
  [0.5, 30, false],
  [1, 60, true],
])('with %s minutes keeps the log: %s', async (_minutes, seconds, isKept) => {
  await load('sunrise');
  await store.dispatch(playWorkout());
  vi.advanceTimersByTime(8_000 + seconds * 1000);
  await store.dispatch(endWorkout());
  expect(outside.openPage).toHaveBeenCalledOnce();
  expect(sentEvents()).toContain('workout_ended');
  expect(outside.keepWorkoutLog.mock.calls).toHaveLength(isKept ? 1 : 0);
  // Saving and counting have separate thresholds: 1 minute is saved here without this event, while
  // the 2 minutes of the test above did send it.
  expect(outside.logFirebaseEvent).not.toHaveBeenCalled();
});

it.each(['is looked up', 'plays'])(
  'saves the next workout too when the last reaches the cloud while it %s',
  async (when) => {
    // Does nothing until the first save starts, so the first round has nothing to resolve. In the
    // second round it completes the save of sunrise, either during the lookup of sunset or after
    // 100 seconds of playing it.
    let reachCloud = () => {};
    outside.keepWorkoutLog.mockImplementation(() => new Promise((resolve) => (reachCloud = () => resolve('written'))));
    for (const slug of ['sunrise', 'sunset']) {
      void store.dispatch(loadWorkout('mornings', slug));
      if (when === 'is looked up') reachCloud();
      await settle();
      await store.dispatch(playWorkout());
      vi.advanceTimersByTime(100_000);
      if (when === 'plays') reachCloud();
      await settle();
      await store.dispatch(endWorkout());
    }
    // If the late answer marked sunset as saved, finishWorkout would skip its log and there would
    // be one call.
    expect(outside.keepWorkoutLog).toHaveBeenCalledTimes(2);
  },
);

describe('loading', () => {
  it('leaves alone what is loaded, until it is over', async () => {
    await load('sunrise');
    await settle();
    const { workout } = currentPlayer()!;
    await load('sunrise');
    // Without a collection the call changes nothing: sunset doesn't replace sunrise.
    await store.dispatch(loadWorkout(null, 'sunset'));
    expect(currentPlayer()?.workout).toBe(workout);

    await store.dispatch(playWorkout());
    await store.dispatch(endWorkout());
    await load('sunrise');
    expect(currentPlayer()?.workout).not.toBe(workout);
  });

  it('counts a workout for the collection that it is started from', async () => {
    await load('sunrise');
    await settle();
    // The slug is the same and the collection differs, so the log must follow the later call.
    await store.dispatch(loadWorkout('favorites', 'sunrise'));
    await store.dispatch(playWorkout());
    vi.advanceTimersByTime(130_000);
    await store.dispatch(endWorkout());
    expect(outside.keepWorkoutLog).toHaveBeenCalledWith(expect.objectContaining({ collectionSlug: 'favorites' }));
  });

  it('bounds the lengths of stored settings', () => {
    // A length of 900 is cut to 60, a million rounds to 12, and -5 is raised to 1; a break of 0 is
    // within its range and stays.
    applyWorkoutSettings({ userWorkoutLength: 900, userYogaRounds: 1e6, exerciseLength: -5, leadInBreakSeconds: 0 });
    expect(currentPlayer()?.workoutSettings).toMatchObject({
      userWorkoutLength: 60,
      userYogaRounds: 12,
      exerciseLength: 1,
      leadInBreakSeconds: 0,
    });
  });

  it('tries again what could not be found', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // Only the first lookup fails; the second falls through to the mocked content. failedSlug
    // names the workout until then and has to be cleared by the success.
    vi.spyOn(kvApi, 'getKavoraWorkout').mockRejectedValueOnce(new Error('offline'));
    await store.dispatch(loadWorkout('mornings', '-Mine'));
    await settle();
    expect(store.getState().workoutPlayer).toMatchObject({ kvWorkoutReady: false, failedSlug: '-Mine' });
    await store.dispatch(loadWorkout('mornings', '-Mine'));
    await settle();
    expect(store.getState().workoutPlayer).toMatchObject({ kvWorkoutReady: true, failedSlug: undefined });
  });

  it.each([
    ['the network is back', () => setPlayerOnline(true)],
    ['it is opened again', () => load('sunrise')],
  ])('gets the first files that did not arrive when %s', async (_, happens) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // The record is at hand, so only the files fail and set preloadError.
    vi.stubGlobal('fetch', async () => Promise.reject(new TypeError('offline')));
    await load('sunrise');
    await settle();
    expect(store.getState().workoutPlayer.preloadError).toBe(true);
    vi.stubGlobal('fetch', async () => new Response('file'));
    await happens();
    await settle();
    await store.dispatch(playWorkout());
    expect(currentPlayer()?.isPlaying).toBe(true);
  });

  it.each<[string, (slugs: string[]) => Promise<void>]>([
    [
      'an own workout that was changed elsewhere',
      (workout) => {
        const customWorkouts = [{ id: '-Mine', workout }] as never;
        // The edit is in the store only: load hands over the same kind of record whatever the
        // slugs are, so the changed exercises must come from here.
        store.dispatch({ type: ActionType.SET_CUSTOM_EDIT_WORKOUTS, customWorkouts });
        return load('-Mine');
      },
    ],
    [
      'a friend’s workout that its page has fetched anew',
      (slugs) => {
        const workout = sampleRecord({ slug: '-Friend', exercises: exercises(...slugs) }) as never;
        return store.dispatch(loadWorkout('custom', '-Friend', workout));
      },
    ],
  ])('plays %s as it is now, unless it has begun', async (_whose, open) => {
    async function openAs(...slugs: string[]) {
      await open(slugs);
      await settle();
      return currentPlayer()?.workout;
    }
    const first = await openAs('squats');
    // An unchanged list of exercises keeps the object, a changed one replaces it, and once playing
    // has begun even the planks don't get in.
    expect(await openAs('squats')).toBe(first);
    const changed = await openAs('lunges');
    expect(changed).not.toBe(first);
    await store.dispatch(playWorkout());
    expect(await openAs('planks')).toBe(changed);
  });

  it('takes a workout anew with the content of another language, unless it has begun', async () => {
    async function openIn(workouts: object) {
      // New content is recognised by the identity of kvApi.workouts, so two empty objects are
      // enough to tell two languages apart.
      Object.assign(kvApi, { workouts });
      await load('sunrise');
      await settle();
      return currentPlayer()?.workout;
    }
    const [english, german] = [{}, {}];
    const first = await openIn(english);
    expect(await openIn(english)).toBe(first);
    const translated = await openIn(german);
    expect(translated).not.toBe(first);
    await store.dispatch(playWorkout());
    expect(await openIn(english)).toBe(translated);
  });

  it('plays a plan’s workout again as long as it was chosen to be', async () => {
    // The plan says 15 and the member chose 30. The second load names no length and still has to
    // give 30, not 15.
    const planned = sampleRecord({ slug: 'day-1', plan: 'fitter', workoutLength: 15 }) as never;
    await store.dispatch(loadWorkout('fitter-beginner', 'day-1', planned, 30));
    await settle();
    await store.dispatch(playWorkout());
    await store.dispatch(endWorkout());
    await store.dispatch(loadWorkout('fitter-beginner', 'day-1', planned));
    await settle();
    expect(store.getState().workoutPlayer.workoutLength).toBe(30);
  });

  it('takes the length from the address for this workout alone, and from a form for all', async () => {
    // 900 is bounded to 60 for this workout, while the general setting keeps its 5.
    await load('sunrise', 900);
    await settle();
    expect(store.getState().workoutPlayer.workoutLength).toBe(60);
    expect(currentPlayer()?.workoutSettings.userWorkoutLength).toBe(5);

    // The length comes as text here; both the workout and the setting get the number 20.
    await store.dispatch(setWorkoutLength('20'));
    expect(store.getState().workoutPlayer.workoutLength).toBe(20);
    expect(currentPlayer()?.workoutSettings.userWorkoutLength).toBe(20);
  });
});

describe('the member’s settings', () => {
  const lengthShown = () => store.getState().workoutPlayer.workoutLength;
  const record = (timingStyle: string) => sampleRecord({ slug: 'flow', timingStyle }) as never;

  it.each([
    ['standard', { userWorkoutLength: 25 }, 25],
    ['circuit', { userCircuitRounds: 4 }, 4],
    // A strength workout may be timed like yoga.
    ['yoga', { userYogaRounds: 3, userWorkoutLength: 20 }, 3],
  ])('bring the usual length of a %s workout also when it is ready before them', async (style, settings, length) => {
    await store.dispatch(loadWorkout('mornings', 'flow', record(style)));
    // The workout is ready first and the settings arrive afterwards, as when the member's document
    // is slow. Given both 3 rounds and a length of 20, the yoga style picks the 3.
    await settle();
    applyWorkoutSettings(settings);
    expect(lengthShown()).toBe(length);
  });

  it('don’t replace a length that was chosen for this workout alone', async () => {
    await store.dispatch(loadWorkout('mornings', 'flow', record('circuit'), 2));
    await settle();
    applyWorkoutSettings({ userCircuitRounds: 4 });
    expect(lengthShown()).toBe(2);
  });

  it('reach a workout that has begun only when they were chosen on this device', async () => {
    await load('sunrise');
    await settle();
    await store.dispatch(playWorkout());
    vi.advanceTimersByTime(100_000);
    await store.dispatch(pauseWorkout());
    // Compared by identity below: the same object means that the settings left the player's state
    // untouched.
    const before = store.getState().workoutPlayer;
    // Without isChosenHere these wait for the next workout: sunset at the end has the length 1.
    applyWorkoutSettings({ userWorkoutLength: 1, shouldPerformCooldown: false });
    expect(store.getState().workoutPlayer).toBe(before);
    // Saving a form in which nothing was changed doesn't begin the exercise again.
    applyWorkoutSettings({ countdownAudioStyle: 'voice' }, { isChosenHere: true });
    expect(store.getState().workoutPlayer).toBe(before);

    applyWorkoutSettings({ countdownAudioStyle: 'beeps' }, { isChosenHere: true });
    // The beeps arrive alone; the cooldown held back above stays on, and the time left doesn't
    // jump.
    const { workoutSettings, workoutTimeLeft } = store.getState().workoutPlayer;
    expect(workoutSettings).toMatchObject({ countdownAudioStyle: 'beeps', shouldPerformCooldown: true });
    expect(workoutTimeLeft).toBe(before.workoutTimeLeft);

    // The same as on the other device: there it is for the next workout, here for this one.
    applyWorkoutSettings({ shouldPerformCooldown: false }, { isChosenHere: true });
    expect(store.getState().workoutPlayer.workoutSettings.shouldPerformCooldown).toBe(false);

    await load('sunset');
    await settle();
    expect(store.getState().workoutPlayer).toMatchObject({
      workoutLength: 1,
      workoutSettings: { countdownAudioStyle: 'beeps', shouldPerformCooldown: false },
    });
  });
});

describe('a cancelled workout', () => {
  /** The device answers late, so that there is no player for a while. */
  async function cancelSlowly() {
    await load('sunrise');
    await settle();
    await store.dispatch(playWorkout());
    vi.advanceTimersByTime(100_000);
    let answer = (_model: string) => {};
    // Only the next question for the device model hangs, and the cancel can't finish without its
    // answer. Calling the function returned below gives that answer and lets the next player
    // appear.
    outside.getDeviceModel.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
    const cancelled = store.dispatch(cancelWorkout());
    await settle();
    return async () => {
      answer('Pixel-16');
      await cancelled;
      await settle();
    };
  }

  it('is loaded afresh and saves nothing', async () => {
    const finish = await cancelSlowly();
    await finish();
    expect(store.getState().workoutPlayer).toMatchObject({
      workoutSlug: 'sunrise',
      workoutStarted: false,
      totalTimeLogged: '0:00',
      hasWorkoutEnded: false,
    });
    expect(outside.keepWorkoutLog).not.toHaveBeenCalled();
    expect(outside.allowSleep).toHaveBeenCalledOnce();
  });

  it.each([
    ['keeps its length, which is not the usual one', {}, 20],
    ['takes the usual length when it was changed itself', { hasChanged: true }, 5],
  ])('%s', async (_, change, workoutLength) => {
    await load('sunrise', 20);
    await settle();
    // 20 is this workout's own length and 5 the usual one. With hasChanged the 20 doesn't carry
    // over to the workout that is loaded again.
    await store.dispatch(cancelWorkout(change));
    await settle();
    expect(store.getState().workoutPlayer).toMatchObject({ kvWorkoutReady: true, workoutLength });
  });

  it('lets every control wait for the next player', async () => {
    const finish = await cancelSlowly();
    // There is no player now, so each of these calls has to return quietly; one that threw would
    // fail the test here.
    await store.dispatch(playWorkout());
    await store.dispatch(pauseWorkout());
    await store.dispatch(skipExercise());
    await store.dispatch(previousExercise());
    await store.dispatch(playExerciseIndex(1));
    await store.dispatch(setWorkoutLength(10));
    await store.dispatch(endWorkout());
    await store.dispatch(cancelWorkout());
    applyWorkoutSettings({ exerciseLength: 40 });
    setPlayerOnline(false);
    expect(preloadWorkoutAssets()).toBeUndefined();
    await finish();
    expect(currentPlayer()).toBeDefined();
  });

  it('makes way for one that is opened meanwhile', async () => {
    const finish = await cancelSlowly();
    // Opened while there is no player, sunset has to be what the next player loads, instead of the
    // cancelled sunrise.
    await load('sunset');
    await finish();
    expect(currentPlayer()?.workout?.slug).toBe('sunset');
    expect(store.getState().workoutPlayer).toMatchObject({ workoutSlug: 'sunset', kvWorkoutReady: true });
  });

  it('makes way for one that was opened just before and is still being looked up', async () => {
    await load('sunrise');
    await settle();
    // Not awaited: the lookup of sunset is under way while sunrise is still loaded and gets
    // cancelled. The later choice has to win, with its own collection.
    void store.dispatch(loadWorkout('evenings', 'sunset'));
    await store.dispatch(cancelWorkout());
    await settle();
    expect(currentPlayer()?.workout).toMatchObject({ slug: 'sunset', collectionSlug: 'evenings' });
  });
});

describe('playing', () => {
  it('needs access', async () => {
    // Signing out takes back the access granted in beforeEach.
    store.dispatch({ type: ActionType.SIGN_OUT });
    await load('sunrise');
    await store.dispatch(playWorkout());
    // The watch gets its toggle as the second argument. It must meet the same check as
    // playWorkout, hence two dialogs.
    const toggleFromWatch = outside.initWatchCompanion.mock.lastCall?.[1];
    await toggleFromWatch();
    expect(outside.showSubscribeModal).toHaveBeenCalledTimes(2);
    for (const move of [skipExercise(), previousExercise(), playExerciseIndex(1)]) await store.dispatch(move);
    expect(currentPlayer()?.isPlaying).toBe(false);
  });

  it('says when the first files are missing', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // A reply with status 500 counts as a missing file, just as a failed request does.
    vi.stubGlobal('fetch', async () => new Response('', { status: 500 }));
    await load('sunrise');
    await settle();
    await store.dispatch(playWorkout());
    expect(outside.openDialog).toHaveBeenCalledWith('kv-small-modal', expect.anything(), expect.anything());
    expect(currentPlayer()?.isPlaying).toBe(false);
  });

  it('pauses while it asks whether to end', async () => {
    await load('sunrise');
    await store.dispatch(playWorkout());
    // confirm answers undefined here, which counts as no: the workout stays paused and no end page
    // opens.
    await store.dispatch(confirmEndWorkout());
    expect(currentPlayer()?.isPaused).toBe(true);
    expect(outside.openPage).not.toHaveBeenCalled();
    outside.confirm.mockResolvedValueOnce(true);
    await store.dispatch(confirmEndWorkout());
    await settle();
    expect(outside.openPage).toHaveBeenCalledOnce();
    // The workout is over, so the question isn't put a third time.
    await store.dispatch(confirmEndWorkout());
    expect(outside.confirm).toHaveBeenCalledTimes(2);
  });
});
