import type { WorkoutAssets } from '../assets/workout-assets';
import { getExerciseLength, getExerciseTotalLength } from '../lengths';
import type { TimerType, WorkoutSettings } from '../records';
import { getTimeRemainingAtCurrentStart, isLast, type Next, whatWillFollow } from '../what-follows';
import type { Workout } from '../workout';
import type { WorkoutConfig } from '../workout-config';
import type { WorkoutExercise } from '../workout-exercise';
import { speaksRepetitions, speaksSeconds } from './cue-rules';
import type { TimelineSecond } from './timeline-second';

/** Builds one stretch of an item's seconds: the transition, the exercise, the change of sides or the way out. */
export abstract class SecondsBuilder {
  /** Timer values at which the countdown starts, the next item's seconds are built, and the end is near. */
  readonly countDownTime = 3;
  readonly buildNextSecondsTime = 1;
  readonly lastFewSeconds = 6;

  readonly exercise: WorkoutExercise;
  readonly workoutSettings: WorkoutSettings;
  readonly assets: WorkoutAssets;
  readonly config: WorkoutConfig;
  readonly exerciseLength: number;
  readonly totalTimeRemainingAtExerciseStart: number;
  readonly timeRemainingAtExerciseEnd: number;
  readonly exerciseIndexToPlayHalfwayCueOnCircuit: number;
  /** What follows the item. */
  readonly next: Next;
  readonly isLastExercise: boolean;

  /** `position` is the item that is being played; `index` the one that is built. */
  constructor(
    readonly workout: Workout,
    readonly index: number,
    position: number,
  ) {
    this.exercise = workout.getExercise(index);
    this.workoutSettings = workout.workoutSettings;
    this.assets = workout.assets;
    this.config = workout.config;
    this.exerciseLength = getExerciseLength(workout, index);
    this.totalTimeRemainingAtExerciseStart = getTimeRemainingAtStart(workout, index, position);
    this.timeRemainingAtExerciseEnd =
      this.totalTimeRemainingAtExerciseStart - 1 - getExerciseTotalLength(workout, index);
    this.exerciseIndexToPlayHalfwayCueOnCircuit = Math.ceil(workout.exercises.length / 2) - 1;
    this.next = whatWillFollow(workout, index);
    this.isLastExercise = isLast(this.next);
  }

  abstract build(): TimelineSecond[];

  protected countDown(length: number, timerType: TimerType, fields?: Partial<TimelineSecond>): TimelineSecond[] {
    return Array.from({ length }, (_, passed) => ({
      seconds: length - passed,
      maxSeconds: length,
      timerType,
      isTimerReset: false,
      isLoggable: true,
      ...fields,
    }));
  }

  /** "Squats", "twelve", "reps", "per side". */
  getExerciseNameAudioAndLength() {
    const { exercise } = this;
    const { audio } = this.assets;
    if (speaksRepetitions(this)) {
      const count = exercise.repCount;
      return [
        exercise.audio,
        ...(exercise.switchOption ? audio.getNumRepsPerSideAudio(count) : audio.getNumRepsAudio(count)),
      ];
    }
    if (speaksSeconds(this)) {
      return [
        exercise.audio,
        ...(exercise.switchOption
          ? audio.getNumSecondsPerSideAudio(Math.ceil(this.exerciseLength / 2))
          : audio.getNumSecondsAudio(this.exerciseLength)),
      ];
    }
    return [exercise.audio];
  }

  scheduleExerciseNameAudio(second: TimelineSecond) {
    if (this.workoutSettings.shouldPlayExerciseNameAudio) {
      second.audioUrl = this.getExerciseNameAudioAndLength();
      second.audioTimingType = 'exercise-name';
    }
  }

  scheduleChangeSides(second: TimelineSecond) {
    const { audio } = this.assets;
    if (this.workoutSettings.shouldPlayExerciseNameAudio && this.exercise.canChangeSides()) {
      const beeps = this.workoutSettings.countdownAudioStyle === 'beeps';
      second.audioUrl = beeps ? audio.beepChangeAudio() : audio.changeSidesAudio();
      second.audioTimingType = 'change-sides';
    }
    second.changeSides = true;
    second.videoTimingType = 'change-sides';
  }
}

/** Seconds of workout left when the item starts, as far as can be told from where the member is. */
function getTimeRemainingAtStart(workout: Workout, index: number, position: number) {
  let remaining = getTimeRemainingAtCurrentStart(workout);
  // Rounds end with their last item: there the time left decides nothing, and each item is built as if it were on.
  if (!workout.isCircuitStyle) {
    for (let between = position; between !== index; ) {
      between = workout.nextIndex(between);
      remaining -= getExerciseTotalLength(workout, between);
    }
  }
  return remaining;
}
