import { listOrgAccess } from '../../../src/global/organizations/org-access';
import type { Caller } from '../../caller';

/** As in the access rules: staff, and whoever may open the organisation's portal. */
export const managesMembers = ({ isStaff, claims }: Caller, orgId: string): boolean =>
  isStaff || listOrgAccess(claims, claims.orgPermission, claims.orgId).some((access) => access.orgId === orgId);
