import type { Group } from '../../../../global/organizations/groups';
import { isMemberInGroup } from '../../../../global/organizations/member-lists';
import type { OrgMember } from '../../../../global/organizations/org-members';

export type MembersView = 'ALL_MEMBERS' | 'GROUP_MEMBERS' | 'NOT_IN_GROUP';

/** "NOT_IN_GROUP" means in none of the organisation's groups: the id of a deleted one counts for nothing. */
export function membersInView(view: MembersView, members: OrgMember[], groupId: string, groups: Pick<Group, 'id'>[]) {
  if (view === 'ALL_MEMBERS') return members;
  if (view === 'GROUP_MEMBERS') return members.filter((member) => isMemberInGroup(member, groupId));
  return members.filter((member) => !groups.some(({ id }) => isMemberInGroup(member, id)));
}

/** The list after one id has joined or left it. */
export const withId = (ids: string[] | undefined, id: string, isIn: boolean): string[] => [
  ...(ids ?? []).filter((other) => other !== id),
  ...(isIn ? [id] : []),
];
