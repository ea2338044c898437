import { getOrgRole, listOrgAccess } from '../../../src/global/organizations/org-access';
import type { StoredOrganization } from '../../../src/global/organizations/organization';
import type { Caller } from '../../caller';

/** As in the access rules: the token alone would go on letting in an administrator who was dismissed within the hour. */
export function managesMembers({ uid, isStaff, claims }: Caller, orgId: string, org?: StoredOrganization): boolean {
  const accesses = listOrgAccess(claims, claims.orgPermission, claims.orgId);
  const type = accesses.find((access) => access.orgId === orgId)?.type;
  return isStaff || type === 'curriculumOnly' || Boolean(type && getOrgRole(org, uid));
}
