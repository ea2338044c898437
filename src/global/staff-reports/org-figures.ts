import type { LoadedOrganization } from '../organizations/organization';
import { sumOf } from '../utils/numbers';
import { containsText } from '../utils/texts';
import type { ActiveUsersRow, ParticipationRow, ReportRange } from './report-rows';

export type OrgTypeFilter = 'company' | 'education' | 'all';

/** An organisation with the activity of its members, as far as either has arrived. */
export type OrgEntry = { id: string } & Partial<Omit<LoadedOrganization, 'storedCredentials'> & ActiveUsersRow>;

const JUNE = 5;
const FRESH_FOR_MS = 12 * 60 * 60 * 1000;

/** Stands for a share of nothing. */
const DASH = '–';

/** Until June there is too little of this year to report on, so the last one comes along. */
export function defaultReportRange(today: Date): ReportRange {
  const year = today.getFullYear() - (today.getMonth() < JUNE ? 1 : 0);
  return { startDate: new Date(Date.UTC(year, 0, 1)).toISOString(), endDate: today.toISOString() };
}

export function joinActivity(organizations: LoadedOrganization[], activity: ActiveUsersRow[]): OrgEntry[] {
  const entries = new Map<string, OrgEntry>(
    organizations.map(({ storedCredentials: _names, ...org }) => [org.id, org]),
  );
  for (const row of activity) entries.set(row.orgId, { id: row.orgId, ...entries.get(row.orgId), ...row });
  return [...entries.values()];
}

export const orgsOfType = (orgs: OrgEntry[], orgType: OrgTypeFilter): OrgEntry[] =>
  orgs.filter((org) => orgType === 'all' || org.orgType === orgType);

export const searchOrgs = (orgs: OrgEntry[], text: string): OrgEntry[] =>
  orgs.filter(({ name }) => containsText(name, text));

/** An organisation that lacks one of its licence counts adds to neither, or the share would be off. */
export function sumOrgs(orgs: OrgEntry[], participation: ParticipationRow[]) {
  const licensed = orgs.filter(
    (org) => typeof org.totalActivatedRedemptions === 'number' && typeof org.totalAvailableRedemptions === 'number',
  );
  const ids = new Set(orgs.map(({ id }) => id));
  return {
    totalActivatedRedemptions: sumOf(licensed, (org) => org.totalActivatedRedemptions),
    totalAvailableRedemptions: sumOf(licensed, (org) => org.totalAvailableRedemptions),
    totalMembersParticipating: participation.filter(({ orgId }) => ids.has(orgId)).length,
  };
}

export const formatShare = (part: number, whole: number): string =>
  whole ? `${Math.round((part * 100) / whole)}%` : DASH;

/** The last thirty days against the thirty before, in percent of the current count. */
export function activityChange({ activeMembersCurrentPeriod, activeMembersPreviousPeriod }: Partial<ActiveUsersRow>) {
  const current = activeMembersCurrentPeriod ?? Number.NaN;
  const change = current - (activeMembersPreviousPeriod ?? Number.NaN);
  const percent = Math.floor((change * 100) / current) || 0;
  const text = Number.isFinite(percent) ? `${change > 0 ? '+' : ''}${percent}%` : DASH;
  if (change === 0) return { text, color: 'medium', icon: 'remove' };
  return change > 0 ? { text, color: 'success', icon: 'arrow-up' } : { text, color: 'danger', icon: 'arrow-down' };
}

export const hasExpired = ({ expiration }: OrgEntry, now: number): boolean => !!expiration && expiration <= now;

export const hasStaleFigures = ({ lastStatRefresh }: OrgEntry, now: number): boolean =>
  !!lastStatRefresh && now - lastStatRefresh > FRESH_FOR_MS;
