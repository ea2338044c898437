import { drawPoseLandmarks, type FrameListener, type FrameResult, isBodyInView } from '../../packages/pose-library';
import { assetsBaseUrl } from '../deployment/deployment';
import { poseLibrary } from './pose-library';
import { StillPicture } from './still-picture';

const SCORE_THRESHOLD = 0.5;

/** Without a result for so long, the room is empty. */
const OUT_OF_VIEW_MS = 500;

/** How often is looked whether the camera still gives pictures, and how often in a row it may fail to. */
const LOOK_MS = 1000;
const SILENT_LOOKS = 2;

export const demoVideoUrl = (exerciseSlug: string) => `${assetsBaseUrl}/video/ios/${exerciseSlug}.mp4`;

interface Listeners {
  /** For every picture with somebody in it. */
  onResult?: FrameListener;
  /** The whole body came into view, or some of it left. */
  onBodyInView?: (isInView: boolean) => void;
  /** The camera was pulled out, switched off, taken by another program, or hangs. `startCamera` tries again. */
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
  private still?: StillPicture;
  private lookedAt = 0;
  private silentLooks = 0;

  constructor(private readonly listeners: Listeners = {}) {}

  /** Resolves to whether the screen is still there. Fails when the detector can't be loaded. */
  async loadDetector(): Promise<boolean> {
    if (!this.isStopped) await poseLibrary.initialize({ scoreThreshold: SCORE_THRESHOLD }, this.takeResult);
    return !this.isStopped;
  }

  /**
   * Resolves to whether it is on: not if the screen has left, or asked for something else since. Fails when it is
   * refused or missing.
   */
  async startCamera(): Promise<boolean> {
    if (this.isStopped) return false;
    const request = ++this.requests;
    const stream = await navigator.mediaDevices.getUserMedia({ video: true, audio: false });
    if (request !== this.requests) {
      for (const track of stream.getTracks()) track.stop();
      return false;
    }
    this.releaseCamera();
    this.stream = stream;
    this.lookedAt = performance.now();
    this.silentLooks = 0;
    this.play({ srcObject: stream });
    // It keeps silent when it is ended from here.
    for (const track of stream.getTracks()) track.onended = () => this.loseCamera();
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

  /** Whoever stood there has to be seen anew, though the last picture stays. */
  forgetMember() {
    this.latest = undefined;
    this.setInView(false);
  }

  private loseCamera() {
    this.forgetMember();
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
    if (video && this.stream) this.noticeSilence(video, this.stream);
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

  /** A silent camera keeps its last picture, and with it whoever stood there. A hidden page, which gets none, waits. */
  private noticeSilence(video: HTMLVideoElement, stream: MediaStream) {
    if (performance.now() - this.lookedAt < LOOK_MS) return;
    this.lookedAt = performance.now();
    this.still ??= new StillPicture();
    const isStill = this.still.isSameAsBefore(video);
    // A lens that still lies on the table shows the same darkness for long.
    const isSilent = stream.getTracks().some(({ muted }) => muted) || (isStill && !!this.latest);
    this.silentLooks = isSilent ? this.silentLooks + 1 : 0;
    if (this.silentLooks === SILENT_LOOKS) this.loseCamera();
  }

  /** Only a picture that brought no result counts, so that a slow detector isn't taken for an empty room. */
  private noticeEmptyRoom() {
    if (this.isUnanswered && this.latest && performance.now() - this.latest.at >= OUT_OF_VIEW_MS) {
      this.forgetMember();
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
