import {
  differenceInCalendarDays,
  endOfDay,
  endOfMonth,
  endOfWeek,
  set,
  startOfMonth,
  startOfWeek,
  subDays,
  subWeeks,
} from 'date-fns';
import { today } from '../clock/clock';
import { isDayKey, parseDayEnd, parseDayStart } from '../clock/days';

const PRESET_DAYS = [7, 30, 90] as const;

type PresetDays = (typeof PRESET_DAYS)[number];

export type DateRangeKey = `last-${PresetDays}-days` | 'monthly' | 'custom' | 'all';

/** The period of a report, both moments included. It is never changed: another period is another record. */
export interface ReportDateRange {
  readonly startDate: Date;
  readonly endDate: Date;
  /** How the period was made. */
  readonly range: DateRangeKey;
}

/** From 23:59 to 23:59 tonight. Steps count by whole days, so they cover one day more than the logs. */
export function lastNDaysRange(days: PresetDays): ReportDateRange {
  const endDate = set(today(), { hours: 23, minutes: 59, seconds: 0, milliseconds: 0 });
  return { startDate: subDays(endDate, days), endDate, range: `last-${days}-days` };
}

export const lastThirtyDaysRange = (): ReportDateRange => lastNDaysRange(30);

export function lastDaysRange(key: DateRangeKey): ReportDateRange {
  const days = PRESET_DAYS.find((preset) => key === `last-${preset}-days`);
  if (!days) throw new Error('date range must be last-{x}-days');
  return lastNDaysRange(days);
}

/** The last days up to now, where that was chosen; any other period stays. */
export const renewedRange = (range: ReportDateRange): ReportDateRange =>
  range.range.startsWith('last-') ? lastDaysRange(range.range) : range;

export const monthRange = (date: Date): ReportDateRange => ({
  startDate: startOfMonth(date),
  endDate: endOfMonth(date),
  range: 'monthly',
});

export const thisMonthRange = (): ReportDateRange => monthRange(today());

/** Everything since statistics have been kept, today included. */
export const allTimeRange = (): ReportDateRange => ({
  startDate: new Date(Date.UTC(2020, 0, 2)),
  endDate: endOfDay(today()),
  range: 'all',
});

/** Sunday to Saturday of the week before this one. */
export function lastFullWeekRange(): ReportDateRange {
  const weekAgo = subWeeks(today(), 1);
  return { startDate: startOfWeek(weekAgo), endDate: endOfWeek(weekAgo), range: 'custom' };
}

/** Nobody has logged anything before. */
const FIRST_YEAR = '2000';

/** A browser's field takes the "26" that people type for the year 26. */
const withCentury = (day?: string | null) => day?.replace(/^00/, '20');

/** Whole days, given as "yyyy-MM-dd". Nothing while one of them is missing, no day, or of a year that is half typed. */
export function customRange(firstDay?: string | null, lastDay?: string | null): ReportDateRange | undefined {
  const [first, last] = [withCentury(firstDay), withCentury(lastDay)];
  const [startDate, endDate] = [parseDayStart(first), parseDayEnd(last)];
  if (!startDate || !endDate || ![first, last].every((day) => isDayKey(day) && day >= FIRST_YEAR)) return undefined;
  return { startDate, endDate, range: 'custom' };
}

/** The first and the last day count. */
export const daysInRange = ({ startDate, endDate }: ReportDateRange): number =>
  differenceInCalendarDays(endDate, startDate) + 1;

export const dateRangesEqual = (a: ReportDateRange, b: ReportDateRange): boolean =>
  +a.startDate === +b.startDate && +a.endDate === +b.endDate && a.range === b.range;
