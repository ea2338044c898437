/*
 * Holds one organisation with its assignments for the admin pages. Loading an organisation sets it
 * and its error together, the assignments follow in an action of their own, and single ones can be
 * replaced later.
 */
import type { Assignment, Organization } from '../global/organizations/organization';
import { type Action, ActionType } from './action-types';

/** The organisation that is being administered. */
export interface PortalState {
  org: Organization;
  orgError: unknown;
  assignments: Assignment[];
}

export const initialPortalState = (): PortalState => ({
  org: {
    id: null,
    name: null,
    owner: null,
    totalActivatedRedemptions: 0,
    totalRedemptionsLeft: 0,
    totalAvailableRedemptions: 0,
    editors: [],
    adminSeatLimit: 0,
    orgType: null,
  },
  orgError: null,
  assignments: [],
});

export function portalReducer(state = initialPortalState(), action: Action): PortalState {
  switch (action.type) {
    case ActionType.SET_ORG:
      // Reloading the same organisation keeps its assignments; another id empties them, so one
      // organisation's list never shows under the next.
      return {
        org: action.org as Organization,
        orgError: action.error,
        assignments: action.org.id === state.org.id ? state.assignments : [],
      };
    case ActionType.SET_ORG_ASSIGNMENTS:
      return { ...state, assignments: action.assignments };
    case ActionType.UPDATE_ASSIGNMENT: {
      // The match is by assignmentId and keeps the position in the list. An assignment that is not
      // in the list is not added.
      const updated = action.updatedAssignment;
      return {
        ...state,
        assignments: state.assignments.map((assignment) =>
          assignment.assignmentId === updated.assignmentId ? updated : assignment,
        ),
      };
    }
    case ActionType.SIGN_OUT:
      return initialPortalState();
    default:
      return state;
  }
}
