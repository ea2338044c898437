import { collectionGroup, orderBy, type QueryDocumentSnapshot, query, where } from 'firebase/firestore';
import { type Failed, listenToAll } from '../cloud/listen-to';
import { readFromCloud } from '../cloud/read';
import type { ReportDateRange } from '../date-range/date-range';
import type { StatsByUser } from '../member-reports/report-figures';
import { type StatsSnapshot, statsByUserFromStatsDocs } from '../member-reports/stats-from-months';
import { monthsOfLogs } from '../statistics/member-months';
import { database } from './org-documents';

/** In a large organisation somebody trains every second, and all figures are summed anew for it. */
const REST_MS = 10_000;

/** The months of an organisation's members, or of a group's: they move with the member from group to group. */
function monthsOf(orgId: string, { startDate, endDate }: ReportDateRange, groupId?: string) {
  const months = monthsOfLogs(startDate, endDate);
  return query(
    collectionGroup(database(), 'stats'),
    where('orgId', '==', orgId),
    ...(groupId ? [where('groups', 'array-contains', groupId)] : []),
    where('monthYear', '>=', months[0]),
    where('monthYear', '<=', months[months.length - 1]),
    orderBy('monthYear', 'desc'),
  );
}

function toMonth(found: QueryDocumentSnapshot): StatsSnapshot {
  // The library builds the fields anew on every call.
  const fields = found.data();
  return { ref: { path: found.ref.path }, data: () => fields };
}

const figuresOf = (months: StatsSnapshot[], { startDate, endDate }: ReportDateRange): StatsByUser =>
  statsByUserFromStatsDocs(months, +startDate, +endDate);

/** What each member of the organisation did in the period, for a file. */
export const getOrgStatsForRange = async (orgId: string, range: ReportDateRange): Promise<StatsByUser> =>
  figuresOf(await readFromCloud(monthsOf(orgId, range), toMonth), range);

/** The same for a screen, now and whenever it changes: phones deliver workouts late, also into months that are over. */
export function listenOrgStats(
  { orgId, groupId }: { orgId: string; groupId?: string },
  range: ReportDateRange,
  callback: (stats: StatsByUser) => void,
  failed?: Failed,
) {
  const [first, ...others] = monthsOfLogs(range.startDate, range.endDate);
  const name = ['stats', orgId, groupId, first, others.at(-1)].join('/');
  const answered = (months: StatsSnapshot[]) => callback(figuresOf(months, range));
  return listenToAll(name, monthsOf(orgId, range, groupId), answered, failed, { toItem: toMonth, restMs: REST_MS });
}
