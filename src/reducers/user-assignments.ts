import type { Assignment } from '../global/organizations/organization';
import { type Action, ActionType } from './action-types';

/** The assignments that the member's classes were given. */
export interface UserAssignmentsState {
  assignments: Assignment[];
}

export const initialUserAssignmentsState = (): UserAssignmentsState => ({ assignments: [] });

export function userAssignmentsReducer(state = initialUserAssignmentsState(), action: Action): UserAssignmentsState {
  switch (action.type) {
    case ActionType.GET_USER_ASSIGNMENT_DATA:
      return { ...state, assignments: action.userAssignments };
    default:
      return state;
  }
}
