import { createStore } from '@stencil/store';
import type { StoredChallenge } from '../global/challenges/challenge';
import { today } from '../global/clock/clock';
import type { LoadedOrganization } from '../global/organizations/organization';
import { type ChallengeGroup, groupChallenges } from '../global/staff-reports/org-challenges';
import {
  defaultReportRange,
  joinActivity,
  type OrgEntry,
  type OrgTypeFilter,
  orgsOfType,
} from '../global/staff-reports/org-figures';
import type {
  ActiveUsersRow,
  ParticipationRow,
  ReportRange,
  WeekEndRow,
  WeeklyRow,
} from '../global/staff-reports/report-rows';

/** What staff chose for the reports across organisations, and what was read for them. Nothing means not read yet. */
export interface OrgReportState extends ReportRange {
  orgType: OrgTypeFilter;
  organizations: LoadedOrganization[] | undefined;
  orgActiveUsers: ActiveUsersRow[] | undefined;
  orgParticipationData: ParticipationRow[] | undefined;
  /** Those that start in the range, of every organisation. */
  challenges: StoredChallenge[] | undefined;
  /** By organisation. */
  orgWorkoutData: Record<string, WeeklyRow[] | undefined>;
  orgWeekEndData: Record<string, WeekEndRow[] | undefined>;
}

/** A reset also brings back the range that the first report began with. */
export const { state: orgReportState, reset: resetOrgReportState } = createStore<OrgReportState>({
  ...defaultReportRange(today()),
  orgType: 'company',
  organizations: undefined,
  orgActiveUsers: undefined,
  orgParticipationData: undefined,
  challenges: undefined,
  orgWorkoutData: {},
  orgWeekEndData: {},
});

// What follows from several answers is computed when asked for, so they may arrive in any order.

export const allOrgs = (): OrgEntry[] =>
  joinActivity(orgReportState.organizations ?? [], orgReportState.orgActiveUsers ?? []);

export const filteredOrgs = (): OrgEntry[] => orgsOfType(allOrgs(), orgReportState.orgType);

export const orgChallengeData = (): ChallengeGroup[] =>
  groupChallenges(orgReportState.challenges ?? [], filteredOrgs());
