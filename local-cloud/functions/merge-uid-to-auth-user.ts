import type { Firestore } from 'firebase-admin/firestore';
import { identifyCaller } from '../caller';
import { type CallableFunction, Refusal } from './function-types';

/**
 * Brings the data of the member's earlier account into the signed-in one. A uid is no secret, so the earlier account's
 * own ID token must come with it: `mergeIdToken`.
 */
export const mergeUidToAuthUser: CallableFunction = async ({ mergeUid, mergeIdToken }, { uid }, cloud) => {
  const earlier = typeof mergeIdToken === 'string' ? await identifyCaller(cloud.auth, mergeIdToken) : null;
  if (!earlier || earlier.uid !== mergeUid) {
    throw new Refusal('permission-denied', 'Merging an account needs a sign-in to that account too.');
  }
  if (earlier.uid === uid) return { merged: 0 };
  return { merged: await copyMissingDocuments(cloud.firestore, earlier.uid, uid) };
};

/** What the signed-in account already has wins. Its totals follow from the logs by themselves. */
async function copyMissingDocuments(firestore: Firestore, from: string, to: string): Promise<number> {
  const writer = firestore.bulkWriter();
  let copied = 0;
  for (const collection of await firestore.doc(`users/${from}`).listCollections()) {
    if (collection.id === 'stats') continue;
    const target = firestore.collection(`users/${to}/${collection.id}`);
    const existing = new Set((await target.listDocuments()).map((document) => document.id));
    for (const document of (await collection.get()).docs) {
      if (existing.has(document.id)) continue;
      writer.create(target.doc(document.id), document.data());
      copied++;
    }
  }
  await writer.close();
  return copied;
}
