import type { Auth } from 'firebase-admin/auth';
import { FieldValue, type Firestore } from 'firebase-admin/firestore';
import { isDocumentId } from '../read-by-id';
import { hasAccess } from './grant-access';

/** A record that gives one account its access. */
export interface Redeemable {
  redeemedByUid?: string;
  /** The account has yet to get the access: that is under way, or the backend was stopped before. */
  isUnfinished?: boolean;
  deleted?: boolean;
  orgId?: string;
}

/** Marks the record as the member's and answers it as it was; nothing when there is none, or somebody was first. */
export async function claim<Fields extends Redeemable>(
  firestore: Firestore,
  collection: string,
  id: unknown,
  uid: string,
  mark: Redeemable = {},
): Promise<Fields | undefined> {
  if (!isDocumentId(id)) return undefined;
  const document = firestore.collection(collection).doc(id);
  return firestore.runTransaction(async (transaction) => {
    const record = (await transaction.get(document)).data() as Fields | undefined;
    if (!record || record.deleted || (record.redeemedByUid ?? uid) !== uid) return undefined;
    if (!record.redeemedByUid) transaction.update(document, { redeemedByUid: uid, ...mark });
    return record;
  });
}

/** For a code that is good for one exchange, whoever sends it again. */
export async function redeemOnce(firestore: Firestore, collection: string, id: unknown, uid: string): Promise<boolean> {
  const record = await claim(firestore, collection, id, uid);
  return Boolean(record && !record.redeemedByUid);
}

/**
 * Gives the member what the record holds, and says whether they have it. So they may ask again when the answer was lost,
 * and get what is missing when the backend was stopped in between; but nobody gets back what was taken away since.
 */
export async function redeemAccess<Fields extends Redeemable>(
  firestore: Firestore,
  collection: string,
  id: unknown,
  uid: string,
  give: (record: Fields) => Promise<unknown>,
): Promise<boolean> {
  const record = await claim<Fields>(firestore, collection, id, uid, { isUnfinished: true });
  if (!record) return false;
  if (record.redeemedByUid && !record.isUnfinished) return hasAccess(firestore, uid, record.orgId);
  await give(record);
  await firestore.doc(`${collection}/${id}`).update({ isUnfinished: FieldValue.delete() });
  return true;
}

/** Who has used the record up, as far as that keeps the caller from it. */
export const takenBy = ({ redeemedByUid, isUnfinished }: Redeemable, callerUid?: string): string | undefined =>
  isUnfinished && redeemedByUid === callerUid ? undefined : redeemedByUid;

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
