/*
 * Copies what lists show of a member into one row for the organisation and one for each of its
 * groups. A change to the listed details starts the update, which works out the paths where rows
 * belong, then writes those and deletes the others.
 */
import { isDeepStrictEqual } from 'node:util';
import type { DocumentData } from 'firebase-admin/firestore';
import type { DocumentChange, Effect } from './effect';
import { groupsOf, organizationOf, personOf } from './member-row';

/**
 * Undefined outside an organisation, so edits by people without one compare equal and start
 * nothing.
 */
const listed = (member?: DocumentData) =>
  organizationOf(member) && [organizationOf(member), groupsOf(member), personOf(member)];

const changedMember = ({ ref, before, after }: DocumentChange): string[] =>
  isDeepStrictEqual(listed(before), listed(after)) ? [] : [ref.id];

/** Keeps a member's rows in the organisation and in its groups in step with the member's document. */
export const keepMemberRows: Effect = {
  watches: { users: changedMember },

  async update({ auth, firestore }, uid) {
    const [{ users }, member, rows, eligibility] = await Promise.all([
      auth.getUsers([{ uid }]),
      firestore.doc(`users/${uid}`).get(),
      firestore.collectionGroup('members').where('uid', '==', uid).get(),
      firestore.collection('eligibilityFiles').where('redeemedByUid', '==', uid).get(),
    ]);
    const orgId = organizationOf(member.data());
    const claimed = await Promise.all(groupsOf(member.data()).map((id) => firestore.doc(`groups/${id}`).get()));
    // An invite may name any group; only those of the member's organisation count.
    const groups = claimed.filter((group) => group.get('orgId') === orgId).map(({ id }) => id);
    const uniqueId = eligibility.docs.find((line) => line.get('orgId') === orgId)?.get('uniqueId');
    // Each row is replaced whole below, so a `uniqueId` that no longer applies disappears with the
    // old one.
    const row = { uid, ...personOf(member.data(), users[0]), groups, ...(uniqueId && { uniqueId }) };
    const holders = orgId ? [`organizations/${orgId}`, ...groups.map((id) => `groups/${id}`)] : [];
    const paths = holders.map((holder) => `${holder}/members/${uid}`);

    const batch = firestore.batch();
    // Without an organisation `paths` is empty and every row goes. One batch, so that a move never
    // shows the member in both places or in neither.
    for (const { ref } of rows.docs) if (!paths.includes(ref.path)) batch.delete(ref);
    for (const path of paths) batch.set(firestore.doc(path), row);
    await batch.commit();
  },
};
