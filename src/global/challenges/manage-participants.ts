import { deleteField, doc, FieldPath, type Firestore, type WriteBatch, writeBatch } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { readFromCloud } from '../cloud/read';
import { heard, settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import { updateChallenge } from './challenge-documents';
import { membershipOf, pinOf } from './challenge-members';
import type { ChallengePerson } from './challenge-participants';
import { challengePartsWhere } from './challenge-sources';

// What administrators do with the members of a challenge, many at a time.

const WRITES_A_BATCH = 250;

type Write = (batch: WriteBatch) => unknown;

function commit(db: Firestore, writes: Write[]): Promise<void> {
  const batch = writeBatch(db);
  for (const write of writes) write(batch);
  return heard(batch.commit());
}

const inBatches = (writes: Write[]): Write[][] =>
  Array.from({ length: Math.ceil(writes.length / WRITES_A_BATCH) }, (_, index) =>
    writes.slice(index * WRITES_A_BATCH, (index + 1) * WRITES_A_BATCH),
  );

const writeAll = (db: Firestore, writes: Write[]) => Promise.all(inBatches(writes).map((some) => commit(db, some)));

/** A member may be gone or have moved to another organisation. That refuses their batch, and must not hold up the rest. */
function writePins(db: Firestore, uids: string[], challengeId: string, pin: unknown) {
  const writes = uids.map<Write>(
    (uid) => (batch) => batch.update(doc(db, 'users', uid), new FieldPath('challenges', challengeId), pin),
  );
  const oneByOne = (some: Write[]) => Promise.allSettled(some.map((write) => commit(db, [write])));
  return Promise.all(inBatches(writes).map((some) => commit(db, some).catch(() => oneByOne(some))));
}

const memberPath = (challengeId: string, uid: string) => `challenges/${challengeId}/challengeMembers/${uid}`;

const markDeleted = (db: Firestore, paths: string[]) =>
  writeAll(
    db,
    paths.map((path) => (batch) => batch.update(doc(db, path), { deleted: true })),
  );

/** Adds the people and pins the challenge for them. Those who take part already move to the team, or out of theirs. */
export async function addChallengeMembers(
  people: ChallengePerson[],
  challengeId: string,
  orgId: string | null | undefined,
  teamId?: string | null,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  const db = firestoreDb;
  if (!db || !people.length) return undefined;
  const memberships = people.map<Write>(
    (person) => (batch) =>
      batch.set(doc(db, memberPath(challengeId, person.uid)), membershipOf(person, teamId, orgId), { merge: true }),
  );
  const uids = people.map(({ uid }) => uid);
  return settleWrite(
    Promise.all([writeAll(db, memberships), writePins(db, uids, challengeId, pinOf(challengeId))]),
    options,
  );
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

/** Marks the challenge, its teams and its members, and unpins it. Rejects, having written nothing, when they can't be read. */
export async function deleteChallenge(challengeId: string): Promise<WriteOutcome> {
  const [members, teams] = await Promise.all([
    readParts(challengeId, 'challengeMembers'),
    readParts(challengeId, 'challengeGroups'),
  ]);
  const outcome = await updateChallenge({ id: challengeId, state: 'deleted' });
  if (!firestoreDb || outcome === 'failed') return outcome;
  const paths = [...members, ...teams].map(({ path }) => path);
  const uids = members.map(({ id }) => id);
  return settleWrite(
    Promise.all([markDeleted(firestoreDb, paths), writePins(firestoreDb, uids, challengeId, deleteField())]),
  );
}
