import { memberReportColumnsStore } from '../../stores/report-columns';
import type { CsvRow } from '../csv/csv';
import type { Person } from '../organizations/org-members';
import type { MemberStats } from './report-figures';

/** A member, or somebody who is only invited and has no uid yet. The figures are missing until they have been read. */
export interface ReportMember extends Person, Partial<MemberStats> {
  uid: string | null;
  inviteId?: string;
  groups?: string[];
  lastSeenInApp?: number;
}

/** The ticked columns of each member. With a group column, a member has a row for each of their groups. */
export function buildReportRows(members: ReportMember[], groupNames: Record<string, string> = {}): CsvRow[] {
  const ticked = Object.entries(memberReportColumnsStore.columns).filter(([, { isChecked }]) => isChecked);
  const headers = new Map(ticked.map(([key, { name }]) => [key, name]));
  const cellsOf = (record: object): CsvRow =>
    Object.fromEntries(
      Object.entries(record).flatMap(([key, value]) => (headers.has(key) ? [[headers.get(key), value]] : [])),
    );

  if (!headers.has('groups') && !headers.has('groupName')) return members.map(cellsOf);
  return members.flatMap((member) =>
    (member.groups?.length ? member.groups : ['']).map((id) =>
      cellsOf({ ...member, groups: id, groupName: groupNames[id] ?? '' }),
    ),
  );
}
