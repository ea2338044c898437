import { collectionGroup, orderBy, type QueryConstraint, query, where } from 'firebase/firestore';
import { now } from '../clock/clock';
import { toMonthKey } from '../clock/days';
import { readFromCloud } from '../cloud/read';
import type { ReportDateRange } from '../date-range/date-range';
import type { StatsByUser } from '../member-reports/report-figures';
import { type StatsSnapshot, statsByUserFromStatsDocs } from '../member-reports/stats-from-months';
import { monthsOfLogs } from '../statistics/member-months';
import { database } from './org-documents';

/** The months that are over, by organisation and month. They hardly change, and they are most of what a report reads. */
const pastMonths = new Map<string, StatsSnapshot[]>();

/** The next report reads every month anew. */
export const forgetPastMonths = () => pastMonths.clear();

async function readMonths(orgId: string, period: string[], ...conditions: QueryConstraint[]) {
  const [first, last] = [period[0], period[period.length - 1]];
  const inPeriod = [where('monthYear', '>=', first), where('monthYear', '<=', last), orderBy('monthYear', 'desc')];
  const months = query(collectionGroup(database(), 'stats'), where('orgId', '==', orgId), ...conditions, ...inPeriod);
  return readFromCloud(months, (month): StatsSnapshot => {
    // The library builds the fields anew on every call.
    const fields = month.data();
    return { ref: month.ref, data: () => fields };
  });
}

/** What each member of the organisation did between two moments, both included. */
export async function queryOrgStats(orgId: string, fromMs: number, toMs: number): Promise<StatsByUser> {
  if (!(fromMs <= toMs)) return {};
  const months = monthsOfLogs(fromMs, toMs);
  const known = months.map((month) => pastMonths.get(`${orgId}/${month}`));
  const missing = months.filter((_, index) => !known[index]);
  const read = missing.length ? await readMonths(orgId, missing) : [];

  const documents = months.flatMap((month, index) => {
    const ofMonth = known[index] ?? read.filter((document) => document.data()?.monthYear === month);
    if (month < toMonthKey(now())) pastMonths.set(`${orgId}/${month}`, ofMonth);
    return ofMonth;
  });
  return statsByUserFromStatsDocs(documents, fromMs, toMs);
}

export const getOrgStatsForRange = (orgId: string, { startDate, endDate }: ReportDateRange) =>
  queryOrgStats(orgId, +startDate, +endDate);

/** Always read anew: a member's months move with the member from group to group. */
export async function getGroupStatsByUser(
  orgId: string,
  groupId: string,
  { startDate, endDate }: ReportDateRange,
): Promise<StatsByUser> {
  const inGroup = where('groups', 'array-contains', groupId);
  const documents = await readMonths(orgId, monthsOfLogs(startDate, endDate), inGroup);
  return statsByUserFromStatsDocs(documents, +startDate, +endDate);
}
