import { type FormatOptions, format, formatDistance } from 'date-fns';
import { now } from '../clock/clock';
import { kvApi } from '../content/content-client';
import { dateLocaleFor } from './date-locales';

export { dateLocaleFor };

type DateValue = Date | number | string | null | undefined;

/** A date in the member's language, by a pattern such as "d MMMM yyyy". Nothing for a missing or unusable date. */
export function formatDate(date: DateValue, pattern: string, options?: FormatOptions): string | undefined {
  return writeDate(date, (value, locale) => format(value, pattern, { ...options, locale }));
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
    return write(date, dateLocaleFor(kvApi?.language));
  } catch (error) {
    console.debug('unusable date', date, error);
    return undefined;
  }
}
