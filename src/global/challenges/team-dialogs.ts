/*
 * Opens the alerts, popovers and modals around the teams of a challenge. Two of them lead on to a
 * further step: a full team can take the member to the choice of teams, and a name that was
 * entered is saved as a new team. The others only show what they are given.
 */
import { translate } from '../translations/translate';
import { confirmAction, presentAlert } from '../ui/alert';
import { presentModal } from '../ui/modals';
import { presentPopover } from '../ui/popover';
import type { Challenge } from './challenge';
import { openChallengeManageTeamsModal } from './challenge-options';
import type { ChallengeTeam } from './challenge-participants';
import { saveChallengeTeam } from './challenge-teams';

export async function showTeamFullAlert(challenge: Challenge): Promise<void> {
  const wantsOther = await confirmAction({
    header: translate('TEAM_FULL_HEADER'),
    message: translate('TEAM_FULL_MESSAGE'),
    cssClass: 'challenge-team-full-alert',
    cancel: translate('DISMISS'),
    confirm: translate('CHOOSE_A_TEAM'),
  });
  if (wantsOther) await openChallengeManageTeamsModal(challenge);
}

/**
 * The link is also the message itself, so it can be read and selected without the button. The
 * result of copy is dropped, so a caller has to handle its failure inside copy.
 */
export async function showTeamInviteAlert(inviteUrl: string, copy: () => unknown): Promise<void> {
  await presentAlert({
    header: translate('INVITE_TO_JOIN_TEAM'),
    subHeader: translate('COPY_JOIN_TEAM_LINK'),
    message: inviteUrl,
    cssClass: 'share-team-invite-link-alert selectable',
    buttons: [
      { text: translate('CANCEL'), role: 'cancel' },
      // In the handler: some browsers let a page write to the clipboard only during the tap.
      { text: translate('COPY_LINK'), handler: () => void copy() },
    ],
  });
}

/** Asks for a name and makes the team. Its founder then joins it like any other. */
export async function openCreateTeamPopover(challenge: Challenge, challengeTeams: ChallengeTeam[]): Promise<void> {
  const answer = await presentPopover<{ name: string }>(
    'kv-challenge-create-team',
    { challengeTeams },
    { cssClass: 'kv-team-popover' },
  );
  // A popover closed without a name saves nothing, and neither does a challenge that has no id
  // yet. The caller isn't told which happened: the promise resolves either way, and rejects if
  // saving does.
  if (answer?.name && challenge.id) await saveChallengeTeam(challenge.id, answer);
}

/**
 * The team is left out for somebody who joined without one.
 */
export const showChallengeJoinedPopover = (challenge: Challenge, team?: ChallengeTeam): Promise<void> =>
  presentPopover('kv-challenge-joined', { challenge, team }, { cssClass: 'kv-team-popover kv-challenge-joined' });

export const openChallengeGroupPage = (challenge: Challenge, challengeGroup: ChallengeTeam): Promise<void> =>
  presentModal('kv-challenge-group-page', { challenge, challengeGroup }, { cssClass: 'kv-large-modal' });
