/*
 * Holds the member's custom workouts as a lookup by id plus a list of ids that carries the display
 * order. Both are built from the same sorted array in one action, so they always name the same
 * workouts. Each load replaces the earlier set, and a sign-out empties it.
 */
import type { CustomWorkoutDoc } from '../global/custom-workouts/custom-workout';
import { type Action, ActionType } from './action-types';

export interface CustomWorkoutsState {
  customEditWorkoutsById: Record<string, CustomWorkoutDoc>;
  customWorkoutsLoaded: boolean;
  sortedCustomWorkoutIds: string[];
}

export const initialCustomWorkoutsState = (): CustomWorkoutsState => ({
  customEditWorkoutsById: {},
  customWorkoutsLoaded: false,
  sortedCustomWorkoutIds: [],
});

export function customWorkoutsReducer(state = initialCustomWorkoutsState(), action: Action): CustomWorkoutsState {
  switch (action.type) {
    case ActionType.SET_CUSTOM_EDIT_WORKOUTS: {
      // Sorting works in place, so a copy keeps the action's own array untouched.
      const sorted = [...action.customWorkouts].sort(inDisplayOrder);
      return {
        customEditWorkoutsById: Object.fromEntries(sorted.map((workout) => [workout.id, workout])),
        customWorkoutsLoaded: true,
        sortedCustomWorkoutIds: sorted.map(({ id }) => id),
      };
    }
    case ActionType.SIGN_OUT:
      return initialCustomWorkoutsState();
    default:
      return state;
  }
}

/** Workouts that the member put in order come first; the ids of the others grow with time, so the newest leads. */
function inDisplayOrder(a: CustomWorkoutDoc, b: CustomWorkoutDoc): number {
  // The type check lets order 0 count as placed. Orders 2 and 0 with unplaced ids "a" and "c" come
  // out as 0, 2, "c", "a".
  if (typeof a.order === 'number' && typeof b.order === 'number') return a.order - b.order;
  if (typeof a.order === 'number') return -1;
  if (typeof b.order === 'number') return 1;
  return a.id > b.id ? -1 : 1;
}
