/*
 * Words a report's period for display, as a heading, a compact form or a label, with formatDate
 * writing the dates.
 */
import { isValid } from 'date-fns';
import { formatDate } from '../translations/dates';
import { translate } from '../translations/translate';
import type { ReportDateRange } from './date-range';

const fromTo = (start: Date, end: Date, pattern: string) =>
  `${formatDate(start, pattern)} - ${formatDate(end, pattern)}`;

/** The heading of a report. */
export function formatDateRangeTitle({ startDate, endDate, range }: ReportDateRange): string {
  // The first day is enough to name the month: March 1 to 31 gives "March 2024".
  if (range === 'monthly') return formatDate(startDate, 'MMMM yyyy') ?? '';
  // Periods of 7 and 90 days have no such phrase and show their dates.
  if (range === 'last-30-days') return translate('LAST_THIRTY_DAYS');
  return fromTo(startDate, endDate, 'MMM d, yyyy');
}

/** Such as "3/3/24 - 3/9/24"; empty without two usable dates. */
export function formatDateRangeShort(range?: Partial<ReportDateRange> | null): string {
  const { startDate, endDate } = range ?? {};
  // An invalid Date is still truthy, hence isValid as well.
  return startDate && endDate && isValid(startDate) && isValid(endDate) ? fromTo(startDate, endDate, 'M/d/yy') : '';
}

/** Such as "Dec 28 - Jan 3, 2026", in the member's language. */
export const formatDateRangeLabel = (from: Date | number, to: Date | number): string =>
  `${formatDate(from, 'MMM d')} - ${formatDate(to, 'MMM d, yyyy')}`;
