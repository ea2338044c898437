import { lengthKind } from './length-kind';
import { DEFAULT_WORKOUT_SETTINGS } from './settings';
import { PLAN_LENGTH_TABLE, WORKOUT_TIMING } from './timing';
import type { Workout } from './workout';
import type { WorkoutExercise } from './workout-exercise';

/** Minutes, or rounds where the workout is made of rounds. */
export function getWorkoutLength(workout?: Workout) {
  if (!workout) {
    return 5;
  }
  const { workoutObject, workoutSettings } = workout;
  if (workout.isPlan) {
    // The member may have chosen another of the lengths that plans come in.
    const lengths = [workout.workoutLength, workoutObject.workoutLength];
    return lengths.find((minutes) => minutes && PLAN_LENGTH_TABLE[minutes]) ?? workoutObject.recommendedLength ?? 0;
  }
  const { setting } = lengthKind(workout.timingStyle);
  return workoutSettings[setting] || DEFAULT_WORKOUT_SETTINGS[setting];
}

/** Seconds of the item itself, without the transition before it and the change of sides. */
export const getExerciseLength = (workout: Workout, index: number) =>
  lengthOfExercise(workout, workout.getExercise(index));

function lengthOfExercise(workout: Workout, exercise: WorkoutExercise): number {
  const settings = workout.workoutSettings;
  if (exercise.isBreak()) {
    return lengthOfBreak(workout, exercise);
  }
  if (exercise.isRep()) {
    return 10;
  }
  if (exercise.isTimed()) {
    return exercise.exerciseLength!;
  }
  if (workout.isPlan || workout.isSevenMinute) {
    return workout.defaultExerciseLength;
  }
  if (workout.isYogaSequence) {
    return settings.poseLength || 20;
  }
  const isWarmupOrCooldown = exercise.isWorkoutWarmupExercise || exercise.isWorkoutCooldown;
  const length = isWarmupOrCooldown ? 0 : settings.exerciseLength;
  return (length || WORKOUT_TIMING.warmupLength) + (exercise.canChangeSides() ? workout.defaultLeadInBreakLength : 0);
}

/** Seconds of the transition in front of the item. */
export const getLeadInLength = (workout: Workout, index: number) => lengthOfLeadIn(workout, workout.getExercise(index));

function lengthOfLeadIn(workout: Workout, exercise: WorkoutExercise): number {
  const chosen = workout.workoutSettings.leadInBreakSeconds || 0;
  if (workout.isPlan || workout.timingStyle === 'circuit' || workout.timingStyle === 'yoga') {
    return exercise.isBreak() ? 0 : chosen;
  }
  if (workout.timingStyle === 'seven') {
    return workout.defaultLeadInBreakLength;
  }
  return exercise.isWorkoutWarmupExercise || exercise.isWorkoutCooldown
    ? WORKOUT_TIMING.defaultLeadInBreakSeconds
    : chosen;
}

/** The workout starts with this item: a longer transition that doesn't count as workout time leads into it. */
export function opensWorkout(workout: Workout, index: number) {
  return index === 0 && workout.onInitialLeadInBreak;
}

/** Seconds before the item begins, as they are played now. */
export function getOpeningLength(workout: Workout, index: number) {
  return opensWorkout(workout, index) ? WORKOUT_TIMING.initialLeadInBreakSeconds : getLeadInLength(workout, index);
}

/** Transition, exercise and change of sides. */
export const getExerciseTotalLength = (workout: Workout, index: number) =>
  totalLengthOf(workout, workout.getExercise(index));

/** The same for an item that need not be in the playlist yet. */
export function totalLengthOf(workout: Workout, exercise: WorkoutExercise) {
  const sideChange = exercise.canChangeSides() ? WORKOUT_TIMING.defaultLeadInBreakSeconds : 0;
  return lengthOfLeadIn(workout, exercise) + lengthOfExercise(workout, exercise) + sideChange;
}

/** Seconds of a rest at this place: of the break that stands there, or of one taken after the exercise there. */
export const getBreakLength = (workout: Workout, index: number) => lengthOfBreak(workout, workout.getExercise(index));

function lengthOfBreak(workout: Workout, exercise: WorkoutExercise) {
  if (workout.isPlan) {
    return workout.defaultExerciseLength;
  }
  return exercise.isTimed() ? exercise.exerciseLength! : workout.workoutSettings.breakLength || 30;
}

/** The timer value at which the next exercise is shown and announced. */
export function getNextExercisePreviewSecond(workout: Workout, index: number) {
  return Math.round(getExerciseLength(workout, index) / 3);
}

/** How many seconds belong to the first side. */
export function getChangeSidesSecond(workout: Workout, index: number) {
  return Math.round(getExerciseLength(workout, index) / 2);
}
