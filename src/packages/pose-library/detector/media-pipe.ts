import type { Landmark } from '../body/landmarks';
import type { Detection, PoseDetector, PoseImage } from './detector';

/** What we use of the class `Pose` that pose.js puts on the window. A stand-in needs no more than this. */
type PoseClass = new (config: {
  locateFile(file: string): string;
}) => {
  setOptions(options: { modelComplexity: number; smoothLandmarks: boolean }): void;
  onResults(listener: (results: { poseLandmarks?: Landmark[]; poseWorldLandmarks?: Landmark[] }) => void): void;
  initialize(): Promise<void>;
  /** Settles after the listener has had the results. */
  send(inputs: { image: PoseImage }): Promise<void>;
};

/** The middle one of the models lite, full and heavy. */
const FULL_MODEL = 1;

const loadedPoseClass = () => (window as { Pose?: PoseClass }).Pose;

function loadScript(src: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script');
    script.src = src;
    script.onload = () => resolve();
    script.onerror = () => {
      script.remove();
      reject(new Error(`Failed to load ${src}`));
    };
    document.head.append(script);
  });
}

function blankPicture(): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.getContext('2d')?.fillRect(0, 0, canvas.width, canvas.height);
  return canvas;
}

/** Starts the detector of `@mediapipe/pose` from a folder with that package's files. They are code, so it must be ours. */
export async function loadMediaPipePose(folder: string): Promise<PoseDetector> {
  const base = new URL(folder.replace(/\/?$/, '/'), location.href);
  if (base.protocol !== location.protocol || base.host !== location.host) {
    throw new Error(`The pose detector must come from our own origin, not from ${base}`);
  }
  const locateFile = (file: string) => new URL(file, base).href;

  if (!loadedPoseClass()) await loadScript(locateFile('pose.js'));
  const Pose = loadedPoseClass();
  // The hosting answers an unknown address with the application's page.
  if (!Pose) throw new Error(`There is no pose detector at ${base}`);

  let latest: Detection | undefined;
  const pose = new Pose({ locateFile });
  pose.setOptions({ modelComplexity: FULL_MODEL, smoothLandmarks: true });
  pose.onResults((results) => {
    latest = { landmarks: results.poseLandmarks, worldLandmarks: results.poseWorldLandmarks };
  });
  await pose.initialize();

  async function detect(image: PoseImage): Promise<Detection> {
    latest = undefined;
    await pose.send({ image });
    if (!latest) throw new Error('The pose detector gave no answer');
    return latest;
  }

  // It initialises without complaint when one of its files is missing. Only an answer shows that it works.
  await detect(blankPicture());
  return { detect };
}
