import { addDays, eachMonthOfInterval, subDays } from 'date-fns';
import { collection, orderBy, query, type Unsubscribe, where } from 'firebase/firestore';
import { toMonthKey } from '../clock/days';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenToAll } from '../cloud/listen-to';
import type { StepTotals } from '../steps/step-log';
import type { WorkoutLog } from '../workout-logs/workout-log';

/** One month of a member, users/{uid}/stats/{yyyy-MM}. Only the backend writes it. */
export interface MonthlyStatsDoc {
  monthYear: string;
  workoutLogs: Record<string, WorkoutLog>;
  learningLibraryLogs: Record<string, WorkoutLog>;
  stepLogs: Record<string, StepTotals>;
  stepCountTotal: number;
  distanceMetersTotal: number;
  /** The organisation's reports find the month by these two. */
  groups: string[];
  orgId: string | null;
}

/** By "yyyy-MM". A stored month may lack what the member didn't do in it. */
export type StatsByMonth = Record<string, Partial<MonthlyStatsDoc> | undefined>;

const monthsPath = (uid: string) => `users/${uid}/stats`;

/**
 * The months, "yyyy-MM", in which the logs of a period may be filed. A log has two days: that of its moment
 * (`timestampMillis`) on the clock of whoever looks, by which it belongs to a period and stands in lists and in a
 * member's own figures; and that of the member's clock at the time (`createdOn`), by which it is filed under a month and
 * fills the days of an employer's reports. They differ after a flight, or for an employer far away, by a day at most.
 * Steps have only a day: for them there is `listenStepMonths`.
 */
export const monthsOfLogs = (from: Date | number, to: Date | number): string[] =>
  from <= to ? eachMonthOfInterval({ start: subDays(from, 1), end: addDays(to, 1) }).map(toMonthKey) : [];

function queryMonths([first, ...others]: string[]) {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb || !first) return undefined;
  return query(
    collection(firestoreDb, monthsPath(uid)),
    where('monthYear', '>=', first),
    where('monthYear', '<=', others.at(-1) ?? first),
    orderBy('monthYear', 'desc'),
  );
}

/** The months' logs between two moments, both included. */
export const logsOfMonths = (months: (Partial<MonthlyStatsDoc> | undefined)[], from: Date, to: Date): WorkoutLog[] =>
  months
    .flatMap((month) => Object.values(month?.workoutLogs ?? {}))
    .filter(({ timestampMillis }) => timestampMillis && timestampMillis >= +from && timestampMillis <= +to);

/** Calls back with the signed-in member's months, now and on every change. For the range that every screen keeps. */
export function listenMonthlyStats(
  from: Date,
  to: Date,
  callback: (memberStats: StatsByMonth) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  return listenToAll<MonthlyStatsDoc>(
    monthsPath(getCurrentUid() ?? ''),
    queryMonths(monthsOfLogs(from, to)),
    (found) => callback(Object.fromEntries(found.map(({ id, ...month }) => [id, month]))),
    failed,
  );
}

/** Calls back with the signed-in member's months from that of one day to that of the other, now and on every change. */
export function listenStepMonths(
  from: Date,
  to: Date,
  callback: (months: Partial<MonthlyStatsDoc>[]) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const months = [toMonthKey(from), toMonthKey(to)];
  const name = [monthsPath(getCurrentUid() ?? ''), ...months].join('/');
  return listenToAll<Partial<MonthlyStatsDoc>>(name, queryMonths(months), callback, failed);
}
