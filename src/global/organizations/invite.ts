import { doc } from 'firebase/firestore';
import { callUntilAnswered } from '../cloud/call-cloud-function';
import { firebaseAuth, firestoreDb } from '../cloud/firebase';
import { readFromCloudOrDevice } from '../cloud/read';
import { translate } from '../translations/translate';

/** An invitation into an organisation, invites/{id}. It is gone once it was accepted. */
export interface Invite {
  id: string;
  orgId: string;
  /** Written by the backend with the e-mail. */
  orgName?: string | null;
  firstName: string;
  lastName: string;
  email: string;
  /** The groups that the member joins. */
  groups?: string[];
  /** Absent for a plain member. */
  role?: 'editor' | 'owner';
  /** The language of the e-mail. */
  locale?: string;
  message?: string | null;
  invitedByUid?: string;
  invitedByName?: string;
  createdOn?: number;
  /** Staff only: the account is made at once with this password, and no e-mail goes out. Never stored. */
  temporaryPassword?: string;
  temporaryPasswordInvite?: boolean;
  /** How the e-mail fared, as the backend records it. */
  emailStatus?: string;
  lastEmailSent?: number;
  error?: string;
}

export interface InviteOutcome {
  error?: boolean;
  message?: string;
  /** The key of the text that gives the reason. */
  code?: string;
}

export async function getInvite(inviteId: string): Promise<Invite | undefined> {
  return firestoreDb && readFromCloudOrDevice<Invite>(doc(firestoreDb, 'invites', inviteId));
}

/** Accepts the invite for the signed-in account. */
export async function applyInvite(inviteId: string): Promise<InviteOutcome> {
  if (!firebaseAuth?.currentUser || !firestoreDb) {
    return { error: true, message: translate('SIGN_IN_TO_APPLY_INVITE'), code: 'NOT_SIGNED_IN' };
  }
  return (await callUntilAnswered<InviteOutcome>('consumeInvite', { inviteId })) ?? {};
}
