import { type Action, ActionType } from '../actions/action-types';
import { initialEditWorkoutState } from '../reducers/edit-workout';
import type { RootState } from '../reducers/root-state';

// The session recorder shows the makers what testers did. Tokens and the members' own workouts are not theirs to see.

const PRIVATE_PAYLOADS = [
  ActionType.SIGN_IN,
  ActionType.SET_USER_DOC,
  ActionType.SET_USER_INTEGRATIONS,
  ActionType.SET_CUSTOM_EDIT_WORKOUTS,
  ActionType.SET_EDIT_WORKOUT,
  ActionType.EDIT_HYDRATED_WORKOUT,
];

export const recordedState = (state: RootState): RootState => ({
  ...state,
  customWorkouts: { ...state.customWorkouts, customEditWorkoutsById: {}, sortedCustomWorkoutIds: [] },
  editWorkout: initialEditWorkoutState(),
  user: { ...state.user, integrations: {} },
});

export const recordedAction = (action: Action): Action | { type: ActionType } =>
  PRIVATE_PAYLOADS.includes(action.type) ? { type: action.type } : action;
