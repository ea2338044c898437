/*
 * Copies a content workout into the fields of a custom workout draft, leaving out its slug and
 * filling in missing timings.
 */
import type { ContentWorkout } from '../../packages/kv-api';
import type { CustomWorkoutDraft } from '../custom-workouts/custom-workout';

/** The record that saves a workout as one of the member's own. */
export function toCustomWorkoutPayload(workout: ContentWorkout): Partial<CustomWorkoutDraft> {
  // `exercisesWithOptions` and `workout` come from the same list, so their entries match by
  // position. An empty `timingStyle` also becomes "standard".
  return {
    category: workout.category,
    description: workout.description,
    timingStyle: workout.timingStyle || 'standard',
    exercisesWithOptions: workout.exercises.map(({ slug, timing, exerciseLength, repCount }) => ({
      slug,
      timing: timing ?? 'default',
      exerciseLength,
      repCount,
    })),
    name: workout.name,
    workout: workout.exercises.map(({ slug }) => slug),
    deleted: false,
    allowRestBreaks: workout.allowRestBreaks,
    allowShuffle: workout.allowShuffle,
    allowWarmup: workout.allowWarmup,
  };
}
