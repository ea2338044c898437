/*
 * Drives a real `PoseCamera` and the real pose library with a scripted detector, camera track and
 * picture sensor. The tests change `detector`, `track` and `sensor`, let faked time pass, and
 * collect what the listeners were told meanwhile. They cover cameras allowed too late, the body
 * entering and leaving the view, and cameras that fall silent.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Detection } from '../../packages/pose-library';
import { body, NOBODY } from '../../packages/pose-library/testing/synthetic-body';
import { PoseCamera } from './pose-camera';

const detector = vi.hoisted(() => ({ sees: {} as Detection, takesMs: 0 }));

vi.mock('./pose-library', async () => {
  const { systemClock, VoDoveVezida, CueAudio } = await import('../../packages/pose-library');
  // What is seen is read when the timer ends, not when the picture was sent, so a change in the
  // middle of a detection counts at once.
  const detect = () => new Promise<Detection>((resolve) => setTimeout(() => resolve(detector.sees), detector.takesMs));
  return {
    poseLibrary: new VoDoveVezida({
      loadDetector: async () => ({ detect }),
      clock: systemClock,
      sounds: new CueAudio(),
      voice: { baseUrl: '', voiceId: '' },
    }),
  };
});

const track: { stop: () => void; muted?: boolean } = { stop: vi.fn() };
const getUserMedia = vi.fn(async () => ({ getTracks: () => [track] }));

const sensor = { hangs: false };

/**
 * The fake has no `HAVE_CURRENT_DATA`. Comparing 4 with undefined gives false, so the camera takes
 * the video for ready.
 */
const videoOf = (): HTMLVideoElement =>
  ({
    readyState: 4,
    get currentTime() {
      return Date.now();
    },
    play: async () => {},
    pause: () => {},
  }) as HTMLVideoElement;

beforeEach(() => {
  vi.useFakeTimers();
  // Forgets the calls but keeps the implementation of `getUserMedia`.
  vi.clearAllMocks();
  track.muted = sensor.hangs = false;
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
  vi.stubGlobal('requestAnimationFrame', (frame: () => void) => setTimeout(frame, 16));
  // `clearTimeout` is handed over by value here, so the fake timers must already be installed; the
  // real one couldn't cancel their frames.
  vi.stubGlobal('cancelAnimationFrame', clearTimeout);
  // The one pixel value follows the clock, so two looks differ, until `hangs` holds it at 0. It
  // must not be held at 255, since plain white doesn't count as a still picture.
  const context = { drawImage: () => {}, getImageData: () => ({ data: [sensor.hangs ? 0 : Date.now()] }) };
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => context }) });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('switches a camera off that is allowed after the screen has left, and asks for none later', async () => {
  const camera = new PoseCamera();
  const starting = [camera.loadDetector(), camera.startCamera()];
  camera.stop();
  // Both first calls were under way when `stop` came, and the last one came after it. That last
  // one returns before asking, hence a single request.
  expect(await Promise.all([...starting, camera.startCamera()])).toEqual([false, false, false]);
  expect(getUserMedia).toHaveBeenCalledOnce();
  expect(track.stop).toHaveBeenCalledOnce();
});

it('lets no camera that is allowed late take the place of what came after it', async () => {
  const camera = new PoseCamera();
  const starting = camera.startCamera();
  // `clear` raises the request count from 1 to 2, so the stream of request 1 is stopped on arrival
  // instead of being shown.
  camera.clear();
  await starting;
  expect(track.stop).toHaveBeenCalledOnce();
  await camera.startCamera();
  // Still one stop: the second camera is kept, and there was no earlier stream to release.
  expect(track.stop).toHaveBeenCalledOnce();
});

it('takes an empty room and a hidden foot for out of view, but not a slow detector', async () => {
  const views: boolean[] = [];
  const camera = new PoseCamera({ onBodyInView: (isInView) => views.push(isInView) });
  // Without a context `draw` returns early, but pictures still go to the detector.
  camera.canvas = { getContext: () => null } as unknown as HTMLCanvasElement;
  camera.video = videoOf();
  await camera.loadDetector();
  await camera.startCamera();
  const show = async (sees: Detection, milliseconds: number, takesMs = 0) => {
    Object.assign(detector, { sees, takesMs });
    await vi.advanceTimersByTimeAsync(milliseconds);
    // Empties the list, so each call reports just the changes of its own time span.
    return views.splice(0);
  };

  // Results come 900 ms apart, longer than the 500 ms after which a room counts as empty, yet no
  // false appears in between.
  expect(await show(body(), 5000, 900)).toEqual([true]);
  await show(body(), 1000);
  expect(await show(NOBODY, 400)).toEqual([]);
  // 400 and 200 ms make 600 without a result, which passes the limit of 500.
  expect(await show(NOBODY, 200)).toEqual([false]);
  expect(await show(body(), 100)).toEqual([true]);
  // Here a result does come, so the view changes with it and no 500 ms have to pass.
  expect(await show(body({ hidden: ['left_foot_index'] }), 100)).toEqual([false]);
  camera.stop();
  expect(await show(body(), 1000)).toEqual([]);
});

it('gives a camera up that is silent or hangs, from its start or later, but not one that hiccups or shows an empty room', async () => {
  const onCameraLost = vi.fn();
  const camera = new PoseCamera({ onCameraLost });
  camera.canvas = { getContext: () => null } as unknown as HTMLCanvasElement;
  camera.video = videoOf();
  await camera.loadDetector();
  const losses = async (milliseconds: number) => {
    await vi.advanceTimersByTimeAsync(milliseconds);
    return onCameraLost.mock.calls.splice(0).length;
  };
  Object.assign(detector, { sees: body(), takesMs: 0 });

  await camera.startCamera();
  expect(await losses(5000)).toBe(0);
  track.muted = true;
  // Looks are at least 1000 ms apart, so 900 ms hold one at most, and two in a row are needed. The
  // next look finds the track unmuted and counts from 0 again.
  expect(await losses(900)).toBe(0);
  track.muted = false;
  expect(await losses(5000)).toBe(0);
  track.muted = true;
  // One loss, not several: losing the camera releases its stream, and without a stream there are
  // no more looks.
  expect(await losses(5000)).toBe(1);
  await camera.startCamera();
  expect(await losses(5000)).toBe(1);
  track.muted = false;

  await camera.startCamera();
  await losses(1500);
  sensor.hangs = true;
  // The first look after the hang still differs from the one before it. The next two find the same
  // picture, which makes two silent looks within the 4 seconds.
  expect(await losses(4000)).toBe(1);
  // The picture still hangs, but with nobody seen the last result is dropped after 500 ms, and
  // stillness counts only while there is one.
  detector.sees = NOBODY;
  await camera.startCamera();
  expect(await losses(9000)).toBe(0);
  camera.stop();
  track.muted = true;
  expect(await losses(5000)).toBe(0);
});
