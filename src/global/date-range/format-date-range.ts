import { format } from 'date-fns';
import { formatDate } from '../translations/dates';
import { translate } from '../translations/translate';
import type { ReportDateRange } from './date-range';

const fromTo = (start: Date, end: Date, pattern: string) => `${format(start, pattern)} - ${format(end, pattern)}`;

/** The heading of a report. Its dates are English in every language. */
export function formatDateRangeTitle({ startDate, endDate, range }: ReportDateRange): string {
  if (range === 'monthly') return format(startDate, 'MMMM yyyy');
  if (range === 'last-30-days') return translate('LAST_THIRTY_DAYS');
  return fromTo(startDate, endDate, 'MMM d, yyyy');
}

/** Such as "3/3/24 - 3/9/24"; empty without two usable dates. */
export function formatDateRangeShort(range?: Partial<ReportDateRange> | null): string {
  if (!range?.startDate || !range.endDate) return '';
  try {
    return fromTo(range.startDate, range.endDate, 'M/d/yy');
  } catch (error) {
    console.error('Error formatting date range:', error);
    return '';
  }
}

/** Such as "Dec 28 - Jan 3, 2026", in the member's language. */
export const formatDateRangeLabel = (from: Date | number, to: Date | number): string =>
  `${formatDate(from, 'MMM d')} - ${formatDate(to, 'MMM d, yyyy')}`;
