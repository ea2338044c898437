/*
 * Filters and search change independently: either action keeps the other's fields, and clearing
 * resets both.
 */
import { emptyWorkoutFilters, type WorkoutFilters } from '../global/catalogue/library-filters';
import { type Action, ActionType } from './action-types';
import { type LibraryState, withFilters } from './library-state';

/** Search and filters of the workout library. */
export type WorkoutsState = LibraryState<WorkoutFilters>;

export const initialWorkoutsState = (): WorkoutsState => ({
  filterCount: 0,
  filters: emptyWorkoutFilters(),
  searchTerm: null,
});

export function workoutsReducer(state = initialWorkoutsState(), action: Action): WorkoutsState {
  switch (action.type) {
    case ActionType.SET_WORKOUT_FILTERS:
      return withFilters(state, action.filters);
    case ActionType.SEARCH_WORKOUTS:
      return { ...state, searchTerm: action.searchTerm, searchDisplayValue: action.searchDisplayValue };
    case ActionType.CLEAR_WORKOUT_FILTERS:
      // The initial state has no searchDisplayValue, so the shown text goes along with the term.
      return initialWorkoutsState();
    default:
      // The same object goes back, so a comparison by reference sees no change.
      return state;
  }
}
