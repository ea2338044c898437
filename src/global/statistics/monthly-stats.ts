import { collection, orderBy, query, type Unsubscribe, where } from 'firebase/firestore';
import { toMonthKey } from '../clock/days';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo } from '../cloud/listen-to';
import { readQuery } from '../cloud/read-query';
import type { MonthlyStatsDoc, StatsByMonth } from './member-stats';

function monthsBetween(from: string, to: string) {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb) return undefined;
  return query(
    collection(firestoreDb, 'users', uid, 'stats'),
    where('monthYear', '>=', from),
    where('monthYear', '<=', to),
    orderBy('monthYear', 'desc'),
  );
}

/** The member's months between two keys ("yyyy-MM"), both included, newest first. */
export async function fetchMonthlyStats(from: string, to: string): Promise<MonthlyStatsDoc[] | undefined> {
  const months = monthsBetween(from, to);
  return months && readQuery<MonthlyStatsDoc>(months);
}

/** Calls back with the member's months, from that of one date to that of the other, now and on every change. */
export function listenMonthlyStats(
  from: Date,
  to: Date,
  callback: (memberStats: StatsByMonth) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const months = monthsBetween(toMonthKey(from), toMonthKey(to));
  if (!months) return undefined;
  return listenTo<MonthlyStatsDoc>(
    months,
    (found) => callback(Object.fromEntries(found.map(({ id, ...month }) => [id, month]))),
    failed,
  );
}
