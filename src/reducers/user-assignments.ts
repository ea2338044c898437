import type { Assignment } from '../global/organizations/organization';
import { type Action, ActionType } from './action-types';

/** The assignments that the member's classes were given. */
export interface UserAssignmentsState {
  assignments: Assignment[];
  /** The list has come since the application started: empty now means none. */
  isLoaded: boolean;
  /** It couldn't be had when last asked for. What came before still stands. */
  hasFailed?: boolean;
}

export const initialUserAssignmentsState = (): UserAssignmentsState => ({ assignments: [], isLoaded: false });

export function userAssignmentsReducer(state = initialUserAssignmentsState(), action: Action): UserAssignmentsState {
  switch (action.type) {
    case ActionType.GET_USER_ASSIGNMENT_DATA:
      return action.userAssignments
        ? { assignments: action.userAssignments, isLoaded: true }
        : { ...state, hasFailed: true };
    case ActionType.SIGN_OUT:
      return initialUserAssignmentsState();
    default:
      return state;
  }
}
