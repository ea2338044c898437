import type { Invite } from '../../../../../global/organizations/invite';
import { matchesMemberSearch, type NameSortChoice } from '../../../../../global/organizations/member-lists';
import { getOrgRole } from '../../../../../global/organizations/org-access';
import type { EligibilityFileRow, OrgMember } from '../../../../../global/organizations/org-members';
import type { Organization } from '../../../../../global/organizations/organization';
import { sortPeople } from '../kv-sort-name-popover/name-sort';

/** A member, or with `adminMemberOnly` somebody who administers the organisation without belonging to it. */
export type ListedMember = OrgMember & { adminMemberOnly?: boolean };

export interface ListChoice {
  term: string;
  sort: NameSortChoice;
  /** Whoever is in any of them is shown. */
  groupIds: ReadonlySet<string>;
  onlyAdmins: boolean;
}

export function withExternalAdmins(members: OrgMember[], admins: OrgMember[]): ListedMember[] {
  const uids = new Set(members.map(({ uid }) => uid));
  const external = admins.filter(({ uid }) => !uids.has(uid));
  return [...members, ...external.map((admin) => ({ ...admin, adminMemberOnly: true }))];
}

/** The rows that search and filters leave, in order. */
export function shownRows<Row extends ListedMember | Invite>(
  rows: Row[],
  choice: ListChoice,
  isAdmin: (row: Row) => boolean,
): Row[] {
  const { term, groupIds, onlyAdmins, sort } = choice;
  const isInGroups = ({ groups }: Row) => !groupIds.size || groups?.some((id) => groupIds.has(id));
  return sortPeople(
    rows.filter((row) => matchesMemberSearch(row, term) && isInGroups(row) && (!onlyAdmins || isAdmin(row))),
    sort,
  );
}

/**
 * Whom each bulk action applies to, by uid. Neither the owner nor an external admin can be removed, and who gives no
 * roles takes none away either.
 */
export function sortSelection(org: Organization, selected: ListedMember[], givesRoles = true) {
  const uidsOf = (applies: (person: ListedMember) => boolean) => selected.filter(applies).map(({ uid }) => uid);
  const isEditor = ({ uid }: ListedMember) => Boolean(org.editors?.includes(uid));
  if (!givesRoles) {
    return {
      removable: uidsOf(({ uid, adminMemberOnly }) => !adminMemberOnly && !getOrgRole(org, uid)),
      admins: [],
      nonAdmins: [],
    };
  }
  return {
    removable: uidsOf(({ uid, adminMemberOnly }) => !adminMemberOnly && getOrgRole(org, uid) !== 'owner'),
    admins: uidsOf(isEditor),
    nonAdmins: uidsOf((person) => !isEditor(person)),
  };
}

/** What is copied from a row of the eligibility file: its sign-up link, or who has used it. */
export function eligibilityText(row: EligibilityFileRow, members: OrgMember[], rootUrl: string): string {
  const encoded = (text?: string | null) => encodeURIComponent(text ?? '');
  if (!row.redeemedByUid) {
    return `${rootUrl}/signup/${encoded(row.bucketSource)}?id1=${encoded(row.uniqueId)}&id2=${encoded(row.lastName)}`;
  }
  // Of somebody who has left, the file's own entry remains.
  const { lastName, firstName, email } = members.find(({ uid }) => uid === row.redeemedByUid) ?? row;
  return `${lastName ?? ''}, ${firstName ?? ''} <${email ?? ''}>`;
}
