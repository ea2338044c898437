import { toDayKey } from '../clock/days';
import type { ReportDateRange } from '../date-range/date-range';
import { workoutLogsBetween } from '../statistics/member-months';
import type { StepTotals } from '../steps/step-log';
import { sumStepsInRange } from '../steps/step-log-queries';
import { sumOf } from '../utils/numbers';

/** What a member's summary card shows beyond the figures that their logs fold into. */
export interface PeriodTotals extends StepTotals {
  /** From the monthly statistics, like those of the goal rings. */
  workoutMinutes: number;
}

export async function readPeriodTotals(uid: string, { startDate, endDate }: ReportDateRange): Promise<PeriodTotals> {
  const [walked, logs] = await Promise.all([
    sumStepsInRange(toDayKey(startDate), toDayKey(endDate), uid),
    workoutLogsBetween(startDate, endDate, uid),
  ]);
  return { ...walked, workoutMinutes: sumOf(logs, (log) => log.minutesCompleted) };
}
