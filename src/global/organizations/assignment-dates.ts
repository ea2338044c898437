import { isValid } from 'date-fns';
import { isDayKey, parseDayStart, todayDayKey } from '../clock/days';
import { formatDate } from '../translations/dates';
import type { Assignment } from './organization';

type Dated = Pick<Assignment, 'dueDate'>;

/** An assignment is current until its due day has ended where the member is. */
export const isCurrentAssignment = ({ dueDate }: Dated): boolean => Boolean(dueDate && dueDate >= todayDayKey());

export const isPastDue = ({ dueDate }: Dated): boolean => Boolean(dueDate && dueDate < todayDayKey());

/** A day, or the local day of an ISO time. */
export function formatAssignmentDay(text: string | undefined, pattern = 'MMM d, yyyy'): string {
  const date = isDayKey(text) ? parseDayStart(text) : new Date(text ?? '');
  return (date && isValid(date) && formatDate(date, pattern)) || '';
}
