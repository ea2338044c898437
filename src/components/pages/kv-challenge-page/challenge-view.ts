import { isChallengeOpen, requiresTeamChoice, type StoredChallenge } from '../../../global/challenges/challenge';
import type { ChallengeMember, ChallengeTeam } from '../../../global/challenges/challenge-participants';
import { getMemberChallengeStats } from '../../../global/challenges/challenge-stats';
import { todayDayKey } from '../../../global/clock/days';
import { isOrgReportVisible } from '../../../global/organizations/org-access';
import type { Organization } from '../../../global/organizations/organization';

export type ChallengeTab = 'details' | 'progress' | 'leaderboard';

/** A challenge, and who looks at it. */
export interface ChallengeVisit {
  challenge: StoredChallenge;
  teams: ChallengeTeam[];
  /** The viewer's own, while they take part. */
  membership?: ChallengeMember | null;
  /** The challenge is pinned for the viewer. */
  hasJoined: boolean;
  accountOrgId?: string | null;
  /** The organisation that the viewer has open in the portal. */
  org?: Partial<Organization>;
  /** The page stands in the portal. */
  orgView?: boolean;
  /** Staff see every challenge, such as the examples that belong to nobody. */
  isStaff?: boolean;
}

export type ChallengeView = ReturnType<typeof viewOf>;

/** What this viewer gets to see and to do. */
export function viewOf(visit: ChallengeVisit) {
  const { challenge, teams, membership, hasJoined, accountOrgId, org, orgView, isStaff } = visit;
  const owns = (orgId?: string | null) => Boolean(orgId) && orgId === challenge.orgId;
  const isOffered = Boolean(challenge.public || (challenge.showInvite && owns(accountOrgId)));
  const showsLeaderboard = (owns(org?.id) || owns(accountOrgId)) && Boolean(challenge.showTeamRankings);
  const myStats = getMemberChallengeStats(challenge, membership);

  const tabs: ChallengeTab[] = ['details'];
  if (showsLeaderboard || hasJoined) tabs.push('progress');
  if (showsLeaderboard) tabs.push('leaderboard');

  return {
    ...visit,
    tabs,
    myStats,
    showsLeaderboard,
    canShow: isOffered || Boolean(membership) || Boolean(isStaff || (orgView && owns(org?.id))),
    canJoin: isOffered && !hasJoined && isChallengeOpen(challenge),
    isLocked: !hasJoined || todayDayKey() < (challenge.challengeStartDate ?? ''),
    isCompleted: myStats.expectedAmount > 0 && myStats.completedAmount >= myStats.expectedAmount,
    hasTeams: requiresTeamChoice(challenge, teams),
    shownTeams: {
      challenge,
      teams,
      myChallengeGroupId: membership?.challengeGroupId,
      showTeamMembers: isOrgReportVisible(org, 'showMemberReport'),
    },
  };
}
