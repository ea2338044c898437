import { format } from 'date-fns';
import { collection, orderBy, query, type Unsubscribe, where } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo } from '../cloud/listen-to';
import { getCurrentUid } from '../user-doc/user-doc-writes';
import type { MemberStats, MonthlyStatsDoc } from './member-stats';

/** Calls back with the member's months, from that of one date to that of the other, now and on every change. */
export function listenMonthlyStats(
  from: Date,
  to: Date,
  callback: (memberStats: MemberStats) => void,
  failed?: Failed,
): Unsubscribe | undefined {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb) return undefined;
  const months = query(
    collection(firestoreDb, 'users', uid, 'stats'),
    where('monthYear', '>=', format(from, 'yyyy-MM')),
    where('monthYear', '<=', format(to, 'yyyy-MM')),
    orderBy('monthYear', 'desc'),
  );
  return listenTo<MonthlyStatsDoc>(
    months,
    (found) => callback(Object.fromEntries(found.map(({ id, ...month }) => [id, month]))),
    failed,
  );
}
