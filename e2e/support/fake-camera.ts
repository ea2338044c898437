import type { Page } from 'playwright';
import type { Detection } from '../../src/packages/pose-library';

declare global {
  interface Window {
    /** What the stand-in for the detector reports, one for each picture. */
    poseFrames?: Detection[];
    fakeCamera: { refuses: boolean; tracks: MediaStreamTrack[]; clip?: HTMLVideoElement; passSecond(): void };
  }
}

/**
 * Runs in the page. The camera shows the clip's first picture, or else a dark room. Whatever ticks once a second waits for
 * `passSecond`, while pictures go on in real time: so no exercise is over before a slow machine has counted.
 */
function install(clipUrl?: string) {
  const ticks = new Map<number, () => void>();
  const { setInterval, clearInterval } = window;
  Object.assign(window, {
    setInterval(tick: () => void, delay: number) {
      const id = setInterval(delay === 1000 ? () => {} : tick, delay);
      if (delay === 1000) ticks.set(id, tick);
      return id;
    },
    clearInterval(id: number) {
      ticks.delete(id);
      clearInterval(id);
    },
  });
  window.fakeCamera = { refuses: false, tracks: [], passSecond: () => [...ticks.values()].map((tick) => tick()) };

  navigator.mediaDevices.getUserMedia = async () => {
    if (window.fakeCamera.refuses) throw new DOMException('Permission denied', 'NotAllowedError');
    const clip = Object.assign(document.createElement('video'), { crossOrigin: 'anonymous', muted: true, loop: true });
    const picture = Object.assign(document.createElement('canvas'), { width: 360, height: 640 });
    if (clipUrl) {
      window.fakeCamera.clip = Object.assign(clip, { defaultPlaybackRate: 0.15, src: clipUrl });
      clip.currentTime = 0.02;
      await new Promise((resolve) => clip.addEventListener('seeked', resolve));
      Object.assign(picture, { width: clip.videoWidth, height: clip.videoHeight });
    }
    const context = picture.getContext('2d')!;
    setInterval(() => (clipUrl ? context.drawImage(clip, 0, 0) : context.fillRect(0, 0, 360, 640)), 100);
    const stream = picture.captureStream();
    window.fakeCamera.tracks.push(...stream.getTracks());
    return stream;
  };
}

/** Holds from the page's next load. */
export const useFakeCamera = (page: Page, clipUrl?: string) => page.addInitScript(install, clipUrl);

export const useStandInDetector = (page: Page) =>
  page.route('**/pose-detector/pose.js', (route) =>
    route.fulfill({ path: 'src/packages/pose-library/testing/stand-in-pose.js' }),
  );

export const passSeconds = (page: Page, seconds: number) =>
  page.evaluate((left) => {
    while (left-- > 0) window.fakeCamera.passSecond();
  }, seconds);

/** Slowly, in place of the still picture. */
export const playClip = (page: Page, clipUrl: string) =>
  page.evaluate((src) => Object.assign(window.fakeCamera.clip!, { src }).play(), clipUrl);

/** Resolves when the stand-in has come to the last of these, which stays. */
export async function showToCamera(page: Page, frames: Detection[]) {
  await page.evaluate((shown) => (window.poseFrames = shown), [...frames, ...frames.slice(-1)]);
  await page.waitForFunction(() => window.poseFrames?.length === 1);
}

/** Whether each camera that the page has started is "live" or "ended". */
export const cameraStates = (page: Page) =>
  page.evaluate(() => window.fakeCamera.tracks.map(({ readyState }) => readyState));
