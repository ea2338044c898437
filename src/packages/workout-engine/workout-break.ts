/*
 * Turns an exercise record into a rest of the length in the settings.
 */
import type { ExerciseRecord } from './records';
import type { Workout } from './workout';
import { WorkoutExercise } from './workout-exercise';

/** The rest between exercises. */
export class WorkoutBreak extends WorkoutExercise {
  constructor(
    public breakObject: ExerciseRecord,
    workout: Workout,
  ) {
    super(breakObject, workout);
    // Replaces the length that super has set; a breakLength of 0 gives 30 too.
    this.seconds = workout.workoutSettings.breakLength || 30;
  }
}
