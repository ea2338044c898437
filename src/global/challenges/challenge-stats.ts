/*
 * Works out how far a member, a team or a whole challenge has come, and how far it should get. The
 * challenge's type picks the goal and total fields through the table in challenge-types, and
 * `getChallengeCompletedAmount` reads the total in the unit of that type. The member, team and
 * challenge variants share this amount and differ in what they expect: the goal per member, that
 * goal times the team's size, or the total goal where one is set.
 */
import { metersToUnit } from '../steps/distances';
import { countable, sumOf } from '../utils/numbers';
import type { Challenge } from './challenge';
import { getChallengeTimeProgress } from './challenge-days';
import type { ChallengeFigures, ChallengeMember, ChallengeTotals } from './challenge-participants';
import {
  type ChallengeDistanceUnit,
  getChallengeGoalField,
  getPerMemberGoalField,
  getTotalKeyForStatType,
} from './challenge-types';

/** In the unit of the challenge's type. */
export interface ChallengeStats {
  completedAmount: number;
  /** By the end of the challenge. */
  expectedAmount: number;
  /**
   * Rounded to a whole number for a team or challenge; a member's own amount is passed on as it
   * is.
   */
  perGroupMemberAverage: number;
}

/** A member, a team or a whole challenge. */
type Counted = ChallengeTotals & Pick<ChallengeMember, 'activeDaysCompleted'>;

/**
 * 0 when the type is missing or unknown, as there is then no field to read.
 * `getChallengeTotalGoal` relies on that 0 to fall back to the goal per member.
 */
export function getChallengeGoal(challenge?: Challenge | null): number {
  const field = getChallengeGoalField(challenge);
  return countable(field && challenge?.[field]);
}

export function getPerMemberGoal(challenge?: Challenge | null): number {
  const field = getPerMemberGoalField(challenge);
  return countable(field && challenge?.[field]);
}

/** What all members are to reach together. */
export const getChallengeTotalGoal = (challenge?: Challenge | null): number =>
  getChallengeGoal(challenge) || getPerMemberGoal(challenge) * countable(challenge?.memberCount);

/**
 * Days are the keys and activities the values, so { a: 2, b: 0 } is one active day.
 */
export const countActiveDays = (member?: Counted | null): number =>
  Object.values(member?.activeDaysCompleted ?? {}).filter((activities) => activities > 0).length;

/** Every completion of one of the challenge's own workouts counts. */
export const countCollectionWorkoutsCompleted = (
  member?: Pick<ChallengeMember, 'workoutSlugsCompleted'> | null,
  challenge?: Pick<Challenge, 'workoutSlugs'> | null,
): number =>
  sumOf([...new Set(challenge?.workoutSlugs)], (slug) => Math.max(0, member?.workoutSlugsCompleted?.[slug] ?? 0));

export function getChallengeCompletedAmount(
  record?: Counted | null,
  type?: string,
  distanceUnit?: ChallengeDistanceUnit,
): number {
  // The days themselves win over the stored total: with one active day in the map and a
  // `totalActiveDays` of 9, the result is 1. An empty map counts as 0 days. Records without a map
  // fall through to the total.
  if (type === 'activeDays' && record?.activeDaysCompleted) return countActiveDays(record);
  const field = getTotalKeyForStatType(type);
  const amount = countable(field && record?.[field]);
  // Distances are stored in metres: 12,345 become 7.7 miles or 12.3 kilometres.
  return type === 'distance' ? metersToUnit(amount, distanceUnit) : amount;
}

const completedIn = (challenge?: Challenge | null, record?: Counted | null) =>
  getChallengeCompletedAmount(record, challenge?.challengeType, challenge?.challengeDistanceUnit);

/**
 * A total goal plays no part here, even if the challenge has one.
 */
export function getMemberChallengeStats(challenge?: Challenge | null, member?: Counted | null): ChallengeStats {
  const completedAmount = completedIn(challenge, member);
  return { completedAmount, expectedAmount: getPerMemberGoal(challenge), perGroupMemberAverage: completedAmount };
}

/**
 * With 30 minutes per member, 4 members and 10 minutes done, 120 are expected and the average of
 * 2.5 rounds to 3. Without members both are 0, which avoids a division by zero.
 */
function groupStats(challenge?: Challenge | null, group?: ChallengeFigures | null): ChallengeStats {
  const completedAmount = completedIn(challenge, group);
  const members = countable(group?.memberCount);
  return {
    completedAmount,
    expectedAmount: getPerMemberGoal(challenge) * members,
    perGroupMemberAverage: members ? Math.round(completedAmount / members) : 0,
  };
}

export const getTeamChallengeStats = (challenge?: Challenge | null, team?: ChallengeFigures | null) => ({
  ...groupStats(challenge, team),
  perMemberGoalAmount: getPerMemberGoal(challenge),
});

/** The share of the challenge's time that has passed, where there is a goal to keep pace with. */
export const paceToward = (goal: number | undefined, challenge: Challenge): number =>
  goal === 0 ? 0 : getChallengeTimeProgress(challenge);

/**
 * The challenge carries its own totals and member count, so it is its own group. `expectedAmount`
 * must follow the spread to replace the group's: a total goal of 500 then wins over 12 members
 * times 30.
 */
export const getChallengeTotalStats = (challenge?: Challenge | null) => ({
  ...groupStats(challenge, challenge),
  expectedAmount: getChallengeTotalGoal(challenge),
  perMemberGoal: getPerMemberGoal(challenge),
});
