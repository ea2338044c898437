/*
 * Drives the library from outside with a fake clock and a mocked detector, through loading,
 * sending frames and handing out results. Each test builds its own library, so no detector or
 * listener carries over. Time moves only through the helpers, which lets a load timeout of three
 * minutes pass at once.
 */
import { expect, it, vi } from 'vitest';
import type { PoseImage } from '..';
import { body, NOBODY } from '../testing/synthetic-body';
import { testLibrary, useFakeClock, waitSeconds } from '../testing/test-library';

useFakeClock();

it('loads once, gives frames to the latest caller and keeps the earlier threshold', async () => {
  const { library, loadDetector, show } = testLibrary();
  const [earlier, later] = [vi.fn(), vi.fn()];
  expect(() => library.sendPoseFrame({} as PoseImage)).toThrow('call VoDoveVezida.initialize()');

  // Both calls start before the detector has loaded, so they have to share one attempt.
  const loads = [
    library.initialize({ scoreThreshold: 0.05 }, earlier),
    library.initialize({ scoreThreshold: 0 }, later),
  ];
  expect(library.poseReady).toBe(false);
  await Promise.all(loads);
  library.releaseResults(earlier);
  // The empty frame brings no result. The hidden knee would fail the default threshold of 0.6, so
  // its flag shows that a lower one is in force.
  await show(NOBODY, body({ hidden: ['knee'] }));
  library.releaseResults(later);
  await show(body());

  expect(loadDetector).toHaveBeenCalledOnce();
  expect(earlier).not.toHaveBeenCalled();
  expect(later.mock.calls).toMatchObject([[{ poseData: { knee_left: { aboveThreshold: true } } }]]);
});

it.each([
  ['fails', () => Promise.reject(new Error('offline')), 'offline'],
  ['never ends', () => new Promise<never>(() => {}), 'did not load in time'],
])('is not ready after a start that %s, and really starts again', async (_, load, message) => {
  const { library, loadDetector } = testLibrary();
  loadDetector.mockImplementationOnce(load);
  // The rejection is awaited alongside the clock, so that it has a handler when the 180 seconds
  // run out.
  await Promise.all([expect(library.initialize({}, vi.fn())).rejects.toThrow(message), waitSeconds(180)]);
  expect(library.poseReady).toBe(false);

  await library.initialize({}, vi.fn());
  // No timer may be left, neither from the failed attempt nor from the successful one.
  expect([library.poseReady, loadDetector.mock.calls.length, vi.getTimerCount()]).toEqual([true, 2, 0]);
});

it('sends no frame while one is pending or the video has no new picture', async () => {
  const { library } = testLibrary();
  await library.initialize({}, vi.fn());
  const video = {} as HTMLVideoElement;
  // Changes one and the same object, because the feed remembers the last time sent for each video
  // element.
  const send = (currentTime: number, readyState = 4) =>
    library.sendPoseFrame(Object.assign(video, { currentTime, readyState }));

  expect([send(0, 1), send(0), send(0.1)]).toEqual([false, true, false]);
  await waitSeconds(0);
  // Time 0 was sent already. Time 0.1 was turned down while a frame was pending, which does not
  // mark it as sent.
  expect([send(0), send(0.1)]).toEqual([false, true]);
});

it('loses only the frame in which the detector, the measures or a listener failed', async () => {
  const { library, detect, show } = testLibrary();
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  const onResult = vi.fn().mockImplementationOnce(() => {
    throw new Error('listener');
  });
  await library.initialize({}, onResult);
  detect.mockRejectedValueOnce(new Error('detector'));

  // The first three frames fail in turn, the second because its shoulders lie on the origin. The
  // listener is called for the last two.
  await show(body(), { worldLandmarks: Array(33).fill({ x: 0, y: 0, z: 0 }) }, body(), body());
  expect(logged.mock.calls.map(([error]) => error.message)).toEqual([
    'detector',
    'Cannot normalize a zero vector',
    'listener',
  ]);
  expect(onResult).toHaveBeenCalledTimes(2);
});
