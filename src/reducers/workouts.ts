import { emptyWorkoutFilters, type LibraryState, type WorkoutFilters } from './library-filters';

/** Search and filters of the workout library. */
export type WorkoutsState = LibraryState<WorkoutFilters>;

export const initialWorkoutsState = (): WorkoutsState => ({
  filterCount: 0,
  filters: emptyWorkoutFilters(),
  searchTerm: null,
});
