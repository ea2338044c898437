import type { Auth } from 'firebase-admin/auth';
import type { DocumentReference, Firestore } from 'firebase-admin/firestore';
import { isDocumentId } from '../read-by-id';

/** A record that gives one account its access. */
export interface Redeemable {
  redeemedByUid?: string;
  deleted?: boolean;
}

/** Marks the record as the member's and answers it; nothing when there is none, or somebody was first. */
export async function redeemOnce<Fields extends Redeemable>(
  firestore: Firestore,
  collection: string,
  id: unknown,
  uid: string,
): Promise<Fields | undefined> {
  if (!isDocumentId(id)) return undefined;
  const document: DocumentReference = firestore.collection(collection).doc(id);
  return firestore.runTransaction(async (transaction) => {
    const record = (await transaction.get(document)).data() as Fields | undefined;
    if (!record || record.deleted || record.redeemedByUid) return undefined;
    transaction.update(document, { redeemedByUid: uid });
    return record;
  });
}

const tidy = (text: unknown) => (typeof text === 'string' ? text.trim().replace(/\s+/g, ' ').toLowerCase() : '');

/** Whether a visitor typed what is on record, case and blanks aside. Nothing matches nothing. */
export const isSameText = (typed: unknown, stored: unknown): boolean => !!tidy(typed) && tidy(typed) === tidy(stored);

const unlessMissing = (error: { code?: string }) => {
  if (error.code !== 'auth/user-not-found') throw error;
};

/** Once a prepared account has a login it is somebody's, and no token may lead into it. */
export async function hasLogin(auth: Auth, uid: string): Promise<boolean> {
  const user = await auth.getUser(uid).catch(unlessMissing);
  return Boolean(user?.providerData.length);
}

/** Makes the account unless it is there. */
export async function ensureAccount(auth: Auth, uid: string): Promise<void> {
  await auth.createUser({ uid }).catch((error: { code?: string }) => {
    if (error.code !== 'auth/uid-already-exists') throw error;
  });
}

export const deleteAccount = (auth: Auth, uid: string): Promise<void> => auth.deleteUser(uid).catch(unlessMissing);
