import type { Assignment } from '../global/organizations/organization';

/** The assignments that the member's classes were given. */
export interface UserAssignmentsState {
  assignments: Assignment[];
}

export const initialUserAssignmentsState = (): UserAssignmentsState => ({ assignments: [] });
