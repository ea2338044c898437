import { resolveExerciseOptions, type SlugIndex, slugsToExerciseOptions } from './hydration';
import {
  activityKeyForCategory,
  DEFAULT_WARMUP_SLUGS,
  getCategoryAllowances,
  KIDS_WARMUP_SLUGS,
  metForCategory,
  normalizeCategory,
} from './option-tables';
import type { ContentWorkout, CustomWorkoutRecord, HydratedExercise } from './records';
import { makeRequest } from './request';

/** A workout counts as one for kids when it has more kids' exercises than this. */
const FEW_KIDS_EXERCISES = 2;

/** A whole day of training. Whoever sends a link to a longer one wants to see the page freeze that draws it. */
const MOST_EXERCISES = 1000;

/** Completes a record: old ones list plain slugs and know no allowances. */
export function withCustomWorkoutDefaults(record: CustomWorkoutRecord): CustomWorkoutRecord {
  const exercisesWithOptions = record.exercisesWithOptions ?? slugsToExerciseOptions(record.workout);
  return { ...getCategoryAllowances(record.category), ...record, exercisesWithOptions };
}

/** The workout of a member's record, with the exercises and a warm-up, as the player and the screens take it. */
export async function hydrateCustomWorkout(
  index: SlugIndex,
  record: CustomWorkoutRecord,
  slug?: string,
): Promise<ContentWorkout> {
  const options = record.exercisesWithOptions ?? slugsToExerciseOptions(record.workout);
  const exercises = resolveExerciseOptions(options.slice(0, MOST_EXERCISES), index);
  const isForKids = exercises.filter((exercise) => exercise.slug.includes('-kids')).length > FEW_KIDS_EXERCISES;
  const warmup = slugsToExerciseOptions(isForKids ? KIDS_WARMUP_SLUGS : DEFAULT_WARMUP_SLUGS);
  const category = normalizeCategory(record.category);
  return withBodyAreaUnions({
    ...record,
    category,
    slug,
    exercises,
    warmupExercises: resolveExerciseOptions(warmup, index),
    activityKey: activityKeyForCategory(record.category),
    activityWeight: metForCategory(category),
  } as ContentWorkout);
}

export function withBodyAreaUnions(workout: ContentWorkout): ContentWorkout {
  const union = (areas: (exercise: HydratedExercise) => string[] | undefined) => [
    ...new Set(workout.exercises.flatMap((exercise) => areas(exercise) ?? [])),
  ];
  return {
    ...workout,
    avoidanceAreas: union((exercise) => exercise.avoidanceAreas),
    careAreas: union((exercise) => exercise.careArea),
    bodyParts: union((exercise) => exercise.bodyPart),
  };
}

/** A custom workout by its id; nothing when there is none. */
export async function fetchCustomWorkout(
  id: string,
  index: SlugIndex,
  cloudFunctions: string,
): Promise<ContentWorkout | undefined> {
  const url = `${cloudFunctions}/getCustomWorkout?id=${encodeURIComponent(id)}`;
  const record = await makeRequest<CustomWorkoutRecord | null>({ method: 'GET', url }).catch((failure) => {
    if (failure.status === 404) return null;
    throw failure;
  });
  return record ? hydrateCustomWorkout(index, withCustomWorkoutDefaults(record), id) : undefined;
}

/** A workout that was shared through the older service. */
export async function fetchOldSharedWorkout(
  index: SlugIndex,
  id: string,
  oldContentApi: string,
): Promise<ContentWorkout> {
  const shared = await makeRequest<{ name: string; exercises: string[]; description?: string }>({
    method: 'GET',
    url: `${oldContentApi}/workouts?s=${encodeURIComponent(id)}&d=true`,
    headers: { 'content-type': 'application/json' },
  });
  const category = 'strength';
  return hydrateCustomWorkout(index, {
    name: shared.name,
    workout: shared.exercises,
    exercisesWithOptions: slugsToExerciseOptions(shared.exercises),
    category,
    description: shared.description,
    deleted: false,
    ...getCategoryAllowances(category),
  });
}
