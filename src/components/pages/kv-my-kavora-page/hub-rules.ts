import { isSameDay, startOfWeek, subWeeks } from 'date-fns';
import { now, today } from '../../../global/clock/clock';
import { toDayKey } from '../../../global/clock/days';
import { formatDateRangeLabel } from '../../../global/date-range/format-date-range';
import { formatDate } from '../../../global/translations/dates';
import { translate } from '../../../global/translations/translate';
import type { AllTimeStats } from '../../../global/user-doc/user-doc';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';

interface Range {
  start: Date;
  end: Date;
}

/** The backend counts the weeks only when a workout comes in, so a streak that has run out still has its number. */
export function getStreak(stats?: Partial<AllTimeStats>): string {
  if (!stats) return '';
  const { workoutStreakWeeks = 0, lastWorkoutTimestampMillis = 0 } = stats;
  const isAlive = lastWorkoutTimestampMillis > +startOfWeek(subWeeks(today(), 1));
  return workoutStreakWeeks > 0 && isAlive
    ? translate('COUNT_WEEK_STREAK', workoutStreakWeeks)
    : translate('START_STREAK');
}

/** The year to look back on, from 15 December until 16 January begins; else nothing. */
export function getYearInReviewYear(): number | undefined {
  const year = today().getFullYear();
  if (today() <= new Date(year, 0, 16)) return year - 1;
  return today() >= new Date(year, 11, 15) ? year : undefined;
}

/** By the calendar: the day on which clocks go back has 25 hours. */
export const isOneDay = ({ start, end }: Range): boolean => isSameDay(start, end);

export const rangeLabel = (range: Range) =>
  isOneDay(range) ? formatDate(range.start, 'MMMM d, yyyy') : formatDateRangeLabel(range.start, range.end);

export const getWorkoutDates = (logs: WorkoutLog[]): string[] => [
  ...new Set(logs.map(({ timestampMillis = 0 }) => toDayKey(timestampMillis))),
];

/** What stands in place of the logs of a range that has none. */
export function emptyRangeText(range: Range): { heading: string; note?: string; href?: string } {
  if (now() < +range.start) return { heading: translate('NO_WORKOUTS_FUTURE'), note: translate('NO_WORKOUTS_YET') };
  if (now() <= +range.end) {
    return { heading: translate('NO_WORKOUTS_TODAY'), note: translate('FIND_WORKOUT'), href: '/workout-library' };
  }
  return { heading: isOneDay(range) ? translate('NO_WORKOUTS_DAY') : translate('NO_WORKOUTS_MONTH') };
}
