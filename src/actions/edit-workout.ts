import type { CustomWorkoutDoc, CustomWorkoutDraft } from '../global/custom-workouts/custom-workout';
import { type ContentWorkout, type ExerciseWithOptions, normalizeCategory } from '../packages/kv-api';
import { type Action, ActionType } from '../reducers/action-types';

// Changes of the custom workout that is being edited.

export const setEditWorkout = (editWorkout: Partial<CustomWorkoutDraft>): Action => ({
  type: ActionType.SET_EDIT_WORKOUT,
  editWorkout,
});

/** Also sets what the member may change in a workout of that category. */
export const setEditWorkoutCategory = (category: string): Action => ({
  type: ActionType.SET_EDIT_WORKOUT_CATEGORY,
  category,
});

export const editWorkoutAddExercises = (slugs: string[]): Action => ({
  type: ActionType.EDIT_WORKOUT_ADD_EXERCISES,
  slugs,
});

/** Starts from one of the member's workouts as it is stored, to change it. An old one has a number for its category. */
export const editOwnWorkout = ({ id: _id, order: _order, ...draft }: CustomWorkoutDoc): Action =>
  setEditWorkout({ ...draft, category: normalizeCategory(draft.category) });

/** Starts from a workout that exists, to make another one of it. */
export function editHydratedWorkout(workout: ContentWorkout): Action {
  console.debug('edit workout', workout);
  return { type: ActionType.EDIT_HYDRATED_WORKOUT, workout };
}

export const removeEditWorkoutExercise = (index: number): Action => ({
  type: ActionType.REMOVE_EDIT_WORKOUT_EXERCISE,
  index,
});

/** Gives every exercise a length of its own, or takes the lengths and counts away again. */
export const setEditWorkoutAdvancedTiming = (advancedTiming: boolean): Action => ({
  type: ActionType.SET_EDIT_WORKOUT_ADVANCED_TIMING,
  advancedTiming,
});

export const setEditWorkoutAdvancedTimingAtIndex = (
  exerciseWithOptions: Partial<ExerciseWithOptions>,
  index: number,
): Action => ({ type: ActionType.SET_EDIT_WORKOUT_ADVANCED_TIMING_AT_INDEX, exerciseWithOptions, index });

export const resetEditWorkoutState = (): Action => ({ type: ActionType.RESET_EDIT_WORKOUT_STATE });
