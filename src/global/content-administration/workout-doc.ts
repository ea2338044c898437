import {
  type ContentExercise,
  type ExerciseWithOptions,
  getCategoryAllowances,
  type StoredWorkout,
  slugsToExerciseOptions,
} from '../../packages/kv-api';
import { type ActivityDefaults, categoryActivityDefaults } from './category-defaults';
import type { ContentDocBase } from './content-doc';

/** workouts/{id}. Each list of entries has its slugs beside it; an older workout has the slugs alone. */
export type WorkoutDoc = ContentDocBase & Partial<ActivityDefaults> & Omit<StoredWorkout, keyof ContentDocBase>;

export const EXERCISE_LISTS = {
  exercisesWithOptions: { label: 'exercises', slugField: 'exercises' },
  warmupExercisesWithOptions: { label: 'warmups', slugField: 'warmupExercises' },
  cooldownExercisesWithOptions: { label: 'cooldowns', slugField: 'cooldownExercises' },
} as const;

export type ExerciseListField = keyof typeof EXERCISE_LISTS;

export const MAIN_LIST = 'exercisesWithOptions' satisfies ExerciseListField;

/** The deployed exercises; nothing while they could not be loaded. */
type Library = readonly ContentExercise[] | undefined;

export const entriesOf = (workout: WorkoutDoc, list: ExerciseListField): ExerciseWithOptions[] =>
  workout[list] ?? slugsToExerciseOptions(workout[EXERCISE_LISTS[list].slugField]);

/** All that changes with one list. */
export const listFields = (list: ExerciseListField, entries: ExerciseWithOptions[], library: Library): WorkoutDoc => ({
  [list]: entries,
  [EXERCISE_LISTS[list].slugField]: entries.map(({ slug }) => slug),
  ...(list === MAIN_LIST && fieldsFromExercises(entries, library)),
});

/** A newly chosen category with what it brings along. */
export const categoryFields = (category: string): WorkoutDoc => ({
  category,
  ...getCategoryAllowances(category),
  ...categoryActivityDefaults(category),
});

/** Without the library nothing is known, which must not pass for "no equipment" or "safe for every joint". */
function fieldsFromExercises(entries: ExerciseWithOptions[], library: Library): WorkoutDoc {
  if (!library?.length) return {};
  const bySlug = new Map(library.map((exercise) => [exercise.slug, exercise]));
  const gather = (field: 'equipmentType' | 'avoidanceAreas' | 'careArea' | 'bodyPart') => [
    ...new Set(entries.flatMap(({ slug }) => bySlug.get(slug)?.[field] || [])),
  ];
  return {
    equipmentTypes: gather('equipmentType'),
    avoidanceAreas: gather('avoidanceAreas'),
    careAreas: gather('careArea'),
    bodyParts: gather('bodyPart'),
  };
}
