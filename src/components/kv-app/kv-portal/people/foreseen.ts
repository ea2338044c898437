import { type Change, mergeChanges, withChanges } from '../../../../global/cloud/changes';
import type { OrgMember } from '../../../../global/organizations/org-members';
import { deepEqual } from '../../../../global/utils/records';

/** What an administrator has changed of members here, by their uid: null for who was removed. */
export type Changed = Readonly<Record<string, Change[] | null>>;

interface Expected {
  changes: Change[] | null;
  /** The member's row as it was then. */
  row: OrgMember;
  since: number;
}

/** The backend brings the lists up to date only later, and until then this stands in for what was changed. */
export type Foreseen = Readonly<Record<string, Expected>>;

/** Nobody waits longer for a row: the change was refused late, or undone by a colleague before it was seen. */
const PATIENCE_MS = 60_000;

export const asForeseen = (members: OrgMember[], foreseen: Foreseen): OrgMember[] => {
  const due = stillForeseen(members, foreseen);
  return members
    .filter(({ uid }) => due[uid]?.changes !== null)
    .map((member) => withChanges(member, due[member.uid]?.changes ?? []));
};

/** With what was just changed, unless the members show it already: their rows are often quicker than the write's answer. */
export function foresee(members: OrgMember[] = [], foreseen: Foreseen, changed: Changed): Foreseen {
  const expected = members.flatMap((row): [string, Expected][] => {
    const { uid } = row;
    if (!(uid in changed)) return [];
    const changes = changed[uid] && mergeChanges(foreseen[uid]?.changes ?? [], changed[uid]);
    return [[uid, { changes, row, since: Date.now() }]];
  });
  return stillForeseen(members, { ...foreseen, ...Object.fromEntries(expected) });
}

/**
 * What these newer members don't show yet. The rest is forgotten, or it would hide what others change later. A row that has
 * moved on in the same place has heard of the change, whatever it shows now: the backend may cut a name, say.
 */
export const stillForeseen = (members: OrgMember[], foreseen: Foreseen): Foreseen =>
  Object.fromEntries(
    Object.entries(foreseen).filter(([uid, { changes, row, since }]) => {
      const member = members.find((other) => other.uid === uid);
      if (!member || Date.now() - since > PATIENCE_MS) return false;
      const hasMovedOn = changes?.some(
        ({ path: [field] }) => !deepEqual(Reflect.get(member, field), Reflect.get(row, field)),
      );
      return !hasMovedOn && !(changes && deepEqual(withChanges(member, changes), member));
    }),
  );
