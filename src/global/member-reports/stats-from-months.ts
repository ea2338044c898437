import { toDayKey } from '../clock/days';
import type { MonthlyStatsDoc } from '../statistics/member-months';
import { mapValues } from '../utils/map-values';
import { countable } from '../utils/numbers';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { emptyMemberStats, type MemberStats, type StatsByUser } from './report-figures';
import { tallyLearning, tallySteps, tallyWorkout } from './tally';

type Month = Partial<MonthlyStatsDoc>;

/** A month as a query finds it. Whose it is shows only in its place, users/{uid}/stats/{month}. */
export interface StatsSnapshot {
  ref: { path: string };
  data(): Month | undefined;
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
  const monthsByUser: Record<string, Month[]> = {};
  for (const document of documents) {
    const month = document.data();
    if (!month) continue;
    const [, uid] = document.ref.path.split('/');
    monthsByUser[uid] ??= [];
    monthsByUser[uid].push(month);
  }
  return mapValues(monthsByUser, (months) => accumulateMemberStats(months, period));
}

/** What of one member's months lies in the period. */
function accumulateMemberStats(months: Month[], { fromMs, toMs, firstDay, lastDay }: Period): MemberStats {
  const stats = emptyMemberStats();
  const isInPeriod = ({ timestampMillis = Number.NaN }: WorkoutLog) =>
    timestampMillis >= fromMs && timestampMillis <= toMs;

  for (const { workoutLogs, learningLibraryLogs } of months) {
    for (const log of Object.values(workoutLogs ?? {}).filter(isInPeriod)) {
      const { counter, minutes } = figuresOf(log);
      tallyWorkout(stats, log, counter);
      stats[minutes] += countable(log.minutesCompleted);
    }
    for (const log of Object.values(learningLibraryLogs ?? {}).filter(isInPeriod)) tallyLearning(stats, log);
  }
  for (const { stepLogs } of months) {
    for (const day in stepLogs) if (day >= firstDay && day <= lastDay) tallySteps(stats, day, stepLogs[day]);
  }
  return stats;
}
