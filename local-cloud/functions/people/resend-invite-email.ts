/*
 * Sends a stored invite's email again, after reading the invite to learn whose organisation the
 * caller must manage.
 */
import type { Invite } from '../../../src/global/organizations/invite';
import type { StoredOrganization } from '../../../src/global/organizations/organization';
import { sendInviteEmail } from '../../effects/send-invite-emails';
import { readById } from '../../read-by-id';
import { callable, Refusal } from '../cloud-function';
import { managesMembers } from './manages-members';

export const resendInviteEmail = callable(async ({ inviteId }, caller, { firestore }) => {
  const invite = await readById<Invite>(firestore, 'invites', inviteId);
  const org = await readById<StoredOrganization>(firestore, 'organizations', invite?.orgId);
  // A caller without the right gets the same answer as for a missing invite, so the refusal
  // doesn't tell which ids exist.
  if (!invite || !managesMembers(caller, invite.orgId, org)) {
    throw new Refusal('not-found', 'There is no such invite.');
  }
  await sendInviteEmail(firestore, String(inviteId));
});
