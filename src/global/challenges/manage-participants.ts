import { deleteField, doc, FieldPath, type Firestore } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { readFromCloud } from '../cloud/read';
import { settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import { writeForAll } from '../cloud/write-for-all';
import { memberName } from '../organizations/member-lists';
import { translate } from '../translations/translate';
import { showAlert } from '../ui/alert';
import { membershipOf, pinOf } from './challenge-members';
import type { ChallengePerson } from './challenge-participants';
import { challengePartsWhere } from './challenge-sources';

// What administrators do with the members of a challenge, many at a time.

/** A member may be gone or have moved to another organisation: a pin that is refused is left out. */
const writePins = (db: Firestore, uids: string[], challengeId: string, pin: unknown) =>
  writeForAll(db, uids, (batch, uid) =>
    batch.update(doc(db, 'users', uid), new FieldPath('challenges', challengeId), pin),
  );

const memberPath = (challengeId: string, uid: string) => `challenges/${challengeId}/challengeMembers/${uid}`;

async function markDeleted(db: Firestore, paths: string[]) {
  const refused = await writeForAll(db, paths, (batch, path) => batch.update(doc(db, path), { deleted: true }));
  if (refused.length) throw new Error(`not marked as deleted: ${refused.join(', ')}`);
}

/**
 * Adds the people and pins the challenge for them. Those who take part already move to the team, or out of theirs. When
 * some are refused, the administrator is told their names; it has failed when nobody could be added.
 */
export async function addChallengeMembers(
  people: ChallengePerson[],
  challengeId: string,
  orgId: string | null | undefined,
  teamId?: string | null,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  const db = firestoreDb;
  if (!db || !people.length) return undefined;
  const uids = people.map(({ uid }) => uid);
  const adding = writeForAll(
    db,
    people,
    (batch, person) =>
      batch.set(doc(db, memberPath(challengeId, person.uid)), membershipOf(person, teamId, orgId), { merge: true }),
    { isChecked: true },
  );
  const pinning = writePins(db, uids, challengeId, pinOf(challengeId));
  const added = Promise.all([adding, pinning]).then(([refused]) => {
    if (refused.length === people.length) throw new Error('nobody could be added');
    if (refused.length) tellRefused(refused);
  });
  return settleWrite(added, options);
}

function tellRefused(people: ChallengePerson[]) {
  const names = people.map((person) => memberName(person) || person.uid).join(', ');
  void showAlert(translate('ADD_ALL_MEMBERS_FAILED'), names);
}

export async function removeChallengeMembers(
  uids: string[],
  challengeId: string,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  const db = firestoreDb;
  if (!db || !uids.length) return undefined;
  const paths = uids.map((uid) => memberPath(challengeId, uid));
  return settleWrite(Promise.all([markDeleted(db, paths), writePins(db, uids, challengeId, deleteField())]), options);
}

async function readParts(challengeId: string, part: 'challengeMembers' | 'challengeGroups') {
  const all = challengePartsWhere(challengeId, part);
  return all ? readFromCloud(all, ({ id, ref }) => ({ id, path: ref.path })) : [];
}

/** Unpins the challenge for everybody; their results stay. Rejects when the members can't be read. */
export async function removeChallengeFromUsers(challengeId: string): Promise<WriteOutcome> {
  const uids = (await readParts(challengeId, 'challengeMembers')).map(({ id }) => id);
  return firestoreDb && settleWrite(writePins(firestoreDb, uids, challengeId, deleteField()));
}

/** Reads the members and teams, and resolves to the step that marks them as deleted and unpins the challenge. */
export async function prepareDissolving(challengeId: string): Promise<() => Promise<WriteOutcome>> {
  const [members, teams] = await Promise.all([
    readParts(challengeId, 'challengeMembers'),
    readParts(challengeId, 'challengeGroups'),
  ]);
  const paths = [...members, ...teams].map(({ path }) => path);
  const uids = members.map(({ id }) => id);
  return async () =>
    firestoreDb &&
    settleWrite(
      Promise.all([markDeleted(firestoreDb, paths), writePins(firestoreDb, uids, challengeId, deleteField())]),
    );
}
