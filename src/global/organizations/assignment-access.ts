import { getRemoteConfigValue } from '../cloud/remote-config';

/** Which organisations have assignments: all unless the remote configuration lists some, none if it can't be read. */
export async function readAssignmentOrgIds(): Promise<string[] | 'all'> {
  try {
    const allowed = await getRemoteConfigValue('assignment_access_ids', 'string');
    if (!allowed) return 'all';
    const { orgIds } = JSON.parse(allowed);
    return Array.isArray(orgIds) ? orgIds : [];
  } catch (error) {
    console.debug('assignments stay hidden', error);
    return [];
  }
}

/** The list is undefined until it was read. */
export const hasAssignments = (orgIds: string[] | 'all' | undefined, orgId?: string | null): boolean =>
  orgIds === 'all' || Boolean(orgId && orgIds?.includes(orgId));
