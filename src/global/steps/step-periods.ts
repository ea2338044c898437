import {
  addMonths,
  addWeeks,
  addYears,
  endOfMonth,
  endOfWeek,
  endOfYear,
  startOfMonth,
  startOfWeek,
  startOfYear,
} from 'date-fns';
import { toDayKey } from '../clock/days';
import type { Failed } from '../cloud/listen-to';
import { listenStepMonths, type MonthlyStatsDoc } from '../statistics/member-months';
import { roundToTenth, sumOf } from '../utils/numbers';
import { stepChartValue } from './step-charts';
import type { StepEntry } from './step-log';
import { listenStepLogsInRange } from './step-log-queries';
import type { StepSegment, StepView } from './step-views';

/** The week, month or year around a day. */
export interface StepPeriod {
  segment: StepSegment;
  anchor: Date;
  start: Date;
  end: Date;
}

export interface PeriodSteps {
  /** A bar each, oldest first: the days, or the months of a year. */
  entries: StepEntry[];
  /** The days that have data. */
  days: StepEntry[];
}

const SEGMENTS = {
  week: { startOf: startOfWeek, endOf: endOfWeek, add: addWeeks },
  month: { startOf: startOfMonth, endOf: endOfMonth, add: addMonths },
  year: { startOf: startOfYear, endOf: endOfYear, add: addYears },
};

export function stepPeriod(segment: StepSegment, anchor: Date): StepPeriod {
  return { segment, anchor, start: SEGMENTS[segment].startOf(anchor), end: SEGMENTS[segment].endOf(anchor) };
}

export const shiftStepPeriod = ({ segment, anchor }: StepPeriod, by: number): StepPeriod =>
  stepPeriod(segment, SEGMENTS[segment].add(anchor, by));

const oldestFirst = (entries: StepEntry[]) => [...entries].sort((a, b) => a.stepDay.localeCompare(b.stepDay));

/**
 * Calls back with the member's steps of a period, now and on every change. Longer periods come from the monthly
 * statistics: one document in place of thirty.
 */
export function listenPeriodSteps(
  { segment, start, end }: StepPeriod,
  callback: (steps: PeriodSteps) => void,
  failed?: Failed,
): (() => void) | undefined {
  if (segment === 'week') {
    const answered = (days: StepEntry[]) => callback({ days, entries: oldestFirst(days) });
    return listenStepLogsInRange(toDayKey(start), toDayKey(end), answered, failed);
  }
  return listenStepMonths(start, end, (months) => callback(stepsOfMonths(months, segment)), failed);
}

function stepsOfMonths(months: Partial<MonthlyStatsDoc>[], segment: StepSegment): PeriodSteps {
  const days = months.flatMap(({ stepLogs }) =>
    Object.entries(stepLogs ?? {}).map(([stepDay, walked]) => ({ ...walked, stepDay })),
  );
  const monthTotals = months.map((month) => ({
    stepDay: `${month.monthYear}-01`,
    stepCount: month.stepCountTotal,
    distanceMeters: month.distanceMetersTotal,
  }));
  return { days, entries: oldestFirst(segment === 'year' ? monthTotals : days) };
}

/** The total is that of the values that the days show, and the average is one of the days that have data. */
export function stepFigures(view: StepView, days: StepEntry[], unit?: string | null) {
  const total = roundToTenth(sumOf(days, (day) => stepChartValue(view, day, unit)));
  return { total, dailyAverage: days.length && Math.round(total / days.length) };
}
