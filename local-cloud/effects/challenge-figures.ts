import type { Challenge } from '../../src/global/challenges/challenge';
import {
  type ChallengeActivity,
  type ChallengeFigures,
  type ChallengeMember,
  TOTAL_FIELDS,
} from '../../src/global/challenges/challenge-participants';
import { dayOf } from '../../src/global/member-reports/tally';
import { countable, sumOf } from '../../src/global/utils/numbers';
import { isRecord } from '../../src/global/utils/records';
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import type { MemberLogs } from './member-totals';

/** A member's document as the backend keeps it: with the ends of the ten latest activities, for the `lastTen` above it. */
export type CountedMember = ChallengeMember & { latestActivities?: number[] };

const RECENT = 10;

/** Clocks differ a little. */
const HOUR_MS = 60 * 60 * 1000;

/**
 * What a member has done for a challenge: the workouts logged for it and the steps, both within its days on their clock. Of
 * lessons only the challenge's own count, and as nothing else: reading is no activity.
 */
export function memberFigures(challenge: Challenge, logs: MemberLogs) {
  const { id, challengeStartDate: first, challengeEndDate: last } = challenge;
  const isWithin = (day: string) => (!first || day >= first) && (!last || day <= last);
  const isOwn = ({ slug }: WorkoutLog) => Boolean(slug && challenge.workoutSlugs?.includes(slug));
  const endOf = (log: WorkoutLog) => countable(log.timestampMillis);

  const counts = (log: WorkoutLog) => id && log.challengeIds?.includes(id) && isWithin(dayOf(log));
  const workouts = logs.workoutLogs.filter(counts).filter((log) => !challenge.countOnlyFeaturedWorkouts || isOwn(log));
  const own = [...workouts, ...logs.learningLibraryLogs.filter(counts)].filter(isOwn);
  const steps = logs.stepLogs.filter(({ stepDay }) => isWithin(stepDay));
  const activeDaysCompleted = countEach(workouts.map(dayOf));
  return {
    totalMinutes: sumOf(workouts, (log) => log.minutesCompleted),
    totalWorkouts: workouts.length,
    totalActiveDays: Object.keys(activeDaysCompleted).length,
    totalCollectionWorkouts: own.length,
    // Colleagues read this document: they see a member's steps only where steps are the contest.
    ...(challenge.challengeFormat === 'steps' && {
      totalSteps: sumOf(steps, (day) => day.stepCount),
      totalDistanceMeters: sumOf(steps, (day) => day.distanceMeters),
    }),
    activeDaysCompleted,
    workoutSlugsCompleted: countEach(own.map(({ slug }) => String(slug))),
    latestActivities: workouts
      .map(endOf)
      // Above the challenge's latest activities, a moment to come would stand for good.
      .filter((end) => end < Date.now() + HOUR_MS)
      .sort((a, b) => b - a)
      .slice(0, RECENT),
  };
}

/** What new days or workouts leave of the figures of somebody who takes part no more: they can lose, and gain nothing. */
export function withoutGains<Figures>(figures: Figures, before: unknown): Figures {
  const least = (value: unknown, earlier: unknown): unknown => {
    if (typeof value === 'number') return Math.min(value, countable(earlier));
    if (Array.isArray(value)) return value.filter((item) => Array.isArray(earlier) && earlier.includes(item));
    if (!isRecord(value)) return value;
    const parts = isRecord(earlier) ? earlier : {};
    return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, least(part, parts[name])]));
  };
  return least(figures, before) as Figures;
}

function countEach(keys: string[]): Record<string, number> {
  const counts = new Map<string, number>();
  for (const key of keys) counts.set(key, (counts.get(key) ?? 0) + 1);
  return Object.fromEntries(counts);
}

/** Of a challenge, a team or an organisation, from the documents of its members. Those who left count for nothing. */
export function groupFigures(everybody: CountedMember[]): ChallengeFigures {
  const members = everybody.filter(({ deleted }) => !deleted);
  const activities = members.flatMap<ChallengeActivity>(({ firstName = '', lastName = '', latestActivities = [] }) =>
    latestActivities.map((timestampMillis) => ({ firstName, lastName, timestampMillis })),
  );
  return {
    memberCount: members.length,
    ...Object.fromEntries(TOTAL_FIELDS.map((total) => [total, sumOf(members, (member) => member[total])])),
    lastTen: activities.sort((a, b) => b.timestampMillis - a.timestampMillis).slice(0, RECENT),
  };
}
