import type { Assignment, Organization } from '../global/organizations/organization';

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
