import type { Invite, InviteOutcome } from '../../../src/global/organizations/invite';
import { grantAccess } from '../../access/grant-access';
import { joinOrganization } from '../../access/join-organization';
import { isDocumentId } from '../../read-by-id';
import { callable } from '../cloud-function';

const INVALID: InviteOutcome = { error: true, code: 'INVITE_CODE_INVALID' };

/** Accepts an invite for the caller. It is deleted with that: the portal lists every invite as pending. */
export const consumeInvite = callable(async ({ inviteId }, { uid }, cloud): Promise<InviteOutcome> => {
  if (!isDocumentId(inviteId)) return INVALID;
  const document = cloud.firestore.collection('invites').doc(inviteId);
  const invite = await cloud.firestore.runTransaction(async (transaction) => {
    const found = (await transaction.get(document)).data() as Invite | undefined;
    if (found) transaction.delete(document);
    return found;
  });
  if (!invite) return INVALID;
  await grantAccess(cloud, uid, await joinOrganization(cloud, uid, invite));
  return { error: false };
});
