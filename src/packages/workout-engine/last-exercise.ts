import { getExerciseLength, getLeadInLength, totalLengthOf } from './lengths';
import { WORKOUT_TIMING } from './timing';
import type { Workout } from './workout';
import type { WorkoutExercise } from './workout-exercise';

// A workout with a time limit goes through its exercises again and again. Which one is the last follows from the time
// that is left when it ends.

/** Seconds that all cool-downs of the workout take together. */
export function getCooldownSeconds(workout: Workout) {
  return (workout.staticCooldowns ?? []).reduce((seconds, cooldown) => seconds + totalLengthOf(workout, cooldown), 0);
}

/**
 * Is the exercise the last one before the cool-downs, or before the end, when this many seconds follow it? The
 * cool-downs themselves are all played, whatever the clock says.
 */
export function isLastExerciseAt(workout: Workout, exercise: WorkoutExercise, secondsRemaining: number) {
  if (workout.isCircuitStyle) {
    return !!exercise.isLastExercise;
  }
  if (exercise.isWorkoutCooldown) {
    return exercise === workout.staticCooldowns.at(-1);
  }
  return secondsRemaining - getSecondsBehindExercises(workout, exercise) <= 1;
}

/** Is there time for this exercise and the one behind it only? */
export function isSecondToLastExercise(workout: Workout, index: number) {
  const next = workout.nextIndex(index);
  if (workout.isCircuitStyle) {
    return !!workout.getExercise(next).isLastExercise;
  }
  const lengths = [index, next].map((item) => getExerciseLength(workout, item) + getLeadInLength(workout, item));
  const rest = getSecondsBehindExercises(workout, workout.getExercise(index));
  return Math.abs(workout.totalTimeRemaining) <= lengths[0] + lengths[1] + rest;
}

/** Seconds of workout left when the current item started. */
export function getTimeRemainingAtCurrentStart(workout: Workout) {
  const opening = workout.onInitialLeadInBreak ? WORKOUT_TIMING.initialLeadInBreakSeconds : 0;
  return workout.totalTimeRemaining + workout.currentExerciseSecond + opening;
}

/** The cool-downs and the way to them. */
function getSecondsBehindExercises(workout: Workout, exercise: WorkoutExercise) {
  return workout.hasCooldowns && !exercise.isWorkoutCooldown
    ? WORKOUT_TIMING.cooldownInitialLeadIn + getCooldownSeconds(workout)
    : 0;
}
