import {
  addDays,
  eachDayOfInterval,
  eachWeekOfInterval,
  endOfDay,
  endOfMonth,
  endOfWeek,
  startOfDay,
  startOfMonth,
  startOfWeek,
} from 'date-fns';
import { toDayKey } from '../../../../global/clock/days';

/** What the calendar shows: the whole grid of a month, or the one day that is selected in it. */
export interface CalendarChangeDetail {
  start: Date;
  end: Date;
  /** A day of the month that is shown. */
  viewDate: Date;
  selectedDate?: Date;
}

export function calendarRange(viewDate: Date, selectedDate?: Date): CalendarChangeDetail {
  const start = selectedDate ? startOfDay(selectedDate) : startOfWeek(startOfMonth(viewDate));
  const end = selectedDate ? endOfDay(selectedDate) : endOfWeek(endOfMonth(viewDate));
  return { start, end, viewDate, selectedDate };
}

export const daysOfWeek = (day: Date): Date[] => eachDayOfInterval({ start: startOfWeek(day), end: endOfWeek(day) });

/** Four to six rows of seven days, Sunday first. */
export const weeksOfMonth = (viewDate: Date): Date[][] => eachWeekOfInterval(calendarRange(viewDate)).map(daysOfWeek);

/** Whether a day has a mark, and whether the days before and after it do: neighbours join into a band. */
export function marksOf(day: Date, workoutDates: string[]) {
  const isActive = (offset: number) => workoutDates.includes(toDayKey(addDays(day, offset)));
  return { active: isActive(0), before: isActive(-1), after: isActive(1) };
}
