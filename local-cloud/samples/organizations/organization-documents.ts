/*
 * Expands a short description of an organisation into the documents that are stored for it: the
 * organisation, its groups, and an entry for each member under every holder they belong to. It
 * only computes, so callers can add to the list before they write it.
 */
import type { Group } from '../../../src/global/organizations/groups';
import type { OrgMember } from '../../../src/global/organizations/org-members';
import type { StoredOrganization } from '../../../src/global/organizations/organization';

/**
 * Pairs that fit the Map constructor; there, the later of two entries with the same path wins.
 */
export type Documents = [path: string, fields: object][];

export interface OrganizationState {
  /**
   * Used in the path and as the orgId of the groups; it is not added to the organisation's own
   * fields.
   */
  id: string;
  /** What differs from a company with sixty seats and every report. */
  fields?: StoredOrganization;
  groups?: (Pick<Group, 'id' | 'name'> & Partial<Group>)[];
  /**
   * Their own groups decide which group documents list them.
   */
  members: OrgMember[];
}

/** An organisation with everything that the effects would have made of its members. */
export function organizationDocuments({ id, fields, groups = [], members }: OrganizationState): Documents {
  // Seats in use default to the number of members. With 10 seats and 8 members, 2 are left.
  const { totalAvailableRedemptions = 60, totalActivatedRedemptions = members.length } = fields ?? {};
  // Given fields come last and override any default, even the seats left computed just above.
  const organization: StoredOrganization = {
    name: 'Test Works',
    editors: [],
    adminSeatLimit: 5,
    orgType: 'company',
    showAllMembersReport: true,
    showGroups: true,
    showMemberReport: true,
    showTopTenMembers: true,
    showTopTenWorkouts: true,
    totalAvailableRedemptions,
    totalActivatedRedemptions,
    totalRedemptionsLeft: totalAvailableRedemptions - totalActivatedRedemptions,
    ...fields,
  };
  const createdByUid = organization.owner ?? 'staff';
  // A member of two groups gets three equal entries, one under the organisation and one under each
  // group. Group ids are not checked against the groups given.
  return [
    [`organizations/${id}`, organization],
    ...groups.map((group): Documents[number] => [
      `groups/${group.id}`,
      { orgId: id, createdByUid, ownerUids: [], ...group },
    ]),
    ...members.flatMap((member) =>
      [`organizations/${id}`, ...(member.groups ?? []).map((group) => `groups/${group}`)].map(
        (holder): Documents[number] => [`${holder}/members/${member.uid}`, member],
      ),
    ),
  ];
}
