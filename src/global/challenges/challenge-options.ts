/*
 * Asks the member before a challenge is left, unpinned or declined. The menus carry functions as
 * the data of their buttons: the sheet answers with the chosen one, which is then called with the
 * challenge's id. Those that change the membership ask once more for confirmation, so a tap in a
 * menu changes nothing yet.
 */
import { trackEvent } from '../analytics/analytics';
import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { confirmAction } from '../ui/alert';
import { presentModal } from '../ui/modals';
import { type Challenge, challengeHasEnded } from './challenge';
import { declineChallengeInvite } from './challenge-documents';
import { leaveChallenge, unpinChallenge } from './leave-challenge';
import { getChallengeNow } from './read-challenge';

/** Takes the challenge's id: what can be done is decided by the stored record, not by the one that a page has read. */
type Step = (id: string) => Promise<void>;

/**
 * A function, so that the label is translated anew whenever a sheet opens. It carries no data, so
 * choosing it leaves no step to run.
 */
const cancelButton = () => ({ text: translate('CANCEL'), role: 'cancel' });

/** The modal goes on following the challenge. */
export const openChallengeManageTeamsModal = (challenge: Challenge): Promise<void> =>
  presentModal('kv-challenge-choose-team', { challenge }, { cssClass: 'kv-large-modal' });

/**
 * The event is sent only after the confirmation and isn't awaited, so leaving doesn't wait for it.
 */
export const confirmLeaveChallenge: Step = async (id) => {
  const leave = translate('LEAVE_CHALLENGE');
  if (!(await confirmAction({ header: leave, message: translate('LEAVE_CHALLENGE_DESC'), confirm: leave }))) return;
  void trackEvent('left_challenge', { challengeId: id });
  await leaveChallenge(id);
};

export const confirmUnpinChallenge: Step = async (id) => {
  const isWanted = await confirmAction({
    header: translate('UNPIN_CHALLENGE'),
    message: translate('UNPIN_CHALLENGE_DESC'),
    confirm: translate('UNPIN'),
  });
  if (isWanted) await unpinChallenge(id);
};

export const confirmDeclineChallengeInvite: Step = async (id) => {
  const isWanted = await confirmAction({
    header: translate('DECLINE_CHALLENGE_INVITE'),
    message: translate('DECLINE_CHALLENGE_INVITE_DESC'),
    confirm: translate('YES_DECLINE'),
  });
  if (isWanted) await declineChallengeInvite(id);
};

/**
 * The same question is put twice, first as a sheet and then as the dialog of
 * confirmDeclineChallengeInvite; only the second declines.
 */
export const showDeclineChallengeInvite: Step = async (id) => {
  const step = await presentActionSheet<Step>({
    header: translate('DECLINE_CHALLENGE_INVITE'),
    subHeader: translate('DECLINE_CHALLENGE_INVITE_DESC'),
    buttons: [{ text: translate('DECLINE'), data: confirmDeclineChallengeInvite }, cancelButton()],
  });
  await step?.(id);
};

/**
 * Reads the challenge afresh, since its present state decides between leaving and unpinning: a
 * running one can be left, an ended one only unpinned. The teams entry depends on
 * allowParticipantsToCreateTeams.
 */
export const showLeaveChallengeOrUnpinOptions: Step = async (id) => {
  const challenge = await getChallengeNow(id);
  // Uses the record just read and ignores the id that the chosen step is called with.
  const openTeams = async () => challenge && openChallengeManageTeamsModal(challenge);
  // Of one that members can't see any more nothing is left to leave.
  const farewell =
    challenge === null || challengeHasEnded(challenge)
      ? { text: translate('UNPIN'), data: confirmUnpinChallenge }
      : { text: translate('LEAVE_CHALLENGE'), data: confirmLeaveChallenge };
  const step = await presentActionSheet<(id: string) => Promise<unknown>>({
    buttons: [
      ...(challenge?.allowParticipantsToCreateTeams ? [{ text: translate('ADD_EDIT_TEAMS'), data: openTeams }] : []),
      farewell,
      cancelButton(),
    ],
  });
  await step?.(id);
};
