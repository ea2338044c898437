/*
 * Presents an action sheet for a published challenge and acts on the tapped button. Opening the
 * challenge's page waits until the sheet has answered, while copying the link runs inside its
 * button's handler.
 */
import type { StoredChallenge } from '../../../../../global/challenges/challenge';
import { challengeLink } from '../../../../../global/challenges/challenge-links';
import { goTo } from '../../../../../global/routing/go-to';
import { copyToClipboard } from '../../../../../global/share/copy-to-clipboard';
import { translate } from '../../../../../global/translations/translate';
import { presentActionSheet } from '../../../../../global/ui/action-sheet';

/** Says that an organisation's challenge is published, and offers its page and its link. */
export async function showPublishedSheet({ id, orgId }: StoredChallenge): Promise<void> {
  // Both the sheet and the page's path belong to an organisation, so a challenge without an
  // `orgId` gets neither.
  if (!orgId) return;
  const choice = await presentActionSheet<'view'>({
    header: translate('YOUR_CHALLENGE_IS_PUBLISHED'),
    subHeader: translate('VIEW_CHALLENGE_PAGE_OR_SHARE'),
    cssClass: 'left-align',
    buttons: [
      { text: translate('VIEW_CHALLENGE'), icon: 'albums', data: 'view' },
      // Browsers allow copying only during the tap.
      {
        text: translate('SHARE_CHALLENGE_LINK'),
        icon: 'link',
        handler: () => void copyToClipboard({ text: challengeLink(id) }),
      },
      { text: translate('OK_GOT_IT'), role: 'cancel' },
    ],
  });
  // Only the first button carries `view`. After copying or cancelling, the user stays where they
  // are.
  if (choice === 'view') await goTo(`/organization/${orgId}/challenges/${id}`);
}
