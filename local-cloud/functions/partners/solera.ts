import type { SoleraAuthResult, SoleraUser } from '../../../src/global/partners/solera';
import { grantAccess } from '../../access/grant-access';
import { deleteAccount, ensureAccount, hasLogin, type Redeemable, redeemAccess } from '../../access/redeem';
import { readById } from '../../read-by-id';
import { callable, openCallable, Refusal } from '../cloud-function';

/** What Solera would answer for a key: soleraKeys/{lookupKey}. */
interface SoleraKey extends Redeemable {
  user: Required<SoleraUser>;
}

const SOLERA_ACCESS = { source: 'solera', display_source: 'Solera' };

const preparedUidOf = ({ user }: SoleraKey) => `solera:${user.enrollmentId}:${user.programId}`;

/** Says whose key it is. While it is free, an account with the access is prepared, and a token leads into it. */
export const soleraAuth = openCallable(async ({ lookupKey }, _caller, cloud): Promise<SoleraAuthResult> => {
  const key = await readById<SoleraKey>(cloud.firestore, 'soleraKeys', lookupKey);
  if (!key) return { error: 'Solera does not know this key.' };
  const uid = preparedUidOf(key);
  if (key.redeemedByUid || (await hasLogin(cloud.auth, uid))) return { user: key.user };
  await ensureAccount(cloud.auth, uid);
  await grantAccess(cloud, uid, SOLERA_ACCESS);
  return { user: key.user, customToken: await cloud.auth.createCustomToken(uid) };
});

/** Moves the access to the caller's own account. The prepared one goes, or the key would let two in. */
export const applySoleraAccessToUser = callable(async ({ soleraUid, lookupKey }, { uid }, cloud) => {
  const { auth, firestore } = cloud;
  const key = await readById<SoleraKey>(firestore, 'soleraKeys', lookupKey);
  const preparedUid = key && preparedUidOf(key);
  if (!preparedUid || preparedUid !== soleraUid)
    throw new Refusal('permission-denied', 'This key is not that member’s.');
  const isAnothers = uid !== preparedUid;
  const isTaken = isAnothers && (await hasLogin(auth, preparedUid));
  const giveAccess = async () => {
    await grantAccess(cloud, uid, SOLERA_ACCESS);
    if (!isAnothers) return;
    await deleteAccount(auth, preparedUid);
    await firestore.doc(`users/${preparedUid}`).delete();
  };
  if (isTaken || !(await redeemAccess(firestore, 'soleraKeys', lookupKey, uid, giveAccess))) {
    throw new Refusal('failed-precondition', 'This key is in use.');
  }
});
