import { format } from 'date-fns';
import { today } from './clock';

/** Days are kept as "yyyy-MM-dd" of the local calendar. */
export const toDayKey = (date: Date | number): string => format(date, 'yyyy-MM-dd');

/** A day that exists. Members write days too, and nothing can be counted by a 30 February or a month 99. */
export const isDayKey = (text?: string | null): text is string =>
  /^\d{4}-\d{2}-\d{2}$/.test(text ?? '') && new Date(String(text)).getUTCDate() === Number(text?.slice(-2));

export const toMonthKey = (date: Date | number): string => format(date, 'yyyy-MM');

export const todayDayKey = (): string => toDayKey(today());

/** The first moment of a day given as year, month and day; null without one. */
export function parseDayStart(text?: string | null): Date | null {
  if (!text) return null;
  const [year, month, day] = text.split(/\D/).map(Number);
  return new Date(year, month - 1, day);
}

/** The last second of the day. */
export function parseDayEnd(text?: string | null): Date | null {
  const date = parseDayStart(text);
  date?.setHours(23, 59, 59);
  return date;
}

/** Such as "2024-05-01T18:30:00+02:00", and "Z" for the offset at UTC. */
export const toLocalIsoWithOffset = (date: Date = today()): string => format(date, "yyyy-MM-dd'T'HH:mm:ssXXX");
