import { memberName } from '../../../../../global/organizations/member-lists';
import { type EditedInvite, submitInvites, writeInvite } from '../../../../../global/organizations/org-invites';
import { whileLoading } from '../../../../../global/ui/loading';
import { showFailure } from '../../../../shared/inputs/csv-import';
import { writeEach } from '../write-each';

/** Resolves to the invites that did not go out; the administrator has been told. */
export async function sendInvites(invites: EditedInvite[]): Promise<EditedInvite[]> {
  if (!invites.some(({ temporaryPasswordInvite }) => temporaryPasswordInvite)) {
    return writeEach(
      invites,
      (batch, invite) => writeInvite(batch, { ...invite, email: invite.email.trim() }),
      memberName,
    );
  }
  // The device keeps no call for later, so this one is waited for.
  try {
    await whileLoading(() => submitInvites(invites));
    return [];
  } catch (error) {
    void showFailure(error);
    return invites;
  }
}
