/*
 * Builds the list of people who can be offered as admins of one organisation: it gathers the
 * editors of the given organisations, puts the uids in order and looks each one up among the
 * members.
 */
import { DEFAULT_NAME_SORT } from '../../../../../global/organizations/member-lists';
import type { OrgMember } from '../../../../../global/organizations/org-members';
import type { Organization } from '../../../../../global/organizations/organization';
import { sortPeople } from '../kv-sort-name-popover/name-sort';

export type Candidate = OrgMember & { isAdmin: boolean };

type Editors = Partial<Pick<Organization, 'editors'>>;

/** Admins elsewhere come first, then those who are admins here already, then everybody else by name. */
export function listCandidates(org: Editors, orgs: Editors[], membersByUid: Record<string, OrgMember>): Candidate[] {
  const admins = new Set(orgs.flatMap(({ editors }) => editors ?? []));
  const isAdminHere = (uid: string) => org.editors?.includes(uid);
  const byName = sortPeople(Object.values(membersByUid), DEFAULT_NAME_SORT).map(({ uid }) => uid);
  // A Set keeps the first place of a uid and drops later repeats. With admins a and b, of whom a
  // is admin here, the order is b, a, then the rest. Uids without a member record fall out below.
  const uids = new Set([...[...admins].filter((uid) => !isAdminHere(uid)), ...admins, ...byName]);
  return [...uids]
    .filter((uid) => membersByUid[uid])
    .map((uid) => ({ ...membersByUid[uid], isAdmin: admins.has(uid) }));
}
