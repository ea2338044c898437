import { appStore } from '../../stores/app-store';
import { trackEvent } from '../analytics/analytics';
import { getCurrentUid } from '../cloud/current-uid';
import { tagSupportContact } from '../support-chat/tag-support-contact';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { showAlert } from '../ui/alert';
import { whileLoading } from '../ui/loading';
import {
  type Challenge,
  challengeTitle,
  isChallengeOpen,
  isChallengeVisible,
  isTeamFull,
  requiresTeamChoice,
  type StoredChallenge,
} from './challenge';
import { joinChallengeAsMember } from './challenge-members';
import { openChallengeManageTeamsModal } from './challenge-options';
import type { ChallengeMember, ChallengeTeam } from './challenge-participants';
import { getChallengeNow } from './read-challenge';

/**
 * Enters the signed-in member, or moves them to another team. False when the challenge is over, whatever a page that was
 * left open says, and when the write was refused or has yet to be sent. Of each they have been told.
 */
export async function enterChallenge(id: string, team?: ChallengeTeam): Promise<boolean> {
  const challenge = await getChallengeNow(id);
  if (!challenge || !isChallengeOpen(challenge)) {
    void tellClosed(challenge);
    return false;
  }
  const { profile, account } = appStore.getState()?.user ?? {};
  const uid = getCurrentUid();
  const outcome = await joinChallengeAsMember(profile, uid, challenge, account?.orgId, team?.id);
  if (outcome !== 'written') return false;
  if (challenge.intercomTags?.length) void tagSupportContact(challenge.intercomTags);
  return true;
}

function tellClosed(challenge: Challenge | null | undefined): Promise<void> {
  if (challenge === undefined) return showErrorToast();
  return isChallengeVisible(challenge)
    ? showAlert(translate('CHALLENGE_ENDED'), translate('CHALLENGE_ENDED_DESC'))
    : showAlert(translate('PRIVATE_CHALLENGE'), translate('PRIVATE_CHALLENGE_DESC'));
}

/** What the join button does. Where there are teams, the member joins by choosing one. */
export async function joinChallenge(challenge: StoredChallenge, teams: ChallengeTeam[]): Promise<void> {
  if (requiresTeamChoice(challenge, teams)) return openChallengeManageTeamsModal(challenge);
  if (!(await whileLoading(() => enterChallenge(challenge.id)))) return;
  addChallengeAnalytics(challenge);
  const challengeName = challengeTitle(challenge);
  await showAlert(translate('JOINED_CHALLENGE'), translate('JOINED_CHALLENGE_DESC', { challengeName }));
}

/** Without the fields that name other people. */
function addChallengeAnalytics({ lastTen, hideChallengeInvite, createdByUid, ...fields }: Challenge) {
  void trackEvent('joined_challenge', { challengeId: fields.id, ...fields });
}

/** What a team's link means to the member who opens it. */
export function teamLinkOutcome(
  challenge: Challenge,
  team: ChallengeTeam,
  accountOrgId?: string | null,
  membership?: ChallengeMember | null,
): 'closed' | 'full' | 'joins' {
  if (!isChallengeOpen(challenge) || (accountOrgId ?? null) !== (challenge.orgId ?? null)) return 'closed';
  return isTeamFull(challenge, team) && membership?.challengeGroupId !== team.id ? 'full' : 'joins';
}
