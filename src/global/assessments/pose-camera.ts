import { drawPoseLandmarks, type FrameListener, type FrameResult, isBodyInView } from '../../packages/pose-library';
import { assetsBaseUrl } from '../deployment/deployment';
import { poseLibrary } from './pose-library';

const SCORE_THRESHOLD = 0.5;

/** Without a result for so long, the room is empty. */
const OUT_OF_VIEW_MS = 500;

/** A camera may be silent for so long and come back by itself. */
const SILENCE_MS = 1000;

export const demoVideoUrl = (exerciseSlug: string) => `${assetsBaseUrl}/video/ios/${exerciseSlug}.mp4`;

interface Listeners {
  /** For every picture with somebody in it. */
  onResult?: FrameListener;
  /** The whole body came into view, or some of it left. */
  onBodyInView?: (isInView: boolean) => void;
  /** The camera was pulled out, switched off, or taken by another program. `startCamera` tries again. */
  onCameraLost?: () => void;
}

/**
 * Shows the camera or a clip in a mirror, with the skeleton over it, and hands its pictures to the pose library.
 * `PoseView` renders its two elements. After `stop` nothing starts any more, not even what was already asked for.
 */
export class PoseCamera {
  video?: HTMLVideoElement;
  canvas?: HTMLCanvasElement;

  private stream?: MediaStream;
  private isStopped = false;
  /** How often a camera was asked for or given up: one that is allowed late may no longer be wanted. */
  private requests = 0;
  private nextFrame?: number;
  /** Drawn over every picture until the next comes: the detector is slower than the screen. */
  private latest?: { frame: FrameResult; at: number };
  private isUnanswered = false;
  private isInView = false;

  constructor(private readonly listeners: Listeners = {}) {}

  /** Resolves to whether the screen is still there. Fails when the detector can't be loaded. */
  async loadDetector(): Promise<boolean> {
    if (!this.isStopped) await poseLibrary.initialize({ scoreThreshold: SCORE_THRESHOLD }, this.takeResult);
    return !this.isStopped;
  }

  /** Resolves to whether the screen is still there. Fails when the camera is refused or missing. */
  async startCamera(): Promise<boolean> {
    if (this.isStopped) return false;
    const request = ++this.requests;
    const stream = await navigator.mediaDevices.getUserMedia({ video: true, audio: false });
    if (request !== this.requests) {
      for (const track of stream.getTracks()) track.stop();
      return !this.isStopped;
    }
    this.releaseCamera();
    this.stream = stream;
    this.play({ srcObject: stream });
    for (const track of stream.getTracks()) {
      // It keeps silent when it is ended from here.
      track.onended = () => this.loseCamera();
      // Its last picture stays, and with it whoever stood there.
      track.onmute = () => setTimeout(() => track.muted && this.stream === stream && this.loseCamera(), SILENCE_MS);
    }
    return true;
  }

  /** Shows an exercise's demonstration in the camera's place. */
  playDemoVideo(exerciseSlug: string) {
    if (this.isStopped) return;
    this.releaseCamera();
    // The detector may only read the pictures of another origin when they were asked for in this way.
    this.play({ srcObject: null, crossOrigin: 'anonymous', loop: true, src: demoVideoUrl(exerciseSlug) });
  }

  /** Shows a clip of our own origin once, in the camera's place. Fails when it can't be played. */
  async playClip(src: string) {
    if (this.isStopped) return;
    this.releaseCamera();
    this.play({ srcObject: null, loop: false, src });
    await this.video?.play();
  }

  /** Ends the camera or the clip; another can follow. */
  clear() {
    this.requests++;
    this.releaseCamera();
    this.video?.pause();
    this.latest = undefined;
  }

  stop() {
    this.isStopped = true;
    if (this.nextFrame !== undefined) cancelAnimationFrame(this.nextFrame);
    poseLibrary.releaseResults(this.takeResult);
    this.clear();
  }

  /** Whoever stood there is no longer seen, though the last picture stays. */
  private loseCamera() {
    this.latest = undefined;
    this.setInView(false);
    // Where nobody starts it again, it may still come back by itself.
    if (!this.listeners.onCameraLost) return;
    this.releaseCamera();
    this.listeners.onCameraLost();
  }

  private releaseCamera() {
    for (const track of this.stream?.getTracks() ?? []) track.stop();
    this.stream = undefined;
  }

  private play(source: Partial<HTMLVideoElement>) {
    if (!this.video) return;
    Object.assign(this.video, { muted: true }, source)
      .play()
      .catch((error) => console.debug('video for the pose detector did not start', error));
    this.nextFrame ??= requestAnimationFrame(this.showFrame);
  }

  private showFrame = () => {
    this.nextFrame = requestAnimationFrame(this.showFrame);
    const { video, canvas } = this;
    if (!video || !canvas || video.readyState < video.HAVE_CURRENT_DATA) return;
    this.draw(video, canvas);
    if (poseLibrary.poseReady && poseLibrary.sendPoseFrame(video)) this.noticeEmptyRoom();
  };

  private draw(video: HTMLVideoElement, canvas: HTMLCanvasElement) {
    const { videoWidth: width, videoHeight: height } = video;
    // A phone that is turned changes the size in the middle of a stream.
    if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
    const context = canvas.getContext('2d');
    if (!context) return;
    context.setTransform(-1, 0, 0, 1, width, 0);
    context.drawImage(video, 0, 0, width, height);
    if (this.latest) drawPoseLandmarks(this.latest.frame, SCORE_THRESHOLD, canvas, context);
  }

  /** Only a picture that brought no result counts, so that a slow detector isn't taken for an empty room. */
  private noticeEmptyRoom() {
    if (this.isUnanswered && this.latest && performance.now() - this.latest.at >= OUT_OF_VIEW_MS) {
      this.latest = undefined;
      this.setInView(false);
    }
    this.isUnanswered = true;
  }

  private takeResult = (frame: FrameResult) => {
    this.latest = { frame, at: performance.now() };
    this.isUnanswered = false;
    this.setInView(isBodyInView(frame, SCORE_THRESHOLD));
    this.listeners.onResult?.(frame);
  };

  private setInView(isInView: boolean) {
    if (isInView === this.isInView) return;
    this.isInView = isInView;
    this.listeners.onBodyInView?.(isInView);
  }
}
