/*
 * Checks, on fake timers, that the camera's tracks are stopped whenever the returned function is
 * called, and that a refusal is reported.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startCamera } from './live-camera';

const track = { stop: vi.fn() };
const getUserMedia = vi.fn();
const show = vi.fn();
const fail = vi.fn();

beforeEach(() => {
  // Clears the counts and the answers of the mocks, so that the refusal of one test can't reach
  // another.
  vi.resetAllMocks();
  vi.useFakeTimers();
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
  // The member takes a second to allow it.
  getUserMedia.mockImplementation(() => new Promise((allow) => setTimeout(allow, 1000, { getTracks: () => [track] })));
});

afterEach(() => vi.useRealTimers());

// The view's delay ends at 500 ms and the permission comes at 1500. So 200 lies before the
// question, 1000 during it and 2000 after it.
it.each([
  ['before the browser asks', 200, { asked: 0, shown: 0, stopped: 0 }],
  ['while the browser asks', 1000, { asked: 1, shown: 0, stopped: 1 }],
  ['while the picture shows', 2000, { asked: 1, shown: 1, stopped: 1 }],
])('leaves no camera on when it is switched off %s', async (_when, milliseconds, expected) => {
  const stop = startCamera(show, fail);
  await vi.advanceTimersByTimeAsync(milliseconds);
  stop();
  // Lets a permission that is still pending arrive after the stop.
  await vi.runAllTimersAsync();
  const [asked, shown, stopped] = [getUserMedia, show, track.stop].map(({ mock }) => mock.calls.length);
  expect({ asked, shown, stopped }).toEqual(expected);
});

it('tells of a camera that is refused', async () => {
  getUserMedia.mockRejectedValue(new Error('not allowed'));
  startCamera(show, fail);
  await vi.runAllTimersAsync();
  expect(fail).toHaveBeenCalledOnce();
});
