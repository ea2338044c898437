import type { ActionSheetOptions } from '@ionic/core';
import { trackEvent } from '../analytics/analytics';
import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { confirmAction } from '../ui/alert';
import { type Challenge, challengeHasEnded } from './challenge';
import { declineChallengeInvite } from './challenge-documents';
import { leaveChallenge } from './challenge-members';

/** A step that is offered on a sheet and taken only after a question. */
interface Farewell {
  offer: string;
  header: string;
  message: string;
  confirmation: string;
  take: () => Promise<unknown>;
}

async function offerFarewell(farewell: Farewell, headings?: Pick<ActionSheetOptions, 'header' | 'subHeader'>) {
  const { offer, header, message, confirmation, take } = farewell;
  const buttons = [
    { text: offer, data: true },
    { text: translate('CANCEL'), role: 'cancel' },
  ];
  if (!(await presentActionSheet<boolean>({ ...headings, buttons }))) return;
  if (!(await confirmAction({ header, message, confirm: confirmation }))) return;
  await take().catch((error) => console.error('challenge not changed', error));
}

export function showDeclineChallengeInvite(challenge: Challenge): Promise<void> {
  const header = translate('DECLINE_CHALLENGE_INVITE');
  const message = translate('DECLINE_CHALLENGE_INVITE_DESC');
  return offerFarewell(
    {
      offer: translate('DECLINE'),
      header,
      message,
      confirmation: translate('YES_DECLINE'),
      take: () => declineChallengeInvite(challenge),
    },
    { header, subHeader: message },
  );
}

export function showLeaveChallengeOrUnpinOptions(challenge: Challenge): Promise<void> {
  if (challengeHasEnded(challenge)) {
    return offerFarewell({
      offer: translate('UNPIN'),
      header: translate('UNPIN_CHALLENGE'),
      message: translate('UNPIN_CHALLENGE_DESC'),
      confirmation: translate('UNPIN'),
      take: () => leaveChallenge(challenge),
    });
  }
  const leave = translate('LEAVE_CHALLENGE');
  return offerFarewell({
    offer: leave,
    header: leave,
    message: translate('LEAVE_CHALLENGE_DESC'),
    confirmation: leave,
    take() {
      trackEvent('left_challenge', { challengeId: challenge.id });
      return leaveChallenge(challenge);
    },
  });
}
