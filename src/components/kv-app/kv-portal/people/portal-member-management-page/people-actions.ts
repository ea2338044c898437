/** What an administrator does to members and invites. Each asks first, and resolves to whether it was done. */

import { getCurrentUid } from '../../../../../global/cloud/current-uid';
import { unexplainedFailure } from '../../../../../global/cloud/failure-text';
import type { WriteOutcome } from '../../../../../global/cloud/settle-write';
import { deployment } from '../../../../../global/deployment/deployment';
import { isLocalhost, openInAppBrowser } from '../../../../../global/environment/environment';
import { hasSeatsForMembers, seatsLeftAfter, showLimitAlert } from '../../../../../global/organizations/admin-seats';
import type { Invite } from '../../../../../global/organizations/invite';
import { memberName } from '../../../../../global/organizations/member-lists';
import { deleteInvite, resendInvites, writeInviteDeletion } from '../../../../../global/organizations/org-invites';
import { type OrgMember, prepareRemovals, stillMembers } from '../../../../../global/organizations/org-members';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { addOrgEditors, removeOrgEditors } from '../../../../../global/organizations/organizations';
import { goTo } from '../../../../../global/routing/go-to';
import { showErrorToast } from '../../../../../global/toast/toast';
import { translate } from '../../../../../global/translations/translate';
import { presentActionSheet } from '../../../../../global/ui/action-sheet';
import { confirmAction, type Question, showAlert } from '../../../../../global/ui/alert';
import { whileLoading } from '../../../../../global/ui/loading';
import { presentModal } from '../../../../../global/ui/modals';
import { appStore } from '../../../../../stores/app-store';
import { tellOfSentInvites } from '../invites/send-invites';
import type { MemberNames } from '../kv-edit-member-details/kv-edit-member-details';
import { whileCounting, writeEach } from '../write-each';

/**
 * Resolves to false both when the question is declined and when the write ends as 'failed'; every
 * other outcome counts as done. Since `&&` stops at a no, `write` is not even started before
 * somebody agrees.
 */
async function writeIfConfirmed(question: Question, write: () => Promise<WriteOutcome>): Promise<boolean> {
  return (await confirmAction(question)) && (await whileLoading(write)) !== 'failed';
}

/** Whoever ticks everybody ticks themselves, too. */
function withWarningForOneself(message: string, uids: string[]): string {
  return uids.includes(getCurrentUid() ?? '') ? `${message} ${translate('YOU_ARE_AMONG_THEM')}` : message;
}

/** Who has just taken their own rights away has no business in the portal any more. */
async function leaveWithoutRights(uids: string[]) {
  // Whoever has `kavoraAdmin` in the store stays on the page, even with their own uid in the list.
  if (uids.includes(getCurrentUid() ?? '') && !appStore.getState()?.auth.kavoraAdmin) await goTo('/', 'root');
}

/**
 * The default for `confirm` is translated at each call, not once at load, so it follows the
 * language of the moment. Only deleting a single invite passes a label of its own.
 */
const removal = (header: string, message: string, confirm = translate('REMOVE')): Question => ({
  header,
  message,
  confirm,
  isDestructive: true,
});

/** `onRemoved` hears of them before the backend has taken them out of the lists. */
export async function confirmRemoveMembers(
  orgId: string,
  members: OrgMember[],
  onRemoved: (removed: OrgMember[]) => void,
): Promise<boolean> {
  // Taken once, for the warning before the writes and for the decision to leave after them.
  const uids = members.map(({ uid }) => uid);
  const question = removal(
    translate('CONFIRM_REMOVE_MEMBERS', members.length),
    withWarningForOneself(translate('REMOVE_MEMBERS_DESC', members.length), uids),
  );
  if (!(await confirmAction(question))) return false;
  // Whatever throws while preparing or writing ends in the same toast and a false, so the caller
  // never has to catch anything and treats it like a refusal.
  try {
    // One preparation serves the whole list: it resolves to the write that `writeEach` then
    // applies to the members, in both rounds below.
    const remove = await whileLoading(() => prepareRemovals(orgId));
    // Whoever was refused but is no longer a member, say because a colleague was quicker, counts
    // as done.
    const stillOpen = (refused: OrgMember[]) => stillMembers(orgId, refused);
    // `writeEach` resolves to those who are still to do, so a length of zero means that the round
    // succeeded.
    const areRemoved = async (some: OrgMember[]) =>
      !(await writeEach(some, remove, { nameOf: memberName, stillOpen, onWritten: onRemoved })).length;
    const isOneself = ({ uid }: OrgMember) => uid === getCurrentUid();
    // Once their own rights are gone, nobody can remove the others.
    const areOthersRemoved = await areRemoved(members.filter((member) => !isOneself(member)));
    // The second round starts only if the first left nobody over. With A, oneself and B ticked, A
    // and B go first; if B fails, the result is false and one's own membership is untouched, so
    // the removal can be tried again.
    if (!areOthersRemoved || !(await areRemoved(members.filter(isOneself)))) return false;
    await leaveWithoutRights(uids);
    return true;
  } catch (error) {
    console.error('members not removed', error);
    void showErrorToast(unexplainedFailure());
    return false;
  }
}

/**
 * The owner's uid is written and counted like the others, but neither warns nor sends anybody
 * away. For the owner and one other admin the question speaks of two, while `dismissed` holds only
 * the other one.
 */
export async function confirmRemoveEditors({ id, owner }: LoadedOrganization, uids: string[]): Promise<boolean> {
  // The owner may hold an admin's seat too, and keeps every right without it.
  const dismissed = uids.filter((uid) => uid !== owner);
  const message = withWarningForOneself(translate('REMOVE_PERMISSION_DESC', uids.length), dismissed);
  const question = removal(translate('REMOVE_PERMISSION_CONFIRM', uids.length), message);
  const isDone = await writeIfConfirmed(question, () => removeOrgEditors(id, uids));
  // Leaving waits for the write: after a no or a failure the rights are still there, and so is the
  // page.
  if (isDone) await leaveWithoutRights(dismissed);
  return isDone;
}

/** `currentOrg` is asked again after the question: a colleague may have taken the seats meanwhile. */
export async function confirmAddEditors(currentOrg: () => LoadedOrganization, uids: string[]): Promise<boolean> {
  // The number of seats in this message is worked out from the organisation as it is before the
  // question, so it can be outdated by the time of the answer.
  const isConfirmed = await confirmAction({
    header: translate('ADD_ADMINS', uids.length),
    message: translate('ADMIN_PERMISSION_DESC', seatsLeftAfter(currentOrg(), uids.length)),
    confirm: translate('OK'),
  });
  if (!isConfirmed) return false;
  const org = currentOrg();
  // The second look decides. If the seats no longer suffice for everybody in `uids`, nobody is
  // added: the limit alert takes the place of the write, and the false tells the caller that
  // nothing was done.
  if (!hasSeatsForMembers(org, uids.length)) {
    await showLimitAlert();
    return false;
  }
  return (await whileLoading(() => addOrgEditors(org.id, uids))) !== 'failed';
}

/**
 * No callback for written invites is passed here, unlike with members: the page learns of the
 * deletions from its invite listener alone. Anybody left over by `writeEach` makes the result
 * false.
 */
export async function confirmCancelInvites(invites: Invite[]): Promise<boolean> {
  const question = removal(translate('CONFIRM_REMOVE_INVITES', invites.length), translate('REMOVE_INVITES_DESC'));
  return (
    (await confirmAction(question)) && !(await writeEach(invites, writeInviteDeletion, { nameOf: memberName })).length
  );
}

export async function confirmResendInvites(invites: Invite[]): Promise<boolean> {
  const isConfirmed = await confirmAction({
    header: translate('SEND_INVITES_CONFIRM', invites.length),
    message: translate('SEND_INVITES_DESC', invites.length),
    confirm: translate('RESEND_INVITES', invites.length),
  });
  if (!isConfirmed) return false;
  // `whileCounting` gets the total and a function to report progress; each report from
  // `resendInvites` moves the count on by one.
  const { sent, failed } = await whileCounting(invites.length, (done) => resendInvites(invites, () => done(1)));
  // Three endings are told apart. If some were sent, their number is announced and those that
  // failed are named in an alert. If none was sent but some failed, the failure is unexplained. If
  // both lists are empty, the invite codes are reported as invalid.
  if (sent.length) {
    tellOfSentInvites(sent.length);
    const names = failed.map((invite) => memberName(invite)).join(', ');
    if (names) void showAlert(translate('NO_EMAIL_SENT_TO', { names }));
  } else void showErrorToast(failed.length ? unexplainedFailure() : translate('INVITE_CODE_INVALID'));
  // A partial success counts as done: with two sent and one failed the result is true.
  return sent.length > 0;
}

/**
 * The sheet resolves to the `data` of the chosen button. Cancel carries none, so neither branch
 * below runs.
 */
export async function showInviteActions(invite: Invite): Promise<void> {
  const choice = await presentActionSheet<'resend' | 'delete'>({
    cssClass: 'left-align',
    buttons: [
      { text: translate('RESEND_EMAIL'), icon: 'send', data: 'resend' },
      { text: translate('DELETE_INVITE'), icon: 'trash', role: 'destructive', data: 'delete' },
      { text: translate('CANCEL'), role: 'cancel' },
    ],
  });
  if (choice === 'resend') await confirmResendInvites([invite]);
  if (choice === 'delete') {
    const question = removal(translate('CONFIRM_DELETE_INVITE'), translate('DELETE_INVITE_DESC'), translate('DELETE'));
    // The outcome is dropped, as this function promises its caller nothing but its end.
    await writeIfConfirmed(question, () => deleteInvite(invite.id));
  }
}

/** Resolves to the member's new name, if one was saved. */
export async function showMemberActions(member: OrgMember, isStaff: boolean): Promise<MemberNames | undefined> {
  const { uid } = member;
  // This button works through its handler and has no `data`, so choosing it ends below as "not
  // edit" and resolves to undefined.
  const database = {
    text: 'View in Database (admin only)',
    icon: 'open',
    // Safari opens a tab only during the tap.
    handler: () => void openInAppBrowser(`${deployment.databaseConsoleUrl}/users/${uid}`),
  };
  const choice = await presentActionSheet<'edit'>({
    cssClass: 'left-align',
    buttons: [
      { text: translate('EDIT_MEMBER_DETAILS'), icon: 'create', data: 'edit' },
      { text: translate('CANCEL'), role: 'cancel' },
      ...(isStaff && isLocalhost() ? [database] : []),
    ],
  });
  if (choice !== 'edit') return undefined;
  const names = await presentModal<MemberNames>('kv-edit-member-details', { uid, member });
  // A dismissed dialog and one that returns two empty names are alike: undefined, and the page
  // changes nothing in its list.
  return names?.firstName || names?.lastName ? names : undefined;
}
