import { type Change, withChanges } from '../../../../global/cloud/changes';
import type { OrgMember } from '../../../../global/organizations/org-members';
import { deepEqual } from '../../../../global/utils/records';

/**
 * What an administrator has changed of members here, by their uid: null for who was removed. The backend brings the
 * lists up to date only later, and until then this stands in.
 */
export type Foreseen = Readonly<Record<string, Change[] | null>>;

export const asForeseen = (members: OrgMember[], foreseen: Foreseen): OrgMember[] =>
  members.filter(({ uid }) => foreseen[uid] !== null).map((member) => withChanges(member, foreseen[member.uid] ?? []));

/** With what was just changed, unless the members show it already: their rows are often quicker than the write's answer. */
export const foresee = (members: OrgMember[] | undefined, foreseen: Foreseen, changed: Foreseen): Foreseen =>
  stillForeseen(members ?? [], { ...foreseen, ...changed });

/** What these newer members don't show yet. The rest is forgotten, or it would hide what others change later. */
export const stillForeseen = (members: OrgMember[], foreseen: Foreseen): Foreseen =>
  Object.fromEntries(
    Object.entries(foreseen).filter(([uid, changes]) => {
      const member = members.find((other) => other.uid === uid);
      return member && !(changes && deepEqual(withChanges(member, changes), member));
    }),
  );
