/*
 * Holds the one exercise being done and passes each pose through it: first whether the body is in
 * view, then the meters, then the counters, last the coaching timers. `init` replaces the whole
 * state and returns a handle on the shared emitter, and that same handle is the key with which
 * `release` ends the exercise. Counting and coaching start off and are switched separately.
 * Counting follows the frames, while coaching events come from a clock tick that `startCoaching`
 * sets up and `reset` ends.
 */
import type { PoseData } from '../body/pose-data';
import { BUILT_IN_ASSESSMENT_EXERCISES } from '../built-in';
import type { Clock } from '../clock';
import { PoseEventEmitter } from '../emitter';
import { EXERCISE_EVENT_NAMES, type ExerciseEmitter } from '../events';
import type { AssessmentExerciseObject, Criteria } from '../records';
import { Coach } from './coach';
import { isInView, positionCriteriaMet, readCriteria } from './criteria';
import { emitExerciseMeters } from './meters';
import { RepCounter } from './rep-counter';

export interface ExerciseOptions {
  slug: string;
  /** The built-in exercises when absent. */
  exerciseData?: AssessmentExerciseObject[];
  /** Milliseconds between two "coaching" events of one side; 1000 when absent. */
  coachingFrequency?: number;
}

interface ExerciseState extends Criteria {
  counter: RepCounter;
  coach: Coach;
  coachingFrequency: number;
  isReady: boolean;
  countingEnabled: boolean;
  /** The handle of whoever selected the exercise. */
  owner: ExerciseEmitter;
}

/** Follows the one selected exercise through the frames. */
export class ExerciseTracker {
  private readonly events: ExerciseEmitter = new PoseEventEmitter();
  private slug = '';
  private state?: ExerciseState;
  private stopCoachingTick?: () => void;

  constructor(private readonly clock: Clock) {}

  get count(): number {
    return this.state?.counter.count ?? 0;
  }

  init({
    slug,
    exerciseData = BUILT_IN_ASSESSMENT_EXERCISES,
    coachingFrequency = 1000,
  }: ExerciseOptions): ExerciseEmitter {
    // Comes before the checks, so a choice that fails leaves no exercise, listener or tick from
    // the one before.
    this.reset();
    if (!slug) throw new Error('set exercise slug on ExerciseOptions');
    // Kept before the lookup: after an unknown slug there is a slug but no state, which is how the
    // start methods tell their two errors apart.
    this.slug = slug;

    const exercise = exerciseData.find((candidate) => candidate.slug === slug);
    if (!exercise) {
      const slugs = exerciseData.map((candidate) => candidate.slug).join(',');
      throw new Error(`selected slug '${slug}' is not in the exerciseData. These are the existing slugs: ${slugs}`);
    }
    const criteria = readCriteria(exercise);
    this.state = {
      ...criteria,
      counter: new RepCounter(criteria.repCriteria, this.events),
      coach: new Coach(criteria.coachingCriteria, this.events),
      coachingFrequency,
      isReady: false,
      countingEnabled: false,
      owner: this.events.share(),
    };
    return this.state.owner;
  }

  release(handle?: ExerciseEmitter) {
    // The handle of an earlier `init` no longer equals the owner, so a late release does nothing,
    // nor does a call without a handle.
    if (handle && handle === this.state?.owner) this.reset();
  }

  startCounting() {
    if (this.state) this.state.countingEnabled = true;
  }

  startCountingChecked() {
    if (!this.slug) throw new Error('initialize an exercise');
    if (!this.state) throw new Error('pick an exercise slug that matches your data');
    this.startCounting();
  }

  stopCounting() {
    if (this.state) this.state.countingEnabled = false;
  }

  startCoaching() {
    if (!this.slug) throw new Error('pick an exercise');
    if (!this.state) throw new Error('initialize an exercise first');
    const { coach, coachingFrequency } = this.state;
    coach.clearTimers();
    // A second call must leave one tick, or each message would come double.
    this.stopCoaching();
    this.stopCoachingTick = this.clock.every(coachingFrequency, () => coach.emitCoaching());
  }

  stopCoaching() {
    this.stopCoachingTick?.();
    this.stopCoachingTick = undefined;
  }

  processFrame(pose: PoseData) {
    const { state, slug, events } = this;
    if (!state) return;

    const ready = isInView(state.repCriteria, pose);
    // Readiness starts as false, so a body that is out of view from the first frame causes no
    // event.
    if (ready !== state.isReady) {
      state.isReady = ready;
      events.emit('exercise-ready', { slug, ready });
    }
    emitExerciseMeters(events, slug, state.repCriteria, pose);
    if (state.countingEnabled && positionCriteriaMet(state.positionCriteria, pose)) {
      // The order matters: target zones are compared with the count and the position that
      // `countReps` has just stored.
      state.counter.countReps(pose);
      state.counter.countTargetZones(pose);
    }
    state.coach.trackCoachingTimers(pose, this.clock.now());
  }

  /** An empty room is not coached for how the member stood when they left it. */
  nobodyInView() {
    this.state?.coach.clearTimers();
  }

  private reset() {
    this.stopCoaching();
    this.events.clear(EXERCISE_EVENT_NAMES);
    this.slug = '';
    this.state = undefined;
  }
}
