import { toDayKey } from '../../../global/clock/days';
import type { ReportDateRange } from '../../../global/date-range/date-range';
import { getMemberLearningLibraryLogs } from '../../../global/member-reports/member-logs';
import { type MemberFromLogs, membersOfReport } from '../../../global/member-reports/stats-from-logs';
import type { StepTotals } from '../../../global/steps/step-log';
import { sumStepsInRange } from '../../../global/steps/step-log-queries';
import { translate } from '../../../global/translations/translate';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';

const LOGS_PER_PAGE = 20;

/** All that is shown and exported of a period. It arrives as one, so no part of another period can stand in it. */
export interface Summary {
  /** The member, or nobody when they did nothing. */
  members: MemberFromLogs[];
  walked: StepTotals;
  /** The workouts, newest first. Articles count in the figures but aren't listed. */
  logPages: WorkoutLog[][];
}

/** The day of its moment, under which the rows stand too. */
const onOwnCalendar = (log: WorkoutLog): WorkoutLog => ({ ...log, createdOn: undefined });

/** With the workouts of the period, newest first. */
export async function readSummary(uid: string, range: ReportDateRange, workouts: WorkoutLog[]): Promise<Summary> {
  const [articles, walked] = await Promise.all([
    getMemberLearningLibraryLogs(uid, +range.startDate, +range.endDate),
    sumStepsInRange(toDayKey(range.startDate), toDayKey(range.endDate), uid),
  ]);
  return {
    members: membersOfReport(uid, workouts.map(onOwnCalendar), articles.map(onOwnCalendar)),
    walked,
    logPages: Array.from({ length: Math.ceil(workouts.length / LOGS_PER_PAGE) }, (_, page) =>
      workouts.slice(page * LOGS_PER_PAGE, (page + 1) * LOGS_PER_PAGE),
    ),
  };
}

export const logPageTitle = (index: number): string =>
  index ? translate('WORKOUT_LOGS_PAGE', { page: index + 1 }) : translate('WORKOUT_LOGS');
