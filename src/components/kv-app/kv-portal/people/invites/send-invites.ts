import { memberName } from '../../../../../global/organizations/member-lists';
import { type EditedInvite, saveInvite, submitInvites } from '../../../../../global/organizations/org-invites';
import { showToast } from '../../../../../global/toast/toast';
import { translate } from '../../../../../global/translations/translate';
import { whileLoading } from '../../../../../global/ui/loading';
import { showFailure } from '../../../../shared/inputs/csv-import';
import { writeEach } from '../write-each';

export const tellOfSentInvites = (count: number): void =>
  void showToast({ message: translate('INVITES_SENT', count), position: 'bottom', duration: 5000, color: 'dark' });

/** Resolves to the invites that did not go out; the administrator has been told. */
export async function sendInvites(invites: EditedInvite[]): Promise<EditedInvite[]> {
  if (!invites.some(({ temporaryPasswordInvite }) => temporaryPasswordInvite)) {
    return writeEach(invites, (batch, invite) => saveInvite(batch, { ...invite, email: invite.email.trim() }), {
      nameOf: memberName,
      onWritten: ({ length }) => tellOfSentInvites(length),
    });
  }
  // The device keeps no call for later, so this one is waited for.
  try {
    await whileLoading(() => submitInvites(invites));
    tellOfSentInvites(invites.length);
    return [];
  } catch (error) {
    void showFailure(error);
    return invites;
  }
}
