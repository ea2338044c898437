import type { Auth, UserRecord } from 'firebase-admin/auth';
import { FieldValue } from 'firebase-admin/firestore';
import type { Invite, InviteOutcome } from '../../../src/global/organizations/invite';
import type { StoredOrganization } from '../../../src/global/organizations/organization';
import { grantAccess, hasAccess } from '../../access/grant-access';
import { hasSeatsForEditors, joinOrganization } from '../../access/join-organization';
import type { Redeemable } from '../../access/redeem';
import { isDocumentId } from '../../read-by-id';
import { callable } from '../cloud-function';

const INVALID: InviteOutcome = { error: true, code: 'INVITE_CODE_INVALID' };
const NO_SEAT: InviteOutcome = { error: true, code: 'INVITE_WITHOUT_ADMIN_SEAT' };

/**
 * A plain invite goes to whichever account its holder likes. A role goes only to the invited address: everybody who
 * manages members can find the link, and anybody can sign up under an address that they haven't confirmed.
 */
function refusalOf(invite: Invite, { email, emailVerified }: UserRecord): InviteOutcome | undefined {
  if (!invite.role) return undefined;
  if (email?.toLowerCase() !== invite.email.trim().toLowerCase())
    return { error: true, code: 'INVITE_FOR_OTHER_EMAIL' };
  return emailVerified ? undefined : { error: true, code: 'INVITE_NEEDS_CONFIRMED_EMAIL' };
}

/** A role lasts no longer than the inviter's own: who is dismissed could come back by an invite that still waits. */
async function isStillVouchedFor({ invitedByUid }: Invite, { owner, editors }: StoredOrganization, auth: Auth) {
  if (!invitedByUid || invitedByUid === owner || editors?.includes(invitedByUid)) return true;
  const { users } = await auth.getUsers([{ uid: invitedByUid }]);
  return users[0]?.customClaims?.kavoraAdmin === true;
}

type AcceptedInvite = Pick<Invite, 'orgId'> & { uid: string };

/**
 * Accepts an invite for the caller. It is deleted with that, since the portal lists every invite as pending, but stays on
 * record in acceptedInvites/{id}: the member may ask again when the answer was lost, or the backend stopped in between.
 */
export const consumeInvite = callable(async ({ inviteId }, { uid }, cloud): Promise<InviteOutcome> => {
  if (!isDocumentId(inviteId)) return INVALID;
  const { auth, firestore } = cloud;
  const account = await auth.getUser(uid);
  const document = firestore.collection('invites').doc(inviteId);
  const accepted = firestore.collection('acceptedInvites').doc(inviteId);
  const { invite, refusal } = await firestore.runTransaction(async (transaction) => {
    const invite = (await transaction.get(document)).data() as (Invite & Redeemable) | undefined;
    if (!invite || (invite.redeemedByUid ?? uid) !== uid) return {};
    const refusal = refusalOf(invite, account);
    if (refusal) return { refusal };
    if (invite.role === 'editor') {
      const organization = await transaction.get(firestore.collection('organizations').doc(invite.orgId));
      const org: StoredOrganization = organization.data() ?? {};
      if (!(await isStillVouchedFor(invite, org, auth))) return { refusal: INVALID };
      if (!org.editors?.includes(uid) && !hasSeatsForEditors(org, 1)) return { refusal: NO_SEAT };
      // Here, where no two can take the last seat.
      transaction.update(organization.ref, { editors: FieldValue.arrayUnion(uid) });
    }
    transaction.update(document, { redeemedByUid: uid });
    return { invite };
  });
  if (refusal) return refusal;
  if (!invite) {
    const former = (await accepted.get()).data() as AcceptedInvite | undefined;
    return former?.uid === uid && (await hasAccess(firestore, uid, former.orgId)) ? { error: false } : INVALID;
  }
  await grantAccess(cloud, uid, () => joinOrganization(cloud, uid, invite));
  const record: AcceptedInvite = { uid, orgId: invite.orgId };
  await firestore.batch().delete(document).set(accepted, record).commit();
  return { error: false };
});
