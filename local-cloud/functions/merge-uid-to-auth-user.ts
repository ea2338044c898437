import type { Firestore } from 'firebase-admin/firestore';
import { identifyCaller } from '../caller';
import { writeDocuments } from '../documents';
import { callable, Refusal } from './cloud-function';

/** What members say about themselves. Access and the organisation stay with the account that they were granted to. */
const MERGED_FIELDS = ['profile', 'workoutSettings', 'plan', 'integrations', 'challenges', 'meta'];

/**
 * Brings the data of the member's earlier account into the signed-in one, where what is there already wins. A uid is no
 * secret, so the earlier account's own ID token must come with it: `mergeIdToken`.
 */
export const mergeUidToAuthUser = callable(async ({ mergeUid, mergeIdToken }, { uid }, cloud) => {
  const earlier = typeof mergeIdToken === 'string' ? await identifyCaller(cloud.auth, mergeIdToken) : null;
  if (!earlier || earlier.uid !== mergeUid) {
    throw new Refusal('permission-denied', 'Merging an account needs a sign-in to that account too.');
  }
  if (earlier.uid === uid) return;
  await mergeMemberDocument(cloud.firestore, earlier.uid, uid);
  await copyMissingDocuments(cloud.firestore, earlier.uid, uid);
});

async function mergeMemberDocument(firestore: Firestore, from: string, to: string): Promise<void> {
  const member = firestore.doc(`users/${to}`);
  const [earlier, current] = await firestore.getAll(firestore.doc(`users/${from}`), member);
  const fields = MERGED_FIELDS.map((name) => [name, fillGaps(current.get(name), earlier.get(name))] as const);
  await member.set(Object.fromEntries(fields.filter(([, value]) => value !== undefined)), { merge: true });
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function fillGaps(current: unknown, earlier: unknown): unknown {
  if (!isRecord(current) || !isRecord(earlier)) return current ?? earlier;
  const names = Object.keys({ ...earlier, ...current });
  return Object.fromEntries(names.map((name) => [name, fillGaps(current[name], earlier[name])]));
}

/**
 * The monthly figures are left out: they follow from the logs by themselves. Custom workouts move, so that their links
 * show what the member edits from now on.
 */
async function copyMissingDocuments(firestore: Firestore, from: string, to: string): Promise<void> {
  for (const collection of await firestore.doc(`users/${from}`).listCollections()) {
    if (collection.id === 'stats') continue;
    const target = firestore.collection(`users/${to}/${collection.id}`);
    const existing = new Set((await target.listDocuments()).map((document) => document.id));
    const missing = (await collection.get()).docs.filter(({ id }) => !existing.has(id));
    await writeDocuments(firestore, new Map(missing.map((entry) => [target.doc(entry.id).path, entry.data()])));
    if (collection.id === 'customWorkouts') await Promise.all(missing.map(({ ref }) => ref.delete()));
  }
}
