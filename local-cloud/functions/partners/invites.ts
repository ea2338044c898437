import type { UserRecord } from 'firebase-admin/auth';
import type { Invite, InviteOutcome } from '../../../src/global/organizations/invite';
import { grantAccess } from '../../access/grant-access';
import { joinOrganization } from '../../access/join-organization';
import { isDocumentId } from '../../read-by-id';
import { callable } from '../cloud-function';

const INVALID: InviteOutcome = { error: true, code: 'INVITE_CODE_INVALID' };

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

/** Accepts an invite for the caller. It is deleted with that: the portal lists every invite as pending. */
export const consumeInvite = callable(async ({ inviteId }, { uid }, cloud): Promise<InviteOutcome> => {
  if (!isDocumentId(inviteId)) return INVALID;
  const account = await cloud.auth.getUser(uid);
  const document = cloud.firestore.collection('invites').doc(inviteId);
  const { invite, refusal } = await cloud.firestore.runTransaction(async (transaction) => {
    const invite = (await transaction.get(document)).data() as Invite | undefined;
    const refusal = invite && refusalOf(invite, account);
    if (invite && !refusal) transaction.delete(document);
    return { invite, refusal };
  });
  if (!invite || refusal) return refusal ?? INVALID;
  await grantAccess(cloud, uid, await joinOrganization(cloud, uid, invite));
  return { error: false };
});
