import { collection, orderBy, query, type Unsubscribe, where } from 'firebase/firestore';
import { toMonthKey } from '../clock/days';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenToAll } from '../cloud/listen-to';
import { readFromCloud } from '../cloud/read';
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

function queryMonths(from: Date, to: Date, uid = getCurrentUid()) {
  if (!uid || !firestoreDb) return undefined;
  return query(
    collection(firestoreDb, monthsPath(uid)),
    where('monthYear', '>=', toMonthKey(from)),
    where('monthYear', '<=', toMonthKey(to)),
    orderBy('monthYear', 'desc'),
  );
}

/** The months from that of one moment to that of the other, newest first: the signed-in member's unless told whose. */
export async function monthsBetween(from: Date, to: Date, uid?: string): Promise<Partial<MonthlyStatsDoc>[]> {
  const months = queryMonths(from, to, uid);
  return months ? readFromCloud<Partial<MonthlyStatsDoc>>(months) : [];
}

/** The logs between two moments, both included, from the months: one document in place of every log. */
export async function workoutLogsBetween(from: Date, to: Date, uid?: string): Promise<WorkoutLog[]> {
  return (await monthsBetween(from, to, uid))
    .flatMap(({ workoutLogs }) => Object.values(workoutLogs ?? {}))
    .filter(({ timestampMillis }) => timestampMillis && timestampMillis >= +from && timestampMillis <= +to);
}

/** Calls back with the signed-in member's months, now and on every change. For the range that every screen keeps. */
export function listenMonthlyStats(
  from: Date,
  to: Date,
  callback: (memberStats: StatsByMonth) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  return listenToAll<MonthlyStatsDoc>(
    monthsPath(getCurrentUid() ?? ''),
    queryMonths(from, to),
    (found) => callback(Object.fromEntries(found.map(({ id, ...month }) => [id, month]))),
    failed,
  );
}
