import { type FormatOptions, format, formatDistance } from 'date-fns';
import { now } from '../clock/clock';
import { isDayKey, parseDayStart } from '../clock/days';
import { kvApi } from '../content/content-client';
import { dateLocaleFor } from './date-locales';
import { numberLocale } from './numbers';

export { dateLocaleFor };

type DateValue = Date | number | string | null | undefined;

const [day, year] = ['numeric', 'numeric'] as const;
const time = { hour: 'numeric', minute: 'numeric' } as const;

/** Screens name English patterns. What they ask for, other languages write in their own order. */
const PATTERNS: Record<string, Intl.DateTimeFormatOptions> = {
  'MMM d': { month: 'short', day },
  'MMM do': { month: 'short', day },
  'MMM d, yyyy': { month: 'short', day, year },
  'MMMM d, yyyy': { month: 'long', day, year },
  'MMMM yyyy': { month: 'long', year },
  'LLLL yyyy': { month: 'long', year },
  'EEEE, MMMM do': { weekday: 'long', month: 'long', day },
  'MMM do - h:mm a': { month: 'short', day, ...time },
  'h:mm a': time,
  'M/d/yy': { month: 'numeric', day, year: '2-digit' },
  'MM/dd/yyyy': { month: '2-digit', day: '2-digit', year },
  'MM/dd/yyyy h:mm a': { month: '2-digit', day: '2-digit', year, ...time },
};

const localPatterns = new Map<string, string>();

/** The pattern as the member's language has it. For a chart, which writes its dates itself. */
export function localPattern(pattern: string): string {
  const options = PATTERNS[pattern];
  const locale = numberLocale();
  if (!options || locale.startsWith('en')) return pattern;
  const key = `${locale} ${pattern}`;
  const known = localPatterns.get(key) ?? askPlatform(locale, options);
  localPatterns.set(key, known);
  return known;
}

/** The platform writes a date whose figures all have one digit, unless the language puts a zero before them. */
function askPlatform(locale: string, options: Intl.DateTimeFormatOptions): string {
  const widthOf = (letter: string, value: string) => letter.repeat(Math.min(value.length, 2));
  const word = { short: 'MMM', long: options.day ? 'MMMM' : 'LLLL' }[String(options.month)] ?? 'M';
  const letters: Partial<Record<Intl.DateTimeFormatPartTypes, (value: string) => string>> = {
    day: (value) => widthOf('d', value),
    month: (value) => (/^\d+$/.test(value) ? widthOf('M', value) : word),
    year: () => (options.year === '2-digit' ? 'yy' : 'yyyy'),
    weekday: () => 'EEEE',
    hour: (value) => widthOf(hasDayPeriod ? 'h' : 'H', value),
    minute: () => 'mm',
    dayPeriod: () => 'a',
  };
  const parts = new Intl.DateTimeFormat(locale, options).formatToParts(new Date(2026, 0, 2, 3, 4));
  const hasDayPeriod = parts.some(({ type }) => type === 'dayPeriod');
  return parts.map(({ type, value }) => letters[type]?.(value) ?? `'${value.replaceAll("'", "''")}'`).join('');
}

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
