/*
 * Puts members and teams in order of what they have done and turns their stats into progress
 * rings. The amounts come from the stats functions; here they are only compared and paired with a
 * colour. The sorting works on a copy, so the lists passed in stay as they were.
 */
import type { Challenge } from './challenge';
import { getProgressSegmentColor, getTeamColor } from './challenge-colors';
import type { ChallengeMember, ChallengeTeam } from './challenge-participants';
import {
  type ChallengeStats,
  getChallengeCompletedAmount,
  getMemberChallengeStats,
  getTeamChallengeStats,
} from './challenge-stats';
import type { ChallengeType } from './challenge-types';

/** What teams are compared by. */
export type TeamFigure = 'average' | 'total';

/**
 * `portion` isn't capped and may exceed `total`; shareOfGoal is what limits a share to 1.
 */
export interface ProgressRing {
  /** Of the member, the team or the challenge. */
  id: string;
  /** The amount done. */
  portion: number;
  /** The goal. */
  total: number;
  color: string;
}

/** Equal figures keep their order. */
const highestFirst = <Item>(items: Item[], figureOf: (item: Item) => number): Item[] =>
  items
    .map((item) => ({ item, figure: figureOf(item) }))
    .sort((a, b) => b.figure - a.figure)
    .map(({ item }) => item);

export const rankMembers = (challenge: Challenge, members: ChallengeMember[], statType?: ChallengeType) =>
  highestFirst(members, (member) => getChallengeCompletedAmount(member, statType, challenge.challengeDistanceUnit));

export const rankTeams = (challenge: Challenge, teams: ChallengeTeam[], figure: TeamFigure) =>
  highestFirst(teams, (team) => {
    // The figure can reverse the order: a team with an average of 50 and a total of 100 leads one
    // with 30 and 150 by average, but follows it by total.
    const { perGroupMemberAverage, completedAmount } = getTeamChallengeStats(challenge, team);
    return figure === 'average' ? perGroupMemberAverage : completedAmount;
  });

/** From 0 to 1; without a goal nothing is reached. */
export const shareOfGoal = (done?: number, goal?: number): number => (done && goal ? Math.min(done / goal, 1) : 0);

export const ringOf = (id: string, stats: ChallengeStats, color: string): ProgressRing => ({
  id,
  portion: stats.completedAmount,
  total: stats.expectedAmount,
  color,
});

export const getTeamRing = (challenge: Challenge, team: ChallengeTeam, color: string): ProgressRing =>
  ringOf(team.id, getTeamChallengeStats(challenge, team), color);

/** The largest team outermost. */
export function getTeamRings(challenge: Challenge, teams: ChallengeTeam[]): ProgressRing[] {
  if (!challenge.showGroupStats) return [];
  // A team without a member count is taken as empty and goes innermost. Colours follow the place
  // in this order, so a team's colour can change when sizes do.
  const bySize = highestFirst(teams, ({ memberCount }) => memberCount ?? 0);
  return bySize.map((team, index) => getTeamRing(challenge, team, getTeamColor(index)));
}

export function getMemberRings(challenge: Challenge, members: ChallengeMember[]): ProgressRing[] {
  // Unlike the team rings, these keep the order of the given members, which also picks the
  // colours; sort beforehand if rank matters.
  if (!challenge.showTeamRankings) return [];
  return members.map((member, index) =>
    ringOf(member.uid, getMemberChallengeStats(challenge, member), getProgressSegmentColor(index)),
  );
}
