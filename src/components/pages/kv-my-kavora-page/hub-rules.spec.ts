/*
 * Pins down the edges of the hub's date rules by setting the clock to a fixed moment: when the
 * look back is offered, when a streak runs out, and how a calendar range is named when it has no
 * workouts.
 */
import { endOfDay } from 'date-fns';
import { afterEach, expect, it, vi } from 'vitest';
import { setClock } from '../../../global/clock/clock';
import { calendarRange, weeksOfMonth } from '../../shared/progress/kv-calendar/calendar-days';
import { emptyRangeText, getStreak, getYearInReviewYear, rangeLabel } from './hub-rules';

const at = (moment: string) => setClock(() => +new Date(moment));

// The clock and the time zone outlive a test, so both are put back.
afterEach(() => {
  setClock();
  vi.unstubAllEnvs();
});

it.each([
  ['2025-12-14T23:59', undefined],
  ['2025-12-15T00:00', 2025],
  ['2026-01-01T00:00', 2025],
  ['2026-01-16T00:00', 2025],
  ['2026-01-16T00:00:00.001', undefined],
])('at %s offers to look back on %s', (moment, year) => {
  at(moment);
  expect(getYearInReviewYear()).toBe(year);
});

// 20 September 2025 is a Saturday. The week before began on Sunday the 7th at midnight, and a
// workout has to be later than that moment, if only by a millisecond.
it.each([
  [4, '2025-09-07T00:00', 'START_STREAK'],
  [4, '2025-09-07T00:00:00.001', 'COUNT_WEEK_STREAK'],
  [0, '2025-09-20T08:00', 'START_STREAK'],
])('words a streak of %i weeks, last kept up at %s, as %s', (workoutStreakWeeks, last, text) => {
  at('2025-09-20T12:00');
  expect(getStreak({ workoutStreakWeeks, lastWorkoutTimestampMillis: +new Date(last) })).toBe(text);
});

it.each([
  [new Date(2025, 8), undefined, 'Aug 31 - Oct 4, 2025', 'NO_WORKOUTS_TODAY'],
  [new Date(2025, 6), undefined, 'Jun 29 - Aug 2, 2025', 'NO_WORKOUTS_MONTH'],
  [new Date(2025, 8), new Date(2025, 7, 31), 'August 31, 2025', 'NO_WORKOUTS_DAY'],
  [new Date(2025, 8), new Date(2025, 8, 21), 'September 21, 2025', 'NO_WORKOUTS_FUTURE'],
])('names the range of %s with the day %s, and says that it is empty', (month, day, label, text) => {
  at('2025-09-20T12:00');
  const range = calendarRange(month, day);
  expect([rangeLabel(range), emptyRangeText(range).heading]).toEqual([label, text]);
});

it('takes the day on which clocks go back for one day', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  at('2025-11-20T12:00');
  const start = new Date(2025, 9, 26);
  const range = { start, end: endOfDay(start) };
  expect(+range.end - +start).toBeGreaterThan(24 * 60 * 60 * 1000);
  expect([rangeLabel(range), emptyRangeText(range).heading]).toEqual(['October 26, 2025', 'NO_WORKOUTS_DAY']);
});

// February 2026 fills four weeks exactly from a Sunday; March 2025 begins on a Saturday and
// reaches into a sixth.
it('gives a month four to six rows', () => {
  const months = [new Date(2026, 1), new Date(2025, 8), new Date(2025, 2)];
  expect(months.map((month) => weeksOfMonth(month).length)).toEqual([4, 5, 6]);
});
