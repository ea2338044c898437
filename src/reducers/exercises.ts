/*
 * Keeps what the exercise library is searched and filtered for. Filters and search change
 * independently of each other: withFilters merges the chosen groups and sets the count, while a
 * search leaves both alone.
 */
import { type ExerciseFilters, emptyExerciseFilters } from '../global/catalogue/library-filters';
import { type Action, ActionType } from './action-types';
import { type LibraryState, withFilters } from './library-state';

/** Search and filters of the exercise library. */
export type ExercisesState = LibraryState<ExerciseFilters>;

export const initialExercisesState = (): ExercisesState => ({
  filterCount: 0,
  filters: emptyExerciseFilters(),
  searchTerm: null,
});

export function exercisesReducer(state = initialExercisesState(), action: Action): ExercisesState {
  switch (action.type) {
    case ActionType.SET_EXERCISE_FILTERS:
      return withFilters(state, action.filters);
    case ActionType.SEARCH_EXERCISES:
      // The key and its visible text are replaced together so that they cannot drift apart.
      return { ...state, searchTerm: action.searchTerm, searchDisplayValue: action.searchDisplayValue };
    case ActionType.CLEAR_EXERCISE_FILTERS:
      // This clears the search as well as the filters.
      return initialExercisesState();
    default:
      return state;
  }
}
