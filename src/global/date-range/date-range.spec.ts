/*
 * Checks periods and their titles under a set clock, in a time zone with summer time. The ranges
 * are compared as local wall-clock times, so a period that was counted in hours instead of
 * calendar days would show up as shifted.
 */
import { format } from 'date-fns';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { customRange, lastDaysRange, lastFullWeekRange, thisMonthRange } from './date-range';
import { formatDateRangeShort, formatDateRangeTitle } from './format-date-range';

beforeAll(() => {
  // In this zone 10 March 2024 has 23 hours and 3 November has 25.
  vi.stubEnv('TZ', 'America/New_York');
});
afterAll(() => {
  vi.unstubAllEnvs();
  setClock();
});

const lastSevenDays = () => lastDaysRange('last-7-days');
const oneDay = () => customRange('2024-11-03', '2024-11-03');

// The clocks go forward on 10 March and back on 3 November.
it.each([
  ['2024-03-10', lastSevenDays, '03-03 23:59:00.000', '03-10 23:59:00.000'],
  ['2024-11-03', lastSevenDays, '10-27 23:59:00.000', '11-03 23:59:00.000'],
  ['2024-11-20', oneDay, '11-03 00:00:00.000', '11-03 23:59:59.000'],
  ['2024-02-10', thisMonthRange, '02-01 00:00:00.000', '02-29 23:59:59.999'],
  ['2024-03-16', lastFullWeekRange, '03-03 00:00:00.000', '03-09 23:59:59.999'],
  ['2024-03-17', lastFullWeekRange, '03-10 00:00:00.000', '03-16 23:59:59.999'],
])('on %s a period keeps to the calendar (%#)', (day, makeRange, start, end) => {
  // Noon without an offset is read as local time, well away from both midnight and the change of
  // clocks. Seven days back from 10 March are 167 hours, from 3 November 169. A week runs from
  // Sunday to Saturday and counts only once it is over: Saturday the 16th still gets the 3rd to
  // the 9th.
  setClock(() => new Date(`${day}T12:00`).getTime());
  const range = makeRange();
  expect([range?.startDate, range?.endDate].map((date) => date && format(date, 'MM-dd HH:mm:ss.SSS'))).toEqual([
    start,
    end,
  ]);
});

it('makes no period of what is none', () => {
  expect(() => lastDaysRange('monthly')).toThrow('date range must be last-{x}-days');
  const [day, none] = ['2024-03-10', undefined];
  // An empty day, a word and a year such as 202 each leave the range undefined instead of
  // throwing, unlike an unknown name above.
  expect([customRange('', day), customRange(day, 'soon'), customRange('0202-03-10', day)]).toEqual([none, none, none]);
});

it('takes a year of two digits for one of this century', () => {
  expect(customRange('0024-01-01', '0024-03-10')).toEqual(customRange('2024-01-01', '2024-03-10'));
});

it('names a period by how it was made', () => {
  setClock(() => new Date(2024, 2, 10).getTime());
  // Seven days have no title of their own and are named by their two dates.
  expect([thisMonthRange(), lastDaysRange('last-30-days'), lastSevenDays()].map(formatDateRangeTitle)).toEqual([
    'March 2024',
    'LAST_THIRTY_DAYS',
    'Mar 3, 2024 - Mar 10, 2024',
  ]);
  // An invalid end date gives an empty short title, just as a missing range does.
  const broken = { ...lastSevenDays(), endDate: new Date(Number.NaN) };
  expect([lastSevenDays(), broken, undefined].map(formatDateRangeShort)).toEqual(['3/3/24 - 3/10/24', '', '']);
});
