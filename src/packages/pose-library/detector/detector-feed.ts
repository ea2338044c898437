import type { Clock } from '../clock';
import type { Detection, PoseDetector, PoseImage } from './detector';

/** Long enough for 16 MB on a poor line. A download that broke off can leave the detector waiting for ever. */
const LOAD_TIMEOUT = 180_000;

/** A video's `readyState` from which it has a picture. */
const HAVE_CURRENT_DATA = 2;

/** Loads the detector once and hands it one new picture at a time. */
export class DetectorFeed {
  private loading?: Promise<PoseDetector>;
  private detector?: PoseDetector;
  private isPending = false;
  private readonly lastSentTimes = new WeakMap<HTMLVideoElement, number>();

  constructor(
    private readonly loadDetector: () => Promise<PoseDetector>,
    private readonly clock: Clock,
    private readonly onDetection: (detection: Detection) => void,
  ) {}

  get isReady(): boolean {
    return this.detector !== undefined;
  }

  /** Callers share one attempt. After a failure the next call starts afresh. */
  async load(): Promise<PoseDetector> {
    this.loading ??= this.loadInTime();
    try {
      this.detector = await this.loading;
      return this.detector;
    } catch (error) {
      this.loading = undefined;
      console.error(error);
      throw error;
    }
  }

  send(image: PoseImage): boolean {
    if (!this.detector) throw new Error('call VoDoveVezida.initialize() to or no data will return');
    if (this.isPending) return false;
    if ('currentTime' in image) {
      if (image.readyState < HAVE_CURRENT_DATA || this.lastSentTimes.get(image) === image.currentTime) return false;
      this.lastSentTimes.set(image, image.currentTime);
    }
    void this.detect(this.detector, image);
    return true;
  }

  private async detect(detector: PoseDetector, image: PoseImage) {
    this.isPending = true;
    try {
      this.onDetection(await detector.detect(image));
    } catch (error) {
      // Only this frame is lost.
      console.error(error);
    } finally {
      this.isPending = false;
    }
  }

  private async loadInTime(): Promise<PoseDetector> {
    let stopWaiting = () => {};
    const timeout = new Promise<never>((_, reject) => {
      stopWaiting = this.clock.every(LOAD_TIMEOUT, () => reject(new Error('The pose detector did not load in time')));
    });
    try {
      return await Promise.race([this.loadDetector(), timeout]);
    } finally {
      stopWaiting();
    }
  }
}
