import { deleteDoc, doc, type WriteBatch, where } from 'firebase/firestore';
import { now } from '../clock/clock';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { getCurrentUid } from '../cloud/current-uid';
import { type Failed, listenToEach } from '../cloud/listen-to';
import { settleWrite } from '../cloud/settle-write';
import { removeUndefinedDeep } from '../utils/records';
import type { Invite } from './invite';
import { collectionAt, documentAt, ofOrganization } from './org-documents';

/** An invite as a form holds it: without an id while it is new. */
export type EditedInvite = Omit<Invite, 'id'> & { id?: string };

/** An invite among the members of a report. */
export interface PendingMemberRow extends Pick<Invite, 'firstName' | 'lastName' | 'email' | 'groups'> {
  uid: null;
  inviteId: string;
}

const toPendingMember = ({ id, firstName, lastName, email, groups }: Invite): PendingMemberRow => ({
  uid: null,
  inviteId: id,
  firstName,
  lastName,
  email,
  groups,
});

/** Those invited to the organisation, or to one of its groups. */
export const listenInvitedMembers = (
  { orgId, groupId }: { orgId: string; groupId?: string },
  callback: (members: PendingMemberRow[]) => void,
  failed?: Failed,
) =>
  listenToEach<Invite>(
    ofOrganization('invites', orgId, ...(groupId ? [where('groups', 'array-contains', groupId)] : [])),
    (invites) => callback(invites.map(toPendingMember)),
    failed,
  );

export const subscribeOrgInvites = (orgId: string, callback: (invites: Invite[]) => void, failed?: Failed) =>
  listenToEach<Invite>(ofOrganization('invites', orgId), callback, failed);

/**
 * Stores the invite, which sends its e-mail. Whoever does so answers for the role that it gives. One with a password is
 * for `submitInvites`, which makes the account.
 */
export function saveInvite(batch: WriteBatch, invite: EditedInvite) {
  const { temporaryPassword: _neverStored, ...fields } = removeUndefinedDeep({
    ...invite,
    invitedByUid: getCurrentUid(),
    createdOn: now(),
  });
  const reference = fields.id ? documentAt('invites', fields.id) : doc(collectionAt('invites'));
  batch.set(reference, { ...fields, id: reference.id }, { merge: true });
}

/** For staff. A refusal rejects. */
export const submitInvites = <Answer = unknown>(invites: EditedInvite[]) =>
  callCloudFunction<Answer>('saveInvites', invites, { isLong: true });

export const deleteInvite = (inviteId: string) => settleWrite(deleteDoc(documentAt('invites', inviteId)));

export const writeInviteDeletion = (batch: WriteBatch, { id }: Invite) => batch.delete(documentAt('invites', id));

/**
 * Sends the e-mails once more, and answers who got one and who should have. An invite that was accepted or cancelled
 * meanwhile is neither.
 */
export async function resendInvites(invites: Invite[], onAnswer?: () => void) {
  const [sent, failed]: [Invite[], Invite[]] = [[], []];
  const resend = async (invite: Invite) => {
    try {
      await callCloudFunction('resendInviteEmail', { inviteId: invite.id });
      sent.push(invite);
    } catch (error) {
      if ((error as { code?: string }).code === 'functions/not-found') return;
      console.error('invite not sent', error);
      failed.push(invite);
    }
  };
  await Promise.all(invites.map((invite) => resend(invite).finally(onAnswer)));
  return { sent, failed };
}
