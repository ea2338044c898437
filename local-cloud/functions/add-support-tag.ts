/*
 * Records a tag on the caller's own support contact. The uid in the query has to match the one of
 * the sign-in token, and only then are the method and the tag looked at.
 */
import { FieldValue } from 'firebase-admin/firestore';
import { identifyCaller } from '../caller';
import { json } from '../server/http';
import { type CloudFunction, Refusal } from './cloud-function';

/** supportContacts/{uid} stands in for the support team's tool. Members tag only themselves. */
export const intercomAddTagToContact: CloudFunction = async ({ method, query, headers }, { auth, firestore }) => {
  const caller = await identifyCaller(auth, headers.authorization?.replace(/^Bearer /i, ''));
  if (!caller || caller.uid !== query.get('uid')) throw new Refusal('permission-denied', 'This is not your contact.');
  const tag = query.get('tag');
  if (method !== 'POST' || !tag) throw new Refusal('invalid-argument', 'Post a tag.');
  // Merging creates the contact with its first tag, and the union keeps a repeated tag from being
  // stored twice.
  await firestore.doc(`supportContacts/${caller.uid}`).set({ tags: FieldValue.arrayUnion(tag) }, { merge: true });
  return json({ success: true });
};
