import { type Action, ActionType } from '../reducers/action-types';
import { initialEditWorkoutState } from '../reducers/edit-workout';
import type { RootState } from '../reducers/root-state';

// The session recorder shows the makers what testers did. Tokens and the members' own workouts are not theirs to see.

const PRIVATE_PAYLOADS = [
  ActionType.SIGN_IN,
  ActionType.SET_USER_DOC,
  ActionType.SET_USER_INTEGRATIONS,
  ActionType.SET_CUSTOM_EDIT_WORKOUTS,
  ActionType.SET_EDIT_WORKOUT,
  ActionType.SET_EDIT_WORKOUT_CATEGORY,
  ActionType.SET_EDIT_WORKOUT_ADVANCED_TIMING_AT_INDEX,
  ActionType.EDIT_WORKOUT_ADD_EXERCISES,
  ActionType.EDIT_HYDRATED_WORKOUT,
  // The workout that plays may be one of the member's own.
  ActionType.UPDATE_WORKOUT_PLAYER,
];

export const recordedState = (state: RootState): RootState => ({
  ...state,
  customWorkouts: { ...state.customWorkouts, customEditWorkoutsById: {}, sortedCustomWorkoutIds: [] },
  editWorkout: initialEditWorkoutState(),
  user: { ...state.user, integrations: {} },
  workoutPlayer: { ...state.workoutPlayer, workoutName: null, exercises: [] },
});

export const recordedAction = (action: Action): Action | { type: ActionType } =>
  PRIVATE_PAYLOADS.includes(action.type) ? { type: action.type } : action;
