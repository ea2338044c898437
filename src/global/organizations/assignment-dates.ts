import { todayDayKey } from '../clock/days';
import type { Assignment } from './organization';

type Dated = Pick<Assignment, 'dueDate'>;

/** An assignment is current until its due day has ended where the member is. */
export const isCurrentAssignment = ({ dueDate }: Dated): boolean => Boolean(dueDate && dueDate >= todayDayKey());

export const isPastDue = ({ dueDate }: Dated): boolean => Boolean(dueDate && dueDate < todayDayKey());

/** What is due next comes first. */
export const byDueDate = (a: Dated, b: Dated): number => (a.dueDate ?? '').localeCompare(b.dueDate ?? '');
