import { trackEvent } from '../analytics/analytics';
import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { confirmAction } from '../ui/alert';
import { presentModal } from '../ui/modals';
import { type Challenge, challengeHasEnded } from './challenge';
import { declineChallengeInvite } from './challenge-documents';
import { leaveChallenge, unpinChallenge } from './challenge-members';

type Step = (challenge: Challenge) => Promise<void>;

const cancelButton = () => ({ text: translate('CANCEL'), role: 'cancel' });

export const openChallengeManageTeamsModal: Step = (challenge) =>
  presentModal('kv-challenge-choose-team', { challenge }, { cssClass: 'kv-large-modal' });

export const confirmLeaveChallenge: Step = async (challenge) => {
  const leave = translate('LEAVE_CHALLENGE');
  if (!(await confirmAction({ header: leave, message: translate('LEAVE_CHALLENGE_DESC'), confirm: leave }))) return;
  void trackEvent('left_challenge', { challengeId: challenge.id });
  await leaveChallenge(challenge);
};

export const confirmUnpinChallenge: Step = async (challenge) => {
  const isWanted = await confirmAction({
    header: translate('UNPIN_CHALLENGE'),
    message: translate('UNPIN_CHALLENGE_DESC'),
    confirm: translate('UNPIN'),
  });
  if (isWanted) await unpinChallenge(challenge);
};

export const confirmDeclineChallengeInvite: Step = async (challenge) => {
  const isWanted = await confirmAction({
    header: translate('DECLINE_CHALLENGE_INVITE'),
    message: translate('DECLINE_CHALLENGE_INVITE_DESC'),
    confirm: translate('YES_DECLINE'),
  });
  if (isWanted) await declineChallengeInvite(challenge);
};

export const showDeclineChallengeInvite: Step = async (challenge) => {
  const step = await presentActionSheet<Step>({
    header: translate('DECLINE_CHALLENGE_INVITE'),
    subHeader: translate('DECLINE_CHALLENGE_INVITE_DESC'),
    buttons: [{ text: translate('DECLINE'), data: confirmDeclineChallengeInvite }, cancelButton()],
  });
  await step?.(challenge);
};

export const showLeaveChallengeOrUnpinOptions: Step = async (challenge) => {
  const teams = { text: translate('ADD_EDIT_TEAMS'), data: openChallengeManageTeamsModal };
  const farewell = challengeHasEnded(challenge)
    ? { text: translate('UNPIN'), data: confirmUnpinChallenge }
    : { text: translate('LEAVE_CHALLENGE'), data: confirmLeaveChallenge };
  const step = await presentActionSheet<Step>({
    buttons: [...(challenge.allowParticipantsToCreateTeams ? [teams] : []), farewell, cancelButton()],
  });
  await step?.(challenge);
};
