import { type DocumentSnapshot, FieldValue, type Query } from 'firebase-admin/firestore';
import type { Effect } from './effect';

/** A code's term is used up then: each new account would begin another. */
const hasBegunTerm = (record: DocumentSnapshot, uid: string): boolean =>
  record.get('months') > 0 && !record.get('unfinished')?.includes(uid);

/**
 * What a deleted account had redeemed is free again: whoever it belonged to may sign up once more. Its payments end, since
 * nobody could cancel them any more.
 */
export const freeRedeemedAccess: Effect = {
  watches: { users: ({ ref, after }) => (after ? [] : [ref.id]) },

  async update({ firestore }, uid) {
    const free = async (taken: Query, change: Record<string, FieldValue>) => {
      const { docs } = await taken.get();
      await Promise.all(docs.filter((record) => !hasBegunTerm(record, uid)).map(({ ref }) => ref.update(change)));
    };
    for (const collection of ['eligibilityFiles', 'insurerMemberships', 'soleraKeys']) {
      const redeemed = firestore.collection(collection).where('redeemedByUid', '==', uid);
      await free(redeemed, { redeemedByUid: FieldValue.delete(), isUnfinished: FieldValue.delete() });
    }
    const seats = firestore.collection('accessCodes').where('redeemedBy', 'array-contains', uid);
    await free(seats, { redeemedBy: FieldValue.arrayRemove(uid), unfinished: FieldValue.arrayRemove(uid) });
    await firestore.doc(`paymentCustomers/${uid}`).delete();
    await firestore.doc(`heldAccess/${uid}`).delete();
  },
};
