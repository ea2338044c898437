import type { MonthlyStatsDoc } from '../statistics/member-stats';
import { toDayKey } from '../utils/days';
import { countable } from '../utils/numbers';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { emptyMemberStats, type MemberStats, type StatsByUser } from './member-stats';
import { tallyLearning, tallySteps, tallyWorkout } from './tally';

/** A month as a query finds it. Whose it is shows only in its place, users/{uid}/stats/{month}. */
export interface StatsSnapshot {
  ref: { path: string };
  data(): Partial<MonthlyStatsDoc> | undefined;
}

/** Logs count by their moment and steps by their day; all four bounds are included. */
interface Period {
  fromMs: number;
  toMs: number;
  firstDay: string;
  lastDay: string;
}

const WORKOUT = { counter: 'workoutCount', minutes: 'activeMinutes' } as const;
const MEDITATION = { counter: 'meditationCount', minutes: 'meditationMinutes' } as const;
const ASSESSMENT = { counter: 'assessmentCount', minutes: 'assessmentMinutes' } as const;

function figuresOf({ type }: WorkoutLog) {
  if (type === 'meditation') return MEDITATION;
  return type === 'assessment' ? ASSESSMENT : WORKOUT;
}

/** What each member did between two moments, from the months that the period touches, in any order. */
export function statsByUserFromStatsDocs(documents: StatsSnapshot[], fromMs: number, toMs: number): StatsByUser {
  const period = { fromMs, toMs, firstDay: toDayKey(fromMs), lastDay: toDayKey(toMs) };
  const statsByUser: StatsByUser = {};
  for (const document of documents) {
    const month = document.data();
    const [, uid] = document.ref.path.split('/');
    if (month) statsByUser[uid] = accumulateMemberStats(month, period, statsByUser[uid]);
  }
  return statsByUser;
}

/** Adds what lies in the period to the running figures, in place. */
function accumulateMemberStats(
  { workoutLogs, stepLogs, learningLibraryLogs }: Partial<MonthlyStatsDoc>,
  { fromMs, toMs, firstDay, lastDay }: Period,
  stats = emptyMemberStats(),
): MemberStats {
  const isInPeriod = ({ timestampMillis = Number.NaN }: WorkoutLog) =>
    timestampMillis >= fromMs && timestampMillis <= toMs;

  for (const log of Object.values(workoutLogs ?? {}).filter(isInPeriod)) {
    const { counter, minutes } = figuresOf(log);
    tallyWorkout(stats, log, counter);
    stats[minutes] += countable(log.minutesCompleted);
  }
  for (const day in stepLogs) if (day >= firstDay && day <= lastDay) tallySteps(stats, day, stepLogs[day]);
  for (const log of Object.values(learningLibraryLogs ?? {}).filter(isInPeriod)) tallyLearning(stats, log);
  return stats;
}
