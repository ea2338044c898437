import type { AuthClaims } from '../auth/auth-user';
import type { Organization, ReportFlag } from './organization';

/** What an account may open of an organisation. */
type OrgAccessType = 'orgAdmin' | 'orgOwner' | 'curriculumOnly';

export interface OrgAccess {
  orgId: string;
  type: OrgAccessType;
}

type OrgClaims = Partial<Pick<AuthClaims, OrgAccessType>>;

/** The permission texts of the member's own organisation. */
const ORG_PERMISSION_TO_ACCESS: Partial<Record<string, OrgAccessType>> = {
  owner: 'orgOwner',
  editor: 'orgAdmin',
  curriculum: 'curriculumOnly',
};

/** Every organisation that the account may open. A later claim and, last, the member's permission win. */
export function listOrgAccess(claims: OrgClaims, orgPermission?: string | null, orgId?: string | null): OrgAccess[] {
  const types = new Map<string, OrgAccessType>();
  for (const type of ['orgAdmin', 'orgOwner', 'curriculumOnly'] as const) {
    for (const id of claims[type] ?? []) types.set(id, type);
  }
  const permitted = orgPermission && ORG_PERMISSION_TO_ACCESS[orgPermission];
  if (orgId && permitted) types.set(orgId, permitted);
  return Array.from(types, ([id, type]) => ({ orgId: id, type }));
}

export const getOrgAccessType = (
  claims: OrgClaims,
  orgPermission?: string | null,
  orgId?: string | null,
): OrgAccessType | 'none' =>
  listOrgAccess(claims, orgPermission, orgId).find((access) => access.orgId === orgId)?.type ?? 'none';

/** Whether the account reaches its organisations for their curriculum alone. */
export function isCurriculumOnly(claims: OrgClaims, orgPermission?: string | null, orgId?: string | null): boolean {
  const accesses = listOrgAccess(claims, orgPermission, orgId);
  return accesses.length > 0 && accesses.every(({ type }) => type === 'curriculumOnly');
}

type AccountClaims = Omit<AuthClaims, 'firebase'>;

/** Every organisation that the signed-in account may open. */
export const accessesOf = (auth: AccountClaims): OrgAccess[] => listOrgAccess(auth, auth.orgPermission, auth.orgId);

/**
 * Where the portal begins: in the first of the preferred organisations that the account may open, else in any that it
 * may. Who may open none is sent to the first preferred one, which says so.
 */
export function portalHomePath(auth: AccountClaims, ...preferred: (string | null | undefined)[]): string | undefined {
  const accesses = accessesOf(auth);
  const typeOf = (id?: string | null) => accesses.find(({ orgId }) => orgId === id)?.type;
  const orgId = preferred.find((id) => id && (auth.kavoraAdmin || typeOf(id))) ?? accesses[0]?.orgId ?? preferred[0];
  if (!orgId) return undefined;
  return `/organization/${orgId}/${typeOf(orgId) === 'curriculumOnly' ? 'curriculum' : 'dashboard'}`;
}

export function getOrgRole(
  org: Partial<Pick<Organization, 'owner' | 'editors'>> | undefined,
  uid?: string | null,
): 'owner' | 'editor' | undefined {
  if (!uid) return undefined;
  if (org?.owner === uid) return 'owner';
  return org?.editors?.includes(uid) ? 'editor' : undefined;
}

/** A report's flag, or "hideAllMemberData" for whatever shows members and has no flag of its own. */
export type MemberDataRight = ReportFlag | 'hideAllMemberData';

/** Whether the organisation lets its administrators see this about single members. */
export function isOrgReportVisible(org: Partial<Organization> | null | undefined, flag?: MemberDataRight): boolean {
  if (!org || org.hideAllMemberData || !flag) return false;
  return flag === 'hideAllMemberData' || Boolean(org[flag]);
}
