import type { Clock } from '../clock';
import type { AssessmentEmitter, ExerciseEmitter } from '../events';
import type { ExerciseTracker } from '../exercise/exercise-tracker';
import type { AssessmentResult, AssessmentSecond } from '../records';
import type { SoundPlayer } from './cue-audio';
import type { CueVoice } from './cues';
import { type AssessmentOptions, buildExerciseSeconds, endsExercise, startsExercise } from './seconds';

interface Services {
  tracker: ExerciseTracker;
  clock: Clock;
  sounds: SoundPlayer;
  voice: CueVoice;
}

const SECOND = 1000;
/** The detector holds up the page's timers, so the clock says when a second is over, not the number of beats. */
const BEAT = 100;
/** Longer than any detection takes. A page that stood still for more was asleep, and so is the run. */
const LONGEST_GAP = 5000;

/** Takes one assessment from its first lead-in to its results, second by second. */
export class AssessmentRun {
  private readonly exerciseSeconds: AssessmentSecond[];
  private readonly results: AssessmentResult[] = [];
  private phase: 'stopped' | 'playing' | 'paused' | 'ended' = 'stopped';
  /** The index of the second that the next tick plays, and so the number of seconds played. */
  private currentSecond = 0;
  /** Movements count at this point of the run, unless it is paused. */
  private isInExercise = false;
  private exerciseEvents?: ExerciseEmitter;
  private stopBeat?: () => void;
  private lastBeat = 0;
  /** Milliseconds that have passed and belong to no tick yet. */
  private unplayed = 0;

  constructor(
    private readonly options: AssessmentOptions,
    readonly events: AssessmentEmitter,
    private readonly services: Services,
  ) {
    this.exerciseSeconds = buildExerciseSeconds(options, services.voice);
    services.sounds.preload(this.exerciseSeconds.flatMap(({ audio }) => audio ?? []));
  }

  /** Goes on from where it was stopped. There is only ever one tick, and an ended run stays ended. */
  start() {
    this.resume();
    if (this.phase !== 'stopped') return;
    this.play();
    if (this.exerciseEvents) this.startCoaching();
    this.unplayed = 0;
    this.lastBeat = this.services.clock.now();
    this.stopBeat = this.services.clock.every(BEAT, () => this.beat());
    this.events.emit('assessment-start', { assessmentSlug: this.options.slug });
  }

  pause() {
    if (this.phase !== 'playing') return;
    this.phase = 'paused';
    this.services.tracker.stopCounting();
  }

  resume() {
    if (this.phase === 'paused') this.play();
  }

  /** Does nothing after the end, so that the closing words are spoken out. */
  stop() {
    if (this.phase !== 'playing' && this.phase !== 'paused') return;
    this.halt('stopped');
    this.services.sounds.stop();
  }

  dispose() {
    this.stop();
    this.services.tracker.release(this.exerciseEvents);
  }

  private play() {
    this.phase = 'playing';
    if (this.isInExercise) this.services.tracker.startCounting();
  }

  private halt(phase: 'stopped' | 'ended') {
    this.phase = phase;
    this.stopBeat?.();
    this.services.tracker.stopCounting();
    this.services.tracker.stopCoaching();
  }

  private beat() {
    const now = this.services.clock.now();
    this.unplayed += Math.min(Math.max(now - this.lastBeat, 0), LONGEST_GAP);
    this.lastBeat = now;
    while (this.unplayed >= SECOND && (this.phase === 'playing' || this.phase === 'paused')) {
      this.unplayed -= SECOND;
      this.tick();
    }
  }

  private tick() {
    const current = this.exerciseSeconds[this.currentSecond];
    if (this.phase === 'playing') this.playSecond(current);
    this.events.emit('assessment-second', current);
  }

  private playSecond(current: AssessmentSecond) {
    // First of all, so that a listener that fails or pauses can't make the second happen twice.
    const index = this.currentSecond++;
    if (current.audio) this.services.sounds.playAudioSequence(current.audio);

    if (index === 0 || endsExercise(this.exerciseSeconds[index - 1])) this.selectExercise(current.slug);
    if (startsExercise(current)) {
      this.isInExercise = true;
      if (this.phase === 'playing') this.services.tracker.startCountingChecked();
    }
    if (endsExercise(current)) this.endExercise(current, index);
  }

  private selectExercise(slug: string) {
    this.exerciseEvents = this.services.tracker.init({ slug, exerciseData: this.options.exerciseData });
    this.startCoaching();
    this.events.emit('exercise-initialized', { listener: this.exerciseEvents, slug });
  }

  private startCoaching() {
    if (this.options.enableCoaching ?? true) this.services.tracker.startCoaching();
  }

  private endExercise({ slug: exerciseSlug, maxSeconds }: AssessmentSecond, secondsBefore: number) {
    const { tracker } = this.services;
    const assessmentSlug = this.options.slug;
    const isLast = this.currentSecond === this.exerciseSeconds.length;

    this.isInExercise = false;
    tracker.stopCounting();
    this.results.push({ totalTime: maxSeconds, exerciseSlug, reps: tracker.count });
    if (isLast) this.halt('ended');

    this.events.emit('exercise-end', { assessmentSlug, exerciseSlug });
    if (isLast) this.events.emit('assessment-end', { assessmentSlug, results: this.results, totalTime: secondsBefore });
  }
}
