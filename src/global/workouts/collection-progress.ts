import {
  type CollectionWorkoutCompletion,
  markCollectionWorkoutCompleted,
  markCollectionWorkoutIncomplete,
} from '../workout-logs/collection-completions';

/** Which items of a collection are ticked, by their slugs. */
export type CompletionMap = Record<string, boolean | undefined>;

export const toCompletionMap = (completions: CollectionWorkoutCompletion[]): CompletionMap =>
  Object.fromEntries(completions.map(({ workoutSlug, completed }) => [workoutSlug, completed]));

/** The member ticks or unticks a workout of a collection. */
export async function toggleCollectionItemCompleted(
  completedSlugs: CompletionMap,
  collectionSlug?: string | null,
  workoutSlug?: string | null,
): Promise<void> {
  if (!collectionSlug || !workoutSlug) return;
  await (completedSlugs[workoutSlug]
    ? markCollectionWorkoutIncomplete(collectionSlug, workoutSlug)
    : markCollectionWorkoutCompleted(collectionSlug, workoutSlug));
}
