import { AssessmentRun } from './assessment/assessment-run';
import type { SoundPlayer } from './assessment/cue-audio';
import type { CueVoice } from './assessment/cues';
import type { AssessmentOptions } from './assessment/seconds';
import { computePoseData, DEFAULT_SCORE_THRESHOLD } from './body/pose-data';
import type { Clock } from './clock';
import type { Detection, FrameListener, PoseDetector, PoseImage } from './detector/detector';
import { DetectorFeed } from './detector/detector-feed';
import { PoseEventEmitter } from './emitter';
import type { AssessmentEmitter, ExerciseEmitter } from './events';
import { type ExerciseOptions, ExerciseTracker } from './exercise/exercise-tracker';

export type { AssessmentOptions, ExerciseOptions };

interface PoseLibraryServices {
  /** Called at the first `initialize`, and again only after a failure. */
  loadDetector: () => Promise<PoseDetector>;
  clock: Clock;
  sounds: SoundPlayer;
  voice: CueVoice;
}

/**
 * Turns camera frames into repetitions, meters and coaching, and runs timed assessments. An application makes one.
 *
 * A screen that leaves gives back what it got, through the `release…` calls. They leave alone whatever the next
 * screen has started in the meantime.
 */
export class VoDoveVezida {
  private readonly feed: DetectorFeed;
  private readonly tracker: ExerciseTracker;
  private readonly assessmentEvents: AssessmentEmitter = new PoseEventEmitter();
  private scoreThreshold = DEFAULT_SCORE_THRESHOLD;
  private onResult?: FrameListener;
  private run?: AssessmentRun;

  constructor(private readonly services: PoseLibraryServices) {
    this.tracker = new ExerciseTracker(services.clock);
    this.feed = new DetectorFeed(services.loadDetector, services.clock, (detection) => this.process(detection));
  }

  get poseReady(): boolean {
    return this.feed.isReady;
  }

  /** Loads the detector unless it is there. Only the latest caller gets frames; a threshold stays until the next. */
  initialize(options: { scoreThreshold?: number }, onResult: FrameListener): Promise<PoseDetector> {
    this.scoreThreshold = options.scoreThreshold || this.scoreThreshold;
    this.onResult = onResult;
    return this.feed.load();
  }

  releaseResults(onResult: FrameListener) {
    if (this.onResult === onResult) this.onResult = undefined;
  }

  /** For every animation frame while `poseReady`. False if the detector is busy or the video has no new picture. */
  sendPoseFrame(image: PoseImage): boolean {
    return this.feed.send(image);
  }

  /** Selects an exercise at a count of 0, with counting and coaching off and no listeners. It ends a run. */
  initExercise(options: ExerciseOptions): ExerciseEmitter {
    this.discardRun();
    return this.tracker.init(options);
  }

  startCounting() {
    this.tracker.startCounting();
  }

  startCoaching() {
    this.tracker.startCoaching();
  }

  /** Ends the counting, the coaching and the listeners of the exercise that these events belong to. */
  releaseExercise(events?: ExerciseEmitter) {
    this.tracker.release(events);
  }

  /** Prepares a run in place of any earlier one, and fetches its cues. */
  initAssessment(options: AssessmentOptions): AssessmentEmitter {
    this.discardRun();
    // The elements are about to be replaced, and with them the means to silence an earlier run's closing words.
    this.services.sounds.stop();
    this.run = new AssessmentRun(options, this.assessmentEvents.share(), { ...this.services, tracker: this.tracker });
    return this.run.events;
  }

  startAssessment() {
    if (!this.run) throw new Error('pick an assessment by setting slug option');
    this.run.start();
  }

  /** Nothing counts or advances, while "assessment-second" goes on repeating one second. */
  pauseAssessment() {
    this.run?.pause();
  }

  resumeAssessment() {
    this.run?.resume();
  }

  /** Ends the tick, the counting, the coaching and the cues. `startAssessment` goes on from the same second. */
  stopAssessment() {
    this.run?.stop();
  }

  /** Removes the listeners of these events and ends the run that they belong to. */
  releaseAssessment(events?: AssessmentEmitter) {
    events?.unsubscribe();
    if (events === this.run?.events) this.discardRun();
  }

  private discardRun() {
    this.run?.dispose();
    this.run = undefined;
  }

  private process({ worldLandmarks, landmarks = [] }: Detection) {
    if (!worldLandmarks?.length) {
      this.tracker.nobodyInView();
      return;
    }
    const poseData = computePoseData(worldLandmarks, this.scoreThreshold);
    this.tracker.processFrame(poseData);
    this.onResult?.({ result: { worldLandmarks, landmarks }, poseData });
  }
}
