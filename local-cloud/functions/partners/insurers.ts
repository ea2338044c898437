/*
 * Lets a person claim an insurer's membership in two steps. The open function finds it by id and
 * last name and, while it is neither redeemed nor has a login, hands out a token to create one.
 * The other redeems it for the signed-in member and grants access. Both derive the same uid from
 * the membership's id, which ties the login to it between the two calls.
 */
import { grantAccess } from '../../access/grant-access';
import { hasLogin, isSameText, type Redeemable, redeemAccess, takenBy } from '../../access/redeem';
import { isDocumentId } from '../../read-by-id';
import { callable, openCallable, Refusal } from '../cloud-function';

/** What an insurer says of a member: insurerMemberships/{id}. */
interface InsurerMembership extends Redeemable {
  /** In capitals. */
  uniqueId: string;
  lastName: string;
  source: string;
  insurerName: string;
}

const preparedUidOf = (membershipId: string) => `insurer:${membershipId}`;

export const verifyZorvanSignup = openCallable(async ({ uniqueId, lastName }, caller, { auth, firestore }) => {
  // The query compares exactly and stored ids are in capitals, so " ab12 " is looked up as "AB12".
  const code = String(uniqueId).trim().toUpperCase();
  const { docs } = await firestore.collection('insurerMemberships').where('uniqueId', '==', code).get();
  const match = docs.find((membership) => isSameText(lastName, membership.get('lastName')));
  if (!match) return {};
  const subscriptionUid = match.id;
  const redeemedByUid = takenBy(match.data(), caller?.uid);
  if (redeemedByUid) return { subscriptionUid, redeemedByUid };

  const preparedUid = preparedUidOf(subscriptionUid);
  if (!(await hasLogin(auth, preparedUid))) {
    return { subscriptionUid, tokenToCreateLogin: await auth.createCustomToken(preparedUid) };
  }
  // Its member has made the login, and has yet to apply the membership.
  return caller?.uid === preparedUid ? { subscriptionUid } : { subscriptionUid, redeemedByUid: preparedUid };
});

/** A membership for which a login was made is that login's, even before it is applied. */
export const applyZorvanAccessToUser = callable(async ({ zorvanUid }, { uid }, cloud) => {
  // One refusal serves a malformed id, somebody else's login and a failed redemption, so the
  // answer doesn't tell them apart.
  const refusal = new Refusal('failed-precondition', 'This membership is unknown or in use.');
  if (!isDocumentId(zorvanUid)) throw refusal;
  const preparedUid = preparedUidOf(zorvanUid);
  // While no login was made for the membership, an existing account may apply it too.
  if (uid !== preparedUid && (await hasLogin(cloud.auth, preparedUid))) throw refusal;
  const hasJoined = await redeemAccess<InsurerMembership>(
    cloud.firestore,
    'insurerMemberships',
    zorvanUid,
    uid,
    ({ source, insurerName }) => grantAccess(cloud, uid, { source, display_source: insurerName }),
  );
  if (!hasJoined) throw refusal;
});
