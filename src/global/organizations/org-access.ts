import type { AuthClaims } from '../auth/auth-user';
import { deepEqual } from '../utils/records';

/** What an account may open of an organisation. */
export type OrgAccessType = 'orgAdmin' | 'orgOwner' | 'curriculumOnly';

export interface OrgAccess {
  orgId: string;
  type: OrgAccessType;
}

type OrgClaims = Partial<Pick<AuthClaims, OrgAccessType>>;

/** The permission texts of the member's own organisation. */
const PERMISSION_TYPES: Partial<Record<string, OrgAccessType>> = {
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
  const permitted = orgPermission && PERMISSION_TYPES[orgPermission];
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

/** Whether two values of the database are equal, field by field. */
export const recordsEqual = (a: unknown, b: unknown): boolean => deepEqual(a, b);
