import type { ReportDateRange } from '../../../global/date-range/date-range';
import { getMemberLearningLibraryLogs, getMemberWorkoutLogs } from '../../../global/member-reports/member-logs';
import { type PeriodTotals, readPeriodTotals } from '../../../global/member-reports/period-totals';
import { buildMemberFromLogs, type MemberFromLogs } from '../../../global/member-reports/stats-from-logs';
import { translate } from '../../../global/translations/translate';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';

const LOGS_PER_PAGE = 20;

/** All that is shown and exported of a period. It arrives as one, so no part of another period can stand in it. */
export interface Summary {
  /** The member, or nobody when they did nothing. */
  members: MemberFromLogs[];
  totals: PeriodTotals;
  /** The workouts, newest first. Articles count in the figures but aren't listed. */
  logPages: WorkoutLog[][];
}

export async function readSummary(uid: string, range: ReportDateRange): Promise<Summary> {
  const [workouts, articles, totals] = await Promise.all([
    getMemberWorkoutLogs(uid, +range.startDate, +range.endDate),
    getMemberLearningLibraryLogs(uid, +range.startDate, +range.endDate),
    readPeriodTotals(uid, range),
  ]);
  return {
    members: workouts.length || articles.length ? [buildMemberFromLogs(uid, workouts, articles)] : [],
    totals,
    logPages: Array.from({ length: Math.ceil(workouts.length / LOGS_PER_PAGE) }, (_, page) =>
      workouts.slice(page * LOGS_PER_PAGE, (page + 1) * LOGS_PER_PAGE),
    ),
  };
}

export const logPageTitle = (index: number): string =>
  index ? translate('WORKOUT_LOGS_PAGE', { page: index + 1 }) : translate('WORKOUT_LOGS');
