import { type ExerciseFilters, emptyExerciseFilters, type LibraryState } from './library-filters';

/** Search and filters of the exercise library. */
export type ExercisesState = LibraryState<ExerciseFilters>;

export const initialExercisesState = (): ExercisesState => ({
  filterCount: 0,
  filters: emptyExerciseFilters(),
  searchTerm: null,
});
