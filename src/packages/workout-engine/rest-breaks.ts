import { ExerciseShuffler } from './lists/exercise-shuffler';
import type { ExerciseRecord } from './records';
import type { Workout } from './workout';

// The rhythm of the rest breaks. The workout counts the exercises played; with a frequency of 5, a break is due behind
// the 5th, the 10th and so on. The two sides of an exercise count once and are never parted.

/** Rounds have their breaks in the list; other workouts take them in the rhythm that the member has chosen. */
export function takesRestBreaks(workout: Workout) {
  const { shouldPlayRestBreaks, breakLength } = workout.workoutSettings;
  return !workout.isCircuitStyle && workout.allowRestBreaks && shouldPlayRestBreaks && breakLength > 0;
}

/** The current exercise completes the number after which a break is due. */
export function isBreakDue(workout: Workout) {
  const played = workout.exerciseCountBetweenBreaks;
  const frequency = workout.workoutSettings.breakFrequency || 5;
  return takesRestBreaks(workout) && played > 0 && (played + 1) % frequency === 0;
}

export function isOtherSide(exercise: ExerciseRecord, next: ExerciseRecord) {
  return ExerciseShuffler.getExerciseComplement(exercise) === next.slug;
}

export function isOtherSideNext(workout: Workout) {
  const index = workout.currentExerciseIndex;
  return isOtherSide(workout.getExercise(index), workout.getExercise(index + 1));
}

/** Does the current item count towards the next rest break? */
export function countsTowardsBreak(workout: Workout) {
  const item = workout.getExercise(workout.currentExerciseIndex);
  return !item.isWorkoutWarmupExercise && !item.isWorkoutCooldown && !item.isBreak() && !isOtherSideNext(workout);
}
