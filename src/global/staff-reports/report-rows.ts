/** What the backend's `getReportData` is asked and answers. */

/** A member who worked out. */
export interface ParticipationRow {
  orgId: string;
}

/** How many of an organisation's members worked out. */
export interface ActiveUsersRow {
  orgId: string;
  /** Within so many months. */
  month_1: number;
  month_3: number;
  month_6: number;
  month_9: number;
  month_12: number;
  /** At least once, and at least three times. */
  first_workout: number;
  third_workout: number;
  /** In the last thirty days, and in the thirty before. */
  activeMembersCurrentPeriod: number;
  activeMembersPreviousPeriod: number;
}

/** One member's week. */
export interface WeeklyRow {
  /** Begins with the week's day, "yyyy-MM-dd". */
  wk: { value: string };
  uid: string;
  /** Truthy when the member took part in a challenge. */
  active_challenges?: unknown;
  minutes_this_week: number | string;
  workouts_this_week: number | string;
}

/** The licences that were in use when a week ended. */
export interface WeekEndRow {
  week_end_date: { value: string };
  totalActivatedRedemptions: number;
}

/** ISO times. */
export interface ReportRange {
  startDate: string;
  endDate: string;
}

export interface ReportRows {
  orgParticipation: ParticipationRow;
  orgActiveUsers: ActiveUsersRow;
  workoutsPerWeek: WeeklyRow;
  orgWeekEnd: WeekEndRow;
  /** A member's totals, in columns of the backend's choosing. */
  memberReport: Record<string, unknown>;
}

export type ReportType = keyof ReportRows;
