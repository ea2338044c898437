import {
  markCollectionWorkoutCompleted,
  markCollectionWorkoutIncomplete,
} from '../workout-logs/collection-completions';

/** The member ticks or unticks a workout of a collection. */
export async function toggleCollectionItemCompleted(
  completedSlugs: Record<string, boolean | undefined>,
  collectionSlug?: string | null,
  workoutSlug?: string | null,
): Promise<void> {
  if (!collectionSlug || !workoutSlug) return;
  await (completedSlugs[workoutSlug]
    ? markCollectionWorkoutIncomplete(collectionSlug, workoutSlug)
    : markCollectionWorkoutCompleted(collectionSlug, workoutSlug));
}
