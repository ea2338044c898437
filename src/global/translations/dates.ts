import { type FormatOptions, format, formatDistance } from 'date-fns';
import { now } from '../clock/clock';
import { isDayKey, parseDayStart } from '../clock/days';
import { kvApi } from '../content/content-client';
import { dateLocaleFor } from './date-locales';

export { dateLocaleFor };

type DateValue = Date | number | string | null | undefined;

/** Screens name English patterns. German has the day before the month, and counts the hours to 24. */
const GERMAN_PATTERNS: Record<string, string> = {
  'MMM d': 'd. MMM',
  'MMM do': 'd. MMM',
  'MMM d, yyyy': 'd. MMM yyyy',
  'MMMM d, yyyy': 'd. MMMM yyyy',
  'EEEE, MMMM do': 'EEEE, d. MMMM',
  'MMM do - h:mm a': 'd. MMM, H:mm',
  'M/d/yy': 'd.M.yy',
  'MM/dd/yyyy': 'dd.MM.yyyy',
  'MM/dd/yyyy h:mm a': 'dd.MM.yyyy, H:mm',
};

/** For a chart, which writes its dates itself. */
export const localPattern = (pattern: string): string =>
  (kvApi?.language === 'de' && GERMAN_PATTERNS[pattern]) || pattern;

/** Whether the member's language tells the time without "am" and "pm". */
export const countsHoursTo24 = (): boolean =>
  dateLocaleFor(kvApi?.language).formatLong.time({ width: 'short' }).includes('H');

/** A date in the member's language, by a pattern such as "MMM d, yyyy". Nothing for a missing or unusable date. */
export function formatDate(date: DateValue, pattern: string, options?: FormatOptions): string | undefined {
  return writeDate(date, (value, locale) => format(value, localPattern(pattern), { ...options, locale }));
}

/** How far away a date is in words, such as "3 days ago". */
export function relativeTimeFromNow(date: DateValue): string | undefined {
  return writeDate(date, (value, locale) => formatDistance(value, now(), { addSuffix: true, locale }));
}

function writeDate(
  date: DateValue,
  write: (date: Date | number | string, locale: ReturnType<typeof dateLocaleFor>) => string,
): string | undefined {
  if (date === null || date === undefined || date === '') return undefined;
  try {
    // Read as a moment, a day would begin in Greenwich, which west of it is the day before.
    const localDay = typeof date === 'string' && isDayKey(date) && parseDayStart(date);
    return write(localDay || date, dateLocaleFor(kvApi?.language));
  } catch (error) {
    console.debug('unusable date', date, error);
    return undefined;
  }
}
