import {
  endOfDay,
  endOfMonth,
  endOfWeek,
  endOfYear,
  startOfDay,
  startOfMonth,
  startOfWeek,
  startOfYear,
  subDays,
  subMonths,
  subWeeks,
} from 'date-fns';
import type { Unsubscribe } from 'firebase/firestore';
import { renewedDaily, today } from '../clock/clock';
import { toDayKey } from '../clock/days';
import type { Failed } from '../cloud/listen-to';
import { kvApi } from '../content/content-client';
import type { StepTotals } from '../steps/step-log';
import { countable } from '../utils/numbers';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { getMemberStatsInRange } from './activity-totals';
import { listenMonthlyStats, logsOfMonths, type StatsByMonth } from './member-months';
import { emptyPeriodStats, type PeriodStats, type UserStats } from './user-stats';

/** A period's figures with what the member did most often in it. */
export interface StatsBucket extends PeriodStats {
  mostPopularWorkoutSlug?: string;
  mostPopularWorkoutName?: string;
  mostPopularType?: string;
}

const DAYS_READ = 730;

/** The types that can be the most popular. Where none of them was logged it is the first. */
const COUNTED_TYPES = [
  'strength',
  'cardio',
  'yoga',
  'stretching',
  'external-activity',
  'custom',
  'plan',
  'meditation',
  'studio',
];

/** Calls back with the signed-in member's figures of the current and the last periods, now, on every change and each day. */
export const listenUserStats = (callback: (stats: UserStats) => void, failed?: Failed): Unsubscribe =>
  renewedDaily(() => {
    const from = subDays(today(), DAYS_READ);
    const answered = (months: StatsByMonth) =>
      callback(computeUserStats(logsOfMonths(Object.values(months), from, today())));
    return listenMonthlyStats(from, today(), answered, failed);
  });

export function computeUserStats(logs: WorkoutLog[]): UserStats {
  const now = today();
  const lastWeek = subWeeks(now, 1);
  const lastMonth = subMonths(now, 1);
  const count = (start: Date, end: Date) => nameWorkout(countBetween(logs, start, end));
  return {
    today: count(startOfDay(now), endOfDay(now)),
    week: count(startOfWeek(now), endOfWeek(now)),
    lastWeek: count(startOfWeek(lastWeek), endOfWeek(lastWeek)),
    month: count(startOfMonth(now), endOfMonth(now)),
    lastMonth: count(startOfMonth(lastMonth), endOfMonth(lastMonth)),
    year: count(startOfYear(now), endOfYear(now)),
    yearMonthStats: countByMonth(logs, now.getFullYear()),
  };
}

/** A member's calendar year. */
export interface YearFigures {
  stats: StatsBucket;
  walked: StepTotals;
}

/** Calls back with the signed-in member's figures of one calendar year, now and on every change. */
export function listenYearFigures(
  year: number,
  callback: (figures: YearFigures) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const start = new Date(year, 0);
  return listenMonthlyStats(start, endOfYear(start), (months) => callback(computeYearStats(year, months)), failed);
}

export function computeYearStats(year: number, months: StatsByMonth): YearFigures {
  const start = new Date(year, 0);
  const end = endOfYear(start);
  return {
    stats: nameWorkout(countBetween(logsOfMonths(Object.values(months), start, end), start, end)),
    walked: getMemberStatsInRange(months, start, end),
  };
}

const dateOf = ({ timestampMillis = 0 }: WorkoutLog): Date => new Date(timestampMillis);

/** The figures of the logs between two moments, both included: an activity logged for a day stands at its very start. */
function countBetween(logs: WorkoutLog[], start: Date, end: Date): StatsBucket {
  if (!logs.length) return emptyPeriodStats();
  const counted = logs.filter((log) => dateOf(log) >= start && dateOf(log) <= end);
  return {
    ...sumLogs(counted),
    mostPopularWorkoutSlug: mostFrequent(counted.flatMap(({ slug }) => slug || [])),
    mostPopularType: mostFrequent(
      counted.flatMap(({ type }) => type || []),
      COUNTED_TYPES,
    ),
  };
}

/** Twelve months, January first. */
function countByMonth(logs: WorkoutLog[], year: number): PeriodStats[] {
  const ofYear = logs.filter((log) => dateOf(log).getFullYear() === year);
  return Array.from({ length: 12 }, (_, month) => sumLogs(ofYear.filter((log) => dateOf(log).getMonth() === month)));
}

function sumLogs(logs: WorkoutLog[]): PeriodStats {
  const stats = emptyPeriodStats();
  for (const log of logs) {
    const minutes = countable(log.minutesCompleted);
    stats.workoutTime += minutes;
    stats.caloriesBurned += countable(log.calories);
    if (minutes >= 30) stats.goldMedals++;
    else if (minutes >= 15) stats.silverMedals++;
    else if (minutes >= 5) stats.bronzeMedals++;
  }
  stats.totalSessions = logs.length;
  stats.averageDuration = logs.length && Math.round(stats.workoutTime / logs.length);
  stats.activeDays = new Set(logs.map((log) => toDayKey(dateOf(log)))).size;
  return stats;
}

/** On a tie the candidate that comes first wins. */
function mostFrequent(values: string[], candidates = [...new Set(values)]): string | undefined {
  const counts = candidates.map((candidate) => values.filter((value) => value === candidate).length);
  return candidates[counts.indexOf(Math.max(...counts))];
}

/** Custom workouts, classes and meditations stay without a name. */
function nameWorkout(stats: StatsBucket): StatsBucket {
  const { mostPopularWorkoutSlug: slug } = stats;
  if (!slug) return stats;
  try {
    return { ...stats, mostPopularWorkoutName: kvApi.workouts?.get(slug)?.name };
  } catch (error) {
    console.error('error adding workout name to stats', error);
    return stats;
  }
}
