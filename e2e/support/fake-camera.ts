import { readFileSync } from 'node:fs';
import type { Page } from 'playwright';
import type { Detection } from '../../src/packages/pose-library';

declare global {
  interface Window {
    /** What the stand-in for the detector reports, one for each picture. */
    poseFrames?: Detection[];
    fakeCamera: {
      refuses: boolean;
      /** Its last picture stays. */
      hangs?: boolean;
      tracks: MediaStreamTrack[];
      shows?: CanvasImageSource;
      passSecond(): void;
    };
    /** The detector's class, once it is loaded. */
    Pose?: { prototype: { send(inputs: unknown): Promise<void> } };
  }
}

/**
 * Runs in the page. The camera shows the picture, or else a dark room. Whatever ticks once a second waits for
 * `passSecond`, as does the assessment's run, which asks the clock in between; pictures go on in real time: so no exercise
 * is over before a slow machine has counted. A script of one's own under `tsx` adds `globalThis.__name = (f) => f` to the
 * page first, or this breaks off without a word.
 */
function install(pictureUrl?: string) {
  const ticks = new Map<number, { tick: () => void; at: number }>();
  const HELD = [1000, 100];
  const { setInterval, clearInterval } = window;
  Object.assign(window, {
    setInterval(tick: () => void, delay: number) {
      const isHeld = HELD.includes(delay);
      const id = setInterval(isHeld ? () => {} : tick, delay);
      if (isHeld) ticks.set(id, { tick, at: Date.now() });
      return id;
    },
    clearInterval(id: number) {
      ticks.delete(id);
      clearInterval(id);
    },
  });
  const passSecond = () => {
    const { now } = Date;
    for (const held of [...ticks.values()]) {
      held.at += 1000;
      Date.now = () => held.at;
      held.tick();
    }
    Date.now = now;
  };
  window.fakeCamera = { refuses: false, tracks: [], passSecond };

  navigator.mediaDevices.getUserMedia = async () => {
    if (window.fakeCamera.refuses) throw new DOMException('Permission denied', 'NotAllowedError');
    const picture = Object.assign(document.createElement('canvas'), { width: 360, height: 640 });
    if (pictureUrl) {
      const image = Object.assign(new Image(), { src: pictureUrl });
      await image.decode();
      Object.assign(picture, { width: image.width, height: image.height });
      window.fakeCamera.shows = image;
    }
    const context = picture.getContext('2d')!;
    let [pictures, takenAt] = [0, 0];
    // With the page's frames: while the real detector computes, a timer misses its turn, and the camera would seem to hang.
    const takePicture = (now: number) => {
      requestAnimationFrame(takePicture);
      const { hangs, shows } = window.fakeCamera;
      if (hangs || now - takenAt < 100) return;
      takenAt = now;
      context.fillStyle = 'black';
      if (shows) context.drawImage(shows, 0, 0);
      else context.fillRect(0, 0, picture.width, picture.height);
      // No two pictures of a camera are the same.
      context.fillStyle = `hsl(${(pictures++ * 7) % 360} 30% 30%)`;
      context.fillRect(0, 0, picture.width, picture.height / 20);
    };
    requestAnimationFrame(takePicture);
    const stream = picture.captureStream();
    window.fakeCamera.tracks.push(...stream.getTracks());
    return stream;
  };
}

/** As large as the clips. The real detector is sure of all its joints: 0.87 and more, where the setup asks for 0.5. */
export const PERSON_FACING = `data:image/svg+xml;base64,${readFileSync('e2e/support/person-facing.svg', 'base64')}`;

/** Holds from the page's next load. */
export const useFakeCamera = (page: Page, pictureUrl?: string) => page.addInitScript(install, pictureUrl);

export const useStandInDetector = (page: Page) =>
  page.route('**/pose-detector/pose.js', (route) =>
    route.fulfill({ path: 'src/packages/pose-library/testing/stand-in-pose.js' }),
  );

export const passSeconds = (page: Page, seconds: number) =>
  page.evaluate((left) => {
    while (left-- > 0) window.fakeCamera.passSecond();
  }, seconds);

/**
 * In the picture's place, round and round. The clip goes a tenth further with each answer of the detector, which so sees
 * as much of the movement on a busy machine as on an idle one.
 */
export const playClip = (page: Page, clipUrl: string) =>
  page.evaluate(async (url) => {
    const src = URL.createObjectURL(await (await fetch(url)).blob());
    const clip = Object.assign(document.createElement('video'), { preload: 'auto', src });
    await new Promise((onloadeddata, onerror) => Object.assign(clip, { onloadeddata, onerror }));
    const detector = window.Pose!.prototype;
    const { send } = detector;
    let answers = 0;
    detector.send = async function (inputs) {
      await send.call(this, inputs);
      clip.currentTime = (clip.duration * ((answers++ % 10) + 0.1)) / 10;
      await new Promise((resolve) => clip.addEventListener('seeked', resolve, { once: true }));
      window.fakeCamera.shows = await createImageBitmap(clip);
    };
  }, clipUrl);

/** Resolves when the stand-in has come to the last of these, which stays. */
export async function showToCamera(page: Page, frames: Detection[]) {
  await page.evaluate((shown) => (window.poseFrames = shown), [...frames, ...frames.slice(-1)]);
  await page.waitForFunction(() => window.poseFrames?.length === 1);
}

/** Whether each camera that the page has started is "live" or "ended". */
export const cameraStates = (page: Page) =>
  page.evaluate(() => window.fakeCamera.tracks.map(({ readyState }) => readyState));
