import type { Firestore } from 'firebase-admin/firestore';
import { pageUrl } from '../addresses';
import type { Effect } from './effect';

/** No e-mail leaves this machine: the link stands on the console. An address at ".invalid" bounces. */
export async function sendInviteEmail(firestore: Firestore, inviteId: string): Promise<void> {
  const invite = await firestore.doc(`invites/${inviteId}`).get();
  if (!invite.exists) return;
  const email = String(invite.get('email'));
  console.log(`Invite for ${JSON.stringify(email)}: ${pageUrl}/invite/${inviteId}`);
  const emailStatus = email.endsWith('.invalid') ? 'failed-permanent' : 'delivered';
  // Who is invited can't read the organisation yet.
  const orgName = (await firestore.doc(`organizations/${invite.get('orgId')}`).get()).get('name') ?? null;
  await invite.ref.update({ emailStatus, lastEmailSent: Date.now(), orgName });
}

/** Every saving of an invite sends it, unless it comes with the record of an earlier sending. */
export const sendInviteEmails: Effect = {
  watches: {
    invites: ({ ref, before, after }) => {
      const isSaved = before ? after && after.createdOn !== before.createdOn : !after?.emailStatus;
      return isSaved ? [ref.id] : [];
    },
  },
  update: ({ firestore }, inviteId) => sendInviteEmail(firestore, inviteId),
};
