import type { Unsubscribe } from 'firebase/firestore';
import { toDayKey } from '../../../global/clock/days';
import type { Failed } from '../../../global/cloud/listen-to';
import { listenTogether } from '../../../global/cloud/listen-together';
import type { ReportDateRange } from '../../../global/date-range/date-range';
import { listenMemberLogs, type MemberLogs } from '../../../global/member-reports/member-logs';
import { type MemberFromLogs, membersOfReport } from '../../../global/member-reports/stats-from-logs';
import { type StepLogDoc, type StepTotals, sumSteps } from '../../../global/steps/step-log';
import { listenStepLogsInRange } from '../../../global/steps/step-log-queries';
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

/** Calls back with what a member did in a period, now and on every change. */
export const listenSummary = (
  uid: string,
  range: ReportDateRange,
  callback: (summary: Summary) => void,
  failed?: Failed,
): Unsubscribe =>
  listenTogether<{ logs: MemberLogs; days: StepLogDoc[] }>(
    {
      logs: (...ears) => listenMemberLogs(uid, range, ...ears),
      days: (...ears) => listenStepLogsInRange(toDayKey(range.startDate), toDayKey(range.endDate), ...ears),
    },
    ({ logs: { workouts, articles }, days }) =>
      callback({
        members: membersOfReport(uid, workouts.map(onOwnCalendar), articles.map(onOwnCalendar)),
        walked: sumSteps(days),
        logPages: Array.from({ length: Math.ceil(workouts.length / LOGS_PER_PAGE) }, (_, page) =>
          workouts.slice(page * LOGS_PER_PAGE, (page + 1) * LOGS_PER_PAGE),
        ),
      }),
    failed,
  );

export const logPageTitle = (index: number): string =>
  index ? translate('WORKOUT_LOGS_PAGE', { page: index + 1 }) : translate('WORKOUT_LOGS');
