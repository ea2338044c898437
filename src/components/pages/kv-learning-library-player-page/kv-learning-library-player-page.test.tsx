/*
 * Checks how watching a lesson is counted and logged. The first test plays the page through a
 * series of video events with a fake interval, for a lesson last logged yesterday or today; the
 * second calls logLesson directly to pin down the rounding. The log store, the analytics and the
 * end page are mocked, so the tests look at what would have been saved.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { legacy_createStore as createStore } from 'redux';
import { afterEach, beforeEach, vi } from 'vitest';
import { setClock } from '../../../global/clock/clock';
import { setKvApi } from '../../../global/content/content-client';
import type { KvApi } from '../../../packages/kv-api';
import { rootReducer } from '../../../reducers';
import { type AppStore, appStore } from '../../../stores/app-store';
import './kv-learning-library-player-page';
import { logLesson } from './lesson-log';

/**
 * Vitest moves vi.mock above the imports, so the mocks its factories use have to be created by
 * vi.hoisted to exist in time.
 */
const { logs, showEndLearningLibrary, trackEvent } = vi.hoisted(() => ({
  logs: { getLatestLogForSlug: vi.fn(), saveLearningLibraryLog: vi.fn() },
  showEndLearningLibrary: vi.fn(),
  trackEvent: vi.fn(),
}));

// Only the reading and the saving of logs are replaced; the rest of the module stays real.
vi.mock('../../../global/workout-logs/workout-log-store', async (original) => ({
  ...(await original<object>()),
  ...logs,
}));
vi.mock('../../../global/learning-library/learning-library', () => ({ showEndLearningLibrary }));
vi.mock('../../../global/analytics/analytics', async (original) => ({ ...(await original<object>()), trackEvent }));
// The tests speak for the video: one that fails to load would say so in between.
vi.mock('../../../global/nutrition/nutrition', () => ({
  // An object URL of a media source that nobody feeds: the video neither plays nor reports an
  // error.
  nutritionVideoUrl: () => URL.createObjectURL(new MediaSource()),
}));

/**
 * The month counts from zero, so 2 is March.
 */
const march = (day: number, hour: number) => new Date(2026, 2, day, hour).getTime();

beforeEach(() => {
  vi.clearAllMocks();
  // Only intervals are faked. Timeouts stay real, because expect.poll needs them to try again.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  setClock(() => march(5, 9));
  // Takes the reducers' initial state, adds the signed-in member and serves it from a store that
  // ignores every action.
  const state = createStore(rootReducer).getState();
  const signedIn = { ...state, auth: { ...state.auth, user: { uid: 'robin' } } };
  appStore.setStore(createStore(() => signedIn) as unknown as AppStore);
  const get = (slug: string) => ({ slug, name: 'Soups' });
  setKvApi({ language: 'en', learningLibrary: { get } } as unknown as KvApi);
});

afterEach(() => {
  vi.useRealTimers();
  setClock();
});

// The day decides, not the hours gone by: at 9:00 on 5 March, a log from 23:00 the evening before
// is only ten hours old yet allows another, while one from 1:00 the same day doesn't.
it.each([
  ['yesterday', march(4, 23), [2]],
  ['today', march(5, 1), []],
])('counts neither pauses nor buffering, and logs once a day (last seen %s)', async (_, timestampMillis, saved) => {
  logs.getLatestLogForSlug.mockResolvedValue([{ timestampMillis }]);
  const { root } = await render(<kv-learning-library-player-page collectionSlug="kitchen" contentSlug="soups" />);
  // A minute passes after each event. Those after the two "playing" events count, which gives 2;
  // those after "waiting", "pause" and "ended" don't. The second "ended" must not log again.
  for (const event of ['playing', 'waiting', 'playing', 'pause', 'ended', 'ended']) {
    root.querySelector('video')?.dispatchEvent(new Event(event));
    vi.advanceTimersByTime(60_000);
  }

  // The event is sent from an asynchronous function, so the test waits for it before counting
  // calls.
  await expect.poll(() => trackEvent).toHaveBeenCalled();
  expect(trackEvent).toHaveBeenCalledExactlyOnceWith(
    'content_ended',
    expect.objectContaining({ minutes_completed: 2 }),
  );
  expect(logs.saveLearningLibraryLog.mock.calls.map(([log]) => log.minutesCompleted)).toEqual(saved);
  // The end page is shown in both cases, also when nothing is saved.
  expect(showEndLearningLibrary).toHaveBeenCalledExactlyOnceWith('kitchen', 'soups', 'Soups');
});

it('logs a lesson however short, to the nearest half minute', async () => {
  const lesson = { slug: 'soups', name: 'Soups', mediaType: 'video' } as const;
  // In half minutes, 14 seconds round down to 0, 15 round up to 0.5, and 100 seconds, 3.33 halves,
  // become 1.5.
  for (const seconds of [14, 15, 100])
    await logLesson(lesson, { collectionSlug: 'kitchen', seconds, isLoggedToday: false });
  expect(logs.saveLearningLibraryLog.mock.calls.map(([log]) => log.minutesCompleted)).toEqual([0, 0.5, 1.5]);
});
