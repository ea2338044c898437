import { describe, expect, h, it, render } from '@stencil/vitest';
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { afterEach, vi } from 'vitest';
import { pauseActiveVideo, playActiveVideo } from '../../../actions/workout-player-screen';
import { watchHeartRateStore } from '../../../global/apple-watch/heart-rate';
import { setKvApi } from '../../../global/content/content-client';
import type { ContentWorkout, KvApi } from '../../../packages/kv-api';
import { rootReducer } from '../../../reducers';
import { ActionType } from '../../../reducers/action-types';
import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';
import { type AppStore, appStore } from '../../../stores/app-store';
import '../../shared/figures/kv-progress-arc/kv-progress-arc';
import '../../shared/media/kv-video/kv-video';
import './kv-player-controls/kv-player-controls';
import './kv-player-stage/kv-player-stage';
import './kv-watch-heartbeat/kv-watch-heartbeat';
import './kv-workout-player-page';

type Snapshot = Partial<WorkoutPlayerSliceState>;

// Some tests replace play on the prototype that media elements share; without this the replacement
// would reach into later tests.
afterEach(() => vi.restoreAllMocks());

const sunrise = { slug: 'sunrise', name: 'Sunrise', exercises: [] } as ContentWorkout;
/**
 * The slug and kvWorkoutReady together make the page ready, so tests that begin with this see the
 * stage and not the loading sign.
 */
const playing: Snapshot = { workoutSlug: 'sunrise', kvWorkoutReady: true, isPlaying: true, workoutStarted: true };

/** Opens the page; there is no player, so the store alone says what it shows. */
async function open(workoutSlug: string, snapshot: Snapshot = {}, isInIframe = false) {
  // Reducing from undefined gives every slice a starting state, so that ui can be altered before
  // the store is created.
  const state = rootReducer(undefined, { type: ActionType.PAUSE_WORKOUT });
  const ui = { ...state.ui, isInIframe };
  const store = createStore(rootReducer, { ...state, ui }, applyMiddleware(thunk)) as AppStore;
  // Has to happen before the render, since the page subscribes through appStore while it loads.
  appStore.setStore(store);
  // The page skips its lookup while workouts.data is missing, so the list is given although the
  // tests look workouts up by slug.
  setKvApi({
    workouts: { data: [sunrise] },
    getKavoraWorkout: async (slug: string) => (slug === 'sunrise' ? sunrise : undefined),
  } as unknown as KvApi);
  // Dispatched ahead of the render, so that the page meets this state when it subscribes.
  store.dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState: snapshot });
  const { root, waitForChanges } = await render(
    <kv-workout-player-page collectionSlug="mornings" workoutSlug={workoutSlug} />,
  );
  await waitForChanges();
  const update = (workoutPlayerState: Snapshot) => {
    store.dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState });
    return waitForChanges();
  };
  // Polls, because lookups and drawings finish later. A missing element counts as null, so
  // toBeNull says that the element isn't there, not that it is empty.
  const text = (selector: string) => expect.poll(() => root.querySelector(selector)?.textContent ?? null);
  return { root, store, update, text, waitForChanges };
}

it('asks the engine for the workout of its address, and shows no other meanwhile', async () => {
  // The store says ready, but for "sunset". The page compares slugs, so it has to wait in spite of
  // the flag.
  const { root, store } = await open('sunrise', { ...playing, workoutSlug: 'sunset' });
  expect(store.getState().workoutPlayer).toMatchObject({ workoutSlug: 'sunrise' });
  expect(root.querySelector('kv-loading')).not.toBeNull();
});

it('says when there is no such workout', async () => {
  const { store, text } = await open('nowhere');
  // The lookup resolves to undefined, on which viewEntered throws before it reaches loadWorkout.
  // That is why the store's slug is still null below.
  await text('h1').toBe('PRELOADING_ERROR');
  expect(store.getState().workoutPlayer.workoutSlug).toBeNull();
});

it("says when the engine can't play the workout", async () => {
  const { update, text } = await open('sunrise');
  // Here the lookup succeeds. It is failedSlug, equal to the page's own slug, that brings up the
  // same error.
  await update({ workoutSlug: '', failedSlug: 'sunrise' });
  await text('h1').toBe('PRELOADING_ERROR');
});

it('keeps its picture while the end page comes', async () => {
  const last: Snapshot = { exerciseName: 'Squats', currentExerciseIndex: 7 };
  const { root, store, waitForChanges } = await open('sunrise', { ...playing, ...last });
  // The page is still on the screen after the workout has ended, so its heading and its three
  // enabled buttons must outlast this action.
  store.dispatch({ type: ActionType.END_WORKOUT });
  await waitForChanges();
  expect(root.querySelector('h1')).toHaveTextContent('Squats');
  expect(root.querySelectorAll('kv-player-controls button:enabled')).toHaveLength(3);
});

it('offers neither a way back, nor music, nor the camera inside another page', async () => {
  // With workoutStarted true the end button would take the place of the back button and appear in
  // the list.
  const { root } = await open('sunrise', { ...playing, workoutStarted: false }, true);
  const buttons = root.querySelectorAll('ion-buttons > *');
  expect([...buttons].map((button) => button.getAttribute('aria-label'))).toEqual(['SETTINGS']);
});

it('counts down to repetitions, then shows their number and points at the skip button once', async () => {
  // During the lead-in the arc shows the seconds, here 4 of 5, although the exercise is counted in
  // repetitions. Only the timer type "exercise" switches it to the 12.
  const reps: Snapshot = { exerciseTimingStyle: 'rep', exerciseReps: 12, exerciseTime: 4, exerciseTotalTime: 5 };
  const { root, update, text } = await open('sunrise', { ...playing, ...reps, timerType: 'lead-in' });
  await text('kv-progress-arc').toBe('4');
  await text('.skip p').toBeNull();
  await update({ timerType: 'exercise' });
  // The value 12 is followed directly by its label, the key REP.
  await text('kv-progress-arc.rep-pulse').toBe('12REP');
  await text('.skip p').toBe('TAP_NEXT_WHEN_DONE');
  root.querySelector<HTMLElement>('.skip button')?.click();
  await text('.skip p').toBeNull();
});

it('says what comes next, once', async () => {
  const { root, update, text } = await open('sunrise', playing);
  // Taken before the announcement, so that the comparison below is one of identity: a new element
  // with the same text would fail it.
  const status = root.querySelector('kv-player-stage [role="status"]');
  await update({ showNextExercise: true, nextExerciseName: 'Plank' });
  await text('kv-player-stage [role="status"]').toBe('NEXT_COLON Plank');
  // A region that comes along with its text is not spoken.
  expect(root.querySelector('kv-player-stage [role="status"]')).toBe(status);
  // The card carries the same words as the status text, so it has to be hidden for them to be
  // spoken once.
  expect(root.querySelector('kv-player-next-exercise-card')?.ariaHidden).toBe('true');
});

it('shows the pulse while a watch is connected', async () => {
  const { root, text } = await open('sunrise', playing);
  await text('kv-watch-heartbeat span').toBeNull();
  // The component reads this store while it draws, so changing the values in place is enough to
  // draw it again.
  Object.assign(watchHeartRateStore, { watchConnected: true, heartRate: 120 });
  await text('kv-watch-heartbeat span').toBe('120');
  expect(root.querySelector<HTMLElement>('kv-watch-heartbeat div')?.style.animationDuration).toBe('0.5s');
});

describe('the clip', () => {
  it('stays at a pose that the engine holds, through a pause, until the next clip', async () => {
    // Nothing really plays, and the calls can be counted. The resolved promise matches what play
    // returns in a browser.
    const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
    const { root, update } = await open('sunrise', { ...playing, currentVideoURL: 'data:,squat' });
    pauseActiveVideo(0);
    // After the hold, neither this pause nor the resumption may start the old clip. Only the new
    // address followed by isPlaying brings the one call of play.
    await update({ isPlaying: false });
    await update({ isPlaying: true });
    await update({ isPlaying: false, currentVideoURL: 'data:,plank' });
    await expect.poll(() => root.querySelector('video')).toMatchObject({ src: 'data:,plank', autoplay: false });
    expect(play).not.toHaveBeenCalled();
    await update({ isPlaying: true });
    await expect.poll(() => play).toHaveBeenCalledOnce();
  });

  it('is fetched again when the network is back, if it had failed', async () => {
    const { root } = await open('sunrise', { ...playing, currentVideoURL: 'data:,squat' });
    const video = root.querySelector('video')!;
    // The address holds no playable video, so the element reports an error without a network being
    // involved.
    await expect.poll(() => video.error).not.toBeNull();
    // Placed after the failure, so that only the load caused by the online event is counted.
    const load = vi.spyOn(video, 'load');
    window.dispatchEvent(new Event('online'));
    expect(load).toHaveBeenCalledOnce();
  });

  it('is left to the engine to fetch until the workout begins', async () => {
    const { root, update } = await open('sunrise', { ...playing, isPlaying: false });
    // A function, so that each call starts a new poll of the element as it is after the latest
    // update.
    const preload = () => expect.poll(() => root.querySelector('video')?.preload);
    await preload().toBe('none');
    await update({ isPlaying: true });
    await preload().toBe('auto');
    // In a pause it goes on arriving.
    await update({ isPlaying: false });
    await preload().toBe('auto');
  });

  it('is the only one that the engine touches', async () => {
    const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
    const { root } = await open('sunrise', playing);
    const own = root.querySelector('video');
    // A second video stands ahead of the page's own and has an id, so a search for the first video
    // in the document would find the wrong one. The contexts of the mock are the elements on which
    // play was called.
    root.prepend(Object.assign(document.createElement('video'), { id: 'workout-video' }));
    playActiveVideo();
    expect(play.mock.contexts).toEqual([own]);
  });
});

// Each row holds a title, the markup with the focused element, the key press and whether it
// pauses. Dispatches are counted instead of reading isPlaying, so a press that is left alone must
// cause no action at all.
it.each<[string, string, KeyboardEventInit, boolean]>([
  ['Space pauses', '<p id="focused"></p>', { key: ' ' }, true],
  ['Space pauses behind a dialog', '<ion-modal><p id="focused"></p></ion-modal>', { key: ' ' }, true],
  ['Space pauses on the volume knob', '<p id="focused" role="slider"></p>', { key: ' ' }, true],
  ['Space is left to a field', '<input id="focused" />', { key: ' ' }, false],
  ['Space is left to a button', '<button id="focused"></button>', { key: ' ' }, false],
  ['Space is left to an alert', '<ion-alert></ion-alert><p id="focused"></p>', { key: ' ' }, false],
  ['Space does nothing more when held', '<p id="focused"></p>', { key: ' ', repeat: true }, false],
])('%s', async (_what, markup, press, pauses) => {
  const { root, store } = await open('sunrise', playing);
  const dispatched = vi.fn();
  // Subscribed after open has returned, so that the actions dispatched while opening don't count.
  store.subscribe(dispatched);
  root.insertAdjacentHTML('beforeend', markup);
  // Without bubbles the press would not reach listeners further up than the focused element.
  root.querySelector('#focused')?.dispatchEvent(new KeyboardEvent('keydown', { ...press, bubbles: true }));
  expect(dispatched).toHaveBeenCalledTimes(pauses ? 1 : 0);
});
