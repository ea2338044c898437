/*
 * Drives the meditation player page against a mocked audio plugin. The tests steer it by reporting
 * player events, by advancing the faked interval at which the page polls, and by queueing the
 * positions that the plugin answers. They read the outcome from the calls to the mocks and from
 * the properties of the rendered controls.
 */
import { Capacitor } from '@capacitor/core';
import { expect, h, it, render } from '@stencil/vitest';
import { legacy_createStore as createStore } from 'redux';
import { afterEach, beforeEach, vi } from 'vitest';
import { setKvApi } from '../../../global/content/content-client';
import type { BackgroundAudioEvents } from '../../../global/native/kavora-mobile';
import { phraseStore } from '../../../global/translations/translate';
import { sleep } from '../../../global/utils/sleep';
import type { KvApi } from '../../../packages/kv-api';
import { rootReducer } from '../../../reducers';
import { type AppStore, appStore } from '../../../stores/app-store';
import '../../shared/media/kv-media-controls/kv-media-controls';
import '../../shared/media/kv-transport/kv-transport';
import './kv-meditation-player-page';

/**
 * Vitest moves the `vi.mock` calls above the imports, so the mocks they hand out have to be made
 * in `vi.hoisted`.
 */
const { phone, goTo, keepWorkoutLog, showErrorToast, confirmAction } = vi.hoisted(() => {
  const answering = (answer?: unknown) => vi.fn(async (..._: unknown[]) => answer);
  return {
    goTo: answering(),
    keepWorkoutLog: answering(),
    showErrorToast: answering(),
    confirmAction: answering(),
    phone: {
      preloadAudio: answering(),
      loadAudioPlayer: answering(),
      playBackgroundAudio: answering(),
      pauseBackgroundAudio: answering(),
      stopBackgroundAudio: answering(),
      stopAudio: answering(),
      setCurrentAudioPosition: answering(),
      setAudioVolume: answering(),
      setAudioMuted: answering(),
      getAudioVolume: answering({ volume: 80 }),
      getCurrentAudioDuration: answering({ duration: 600 }),
      getAudioCurrentTime: answering({ currentTime: 4.5 }),
    },
  };
});

// The module stays real except for the plugin object; the mocks below likewise replace single
// functions.
vi.mock('../../../global/native/kavora-mobile', async (original) => ({
  ...(await original<object>()),
  KavoraMobile: phone,
}));
vi.mock('../../../global/routing/go-to', async (original) => ({ ...(await original<object>()), goTo }));
vi.mock('../../../global/toast/toast', async (original) => ({ ...(await original<object>()), showErrorToast }));
vi.mock('../../../global/ui/alert', async (original) => ({ ...(await original<object>()), confirmAction }));
vi.mock('../../../global/workout-logs/keep-workout-log', async (original) => ({
  ...(await original<object>()),
  keepWorkoutLog,
}));
vi.mock('../../../global/cloud/current-uid', () => ({ getCurrentUid: () => 'robin' }));
// The builder's fourth argument is the seconds listened, so 120 gives a log of 2 minutes.
vi.mock('../../../global/workout-logs/log-builders', () => ({
  buildMeditationLog: async (...[, , , seconds]: number[]) => ({ id: 'log', minutesCompleted: seconds / 60 }),
}));

beforeEach(() => {
  // Forgets the calls but keeps the answers, including one that a test has set with
  // `mockResolvedValue`.
  vi.clearAllMocks();
  // Only intervals are faked. With `setTimeout` faked as well, the last test would wait for ever.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  // Needed before each test, because the browser test sets this to false and clearing the mocks
  // doesn't undo that.
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  appStore.setStore(createStore(rootReducer) as AppStore);
  setKvApi({ language: 'de', meditations: { get: (slug: string) => ({ slug, name: 'Body Scan' }) } } as KvApi);
});
afterEach(() => vi.useRealTimers());

const renderPage = () => render(<kv-meditation-player-page collectionSlug="calm" workoutSlug="body-scan" />);

/** Opens the page, whose track is on its way; `report` speaks for the audio player. */
async function load() {
  const { root } = await renderPage();
  await expect.poll(() => phone.loadAudioPlayer).toHaveBeenCalled();
  // If a second argument was passed, it takes the events as one object. Otherwise the handlers on
  // the track itself are called, by name and without the values.
  const [track, callback] = phone.loadAudioPlayer.mock.calls[0] as [BackgroundAudioEvents, ((events: object) => void)?];
  const tellBrowser = (events: object) => {
    for (const event of Object.keys(events)) track[event as keyof BackgroundAudioEvents]?.();
  };
  return { root, report: callback ?? tellBrowser };
}

async function open() {
  const page = await load();
  // Being ready makes the page read volume and duration and then ask to play, so once `open`
  // returns the duration of 600 is known.
  page.report({ onReady: null });
  await expect.poll(() => phone.playBackgroundAudio).toHaveBeenCalled();
  return page;
}

it.each([
  [30, undefined],
  [120, 'log'],
])('counts %i seconds from a browser’s word, ends once, and invites only to a kept log', async (seconds, id) => {
  vi.mocked(Capacitor.isNativePlatform).mockReturnValue(false);
  const { report } = await open();
  // Asked to play, but not playing.
  vi.advanceTimersByTime(60_000);
  // In a browser the page takes itself as playing only from this event on, so the minute before
  // must not count.
  report({ onPlay: null });
  vi.advanceTimersByTime(seconds * 1000);
  // The line is slow, and then the member pauses.
  report({ onWaiting: null });
  vi.advanceTimersByTime(60_000);
  // The repeated `onReady` finds `canPlay` already set and must not end the pause; the single call
  // to play, checked at the end, proves it.
  report({ onPause: null, onReady: null });
  // A position past the duration of 600 is one sign of the end, and two reports of it follow.
  // Together they may log and lead on just once, and the count has to stay at 30 or 120 seconds
  // although the track is said to have reached its end.
  phone.getAudioCurrentTime.mockResolvedValueOnce({ currentTime: 601 });
  vi.advanceTimersByTime(300_000);
  report({ onEnd: null });
  report({ onEnd: null });

  await expect.poll(() => goTo).toHaveBeenCalled();
  const page = expect.objectContaining({ minutesCompleted: seconds / 60, meditationId: id });
  expect(goTo).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/end-meditation$/), 'root', page);
  expect(keepWorkoutLog).toHaveBeenCalledOnce();
  expect(phone.playBackgroundAudio).toHaveBeenCalledOnce();
});

it('counts no silence while a phone’s line hangs, though its player says nothing of it, nor that it plays', async () => {
  const { root } = await open();
  // One repeated position is tolerated, as with the second 2. At the second repeat of 4
  // `standstills` reaches 2 and the counting stops until 5 arrives, so 26 polls come to 7 seconds.
  for (const currentTime of [1, 2, 2, 4, ...Array(20).fill(4), 5, 6]) {
    phone.getAudioCurrentTime.mockResolvedValueOnce({ currentTime });
    vi.advanceTimersByTime(1000);
    // Lets the poll take in its position before the next one is compared with it.
    await sleep(0);
  }
  await expect.poll(() => root.querySelector('kv-media-controls')?.timeString).toBe('0:07');
});

it('plays the member’s language although the preload fails, jumps, and tells of an error', async () => {
  phraseStore.extend({ AUDIO_PLAYER_ERROR: 'audio player error: %{reason}' });
  // The failed preload must not count as a failure of the player: the track is loaded all the
  // same.
  phone.preloadAudio.mockRejectedValueOnce(new Error('offline'));
  const { root, report } = await open();
  expect(phone.loadAudioPlayer.mock.calls[0][0]).toMatchObject({ uri: expect.stringContaining('/de/body-scan.mp3') });
  report({ onPlay: null });
  vi.advanceTimersByTime(1000);
  await expect.poll(() => root.querySelector('kv-media-controls')?.progress).toBeGreaterThan(0);
  await expect.poll(() => root.querySelector('kv-transport button:enabled')).not.toBeNull();
  root.querySelector<HTMLElement>('kv-transport button')?.click();
  // From 4.5, ten seconds back is floor(-5.5) = -6. The player gets that number as it is, while
  // the page holds its own position at 0 or above.
  expect(phone.setCurrentAudioPosition).toHaveBeenCalledExactlyOnceWith({ currentTime: -6 });

  // Another poll brings the page from 0 back to 4.5, the position that the error below then keeps
  // in `resumeAt`.
  vi.advanceTimersByTime(1000);
  await expect.poll(() => root.querySelector('kv-media-controls')?.progress).toBeGreaterThan(0);
  report({ onError: { message: 'no network' } });
  expect(showErrorToast).toHaveBeenCalledExactlyOnceWith('audio player error: no network');
  // The play button tries again, also after a try in vain, and the track goes on where it had stopped.
  phone.getAudioCurrentTime.mockResolvedValue({ currentTime: 0 });
  // The first retry fails before it is ready, with the position at 0. As `canPlay` is false by
  // then, `failed` leaves `resumeAt` at 4.5; the second retry goes on from there.
  for (const loads of [2, 3]) {
    await expect.poll(() => root.querySelector('kv-transport .play:enabled')).not.toBeNull();
    root.querySelector<HTMLElement>('kv-transport .play')?.click();
    await expect.poll(() => phone.loadAudioPlayer).toHaveBeenCalledTimes(loads);
    vi.advanceTimersByTime(1000);
    await expect.poll(() => root.querySelector('kv-media-controls')?.progress).toBe(0);
    if (loads === 2) report({ onError: { message: 'no network' } });
  }
  report({ onReady: null });
  await expect.poll(() => phone.playBackgroundAudio).toHaveBeenCalledTimes(2);
  expect(phone.setCurrentAudioPosition).toHaveBeenLastCalledWith({ currentTime: 4.5 });
});

it('plays a meditation that arrives after the page, once', async () => {
  setKvApi({ language: 'de' } as KvApi);
  await renderPage();
  setKvApi({ language: 'de', meditations: { get: (slug: string) => ({ slug, name: 'Body Scan' }) } } as KvApi);
  // The first refresh finds the meditation and loads it; at the second `workout` is already set,
  // so nothing is loaded again.
  for (const _ of [1, 2]) window.dispatchEvent(new CustomEvent('kvApiDataRefresh'));
  await expect.poll(() => phone.loadAudioPlayer).toHaveBeenCalledOnce();
});

it('begins no track under the question whether to end', async () => {
  const { root, report } = await load();
  let answer = (_?: unknown) => {};
  // Keeps the question open until the test calls `answer`, so that the track becomes ready in the
  // meantime.
  confirmAction.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  root.querySelector('kv-media-controls')?.dispatchEvent(new CustomEvent('kvEnd'));
  report({ onReady: null });
  // Reading the duration is the last wait before the page decides whether to play. Only after it
  // does a missing call to play mean anything.
  await expect.poll(() => phone.getCurrentAudioDuration).toHaveBeenCalled();
  await sleep(0);
  answer(false);
  await sleep(0);
  expect(phone.playBackgroundAudio).not.toHaveBeenCalled();
  // Declining doesn't start the track by itself; the member has to press play.
  await expect.poll(() => root.querySelector('kv-transport .play:enabled')).not.toBeNull();
  root.querySelector<HTMLElement>('kv-transport .play')?.click();
  await expect.poll(() => phone.playBackgroundAudio).toHaveBeenCalled();
});

it('starts no sound for a member who left during the download', async () => {
  let downloaded = (_?: unknown) => {};
  phone.preloadAudio.mockReturnValueOnce(new Promise((resolve) => (downloaded = resolve)));
  // Removes the page while the preload is still pending, which silences the player and ends the
  // count.
  (await renderPage()).root.remove();
  await expect.poll(() => phone.stopAudio).toHaveBeenCalled();
  downloaded();
  // Gives the page time to go on after the download. Without this wait the checks below would pass
  // before it could have loaded anything.
  await new Promise((resolve) => setTimeout(resolve));
  expect(phone.loadAudioPlayer).not.toHaveBeenCalled();
  expect(keepWorkoutLog).not.toHaveBeenCalled();
});
