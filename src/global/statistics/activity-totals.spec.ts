/*
 * Checks getMemberStatsInRange on the week from 28 April to 4 May 2030, whose days lie in two
 * month documents. Workouts are tested at the edges of the range, steps by their day keys. Only
 * the test of the daily average sets the clock, because that figure depends on which day is today.
 */
import { addHours, endOfWeek, startOfDay } from 'date-fns';
import { afterAll, expect, it } from 'vitest';
import { setClock } from '../clock/clock';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { getMemberStatsInRange } from './activity-totals';

afterAll(() => setClock());

// From Sunday, 28 April, into May.
const from = new Date(2030, 3, 28);
const to = endOfWeek(from);

it('counts the workouts of a week across two months, and none of the days around it', () => {
  const at = (moment: number) => ({ timestampMillis: moment, minutesCompleted: 7.5 }) as WorkoutLog;
  // The outer two logs miss the week by one millisecond each. The other two stand exactly on its
  // first and last moment and count: 2 × 7.5 = 15 minutes.
  const months = {
    '2030-04': { workoutLogs: { before: at(+from - 1), first: at(+from) } },
    '2030-05': { workoutLogs: { last: at(+to), after: at(+to + 1) } },
  };
  expect(getMemberStatsInRange(months, from, to)).toMatchObject({ workoutCount: 2, workoutMinutes: 15, stepCount: 0 });
});

it('takes the last day whole, also when that is given by its start', () => {
  const lastDay = startOfDay(to);
  const [noon, nextDay] = [12, 24].map((hours) => ({ timestampMillis: +addHours(lastDay, hours) }));
  const months = { '2030-05': { workoutLogs: { noon, nextDay } } };
  expect(getMemberStatsInRange(months, from, lastDay).workoutCount).toBe(1);
});

// With 1000 steps today the mean of three days is 5000, so the 7000 of the two finished days
// stands. With 9000 it is 23,000 / 3, or 7667, which is higher. The 50,000 steps of 27 April lie
// before the range.
it.each([
  [1000, 7000],
  [9000, 7667],
])('with %i steps so far today the daily average is %i', (stepsToday, dailyAverageSteps) => {
  setClock(() => new Date(2030, 4, 1, 12).getTime());
  const day = (stepCount: number) => ({ stepCount, distanceMeters: 100 });
  const months = {
    '2030-04': { stepLogs: { '2030-04-27': day(50_000), '2030-04-29': day(8000), '2030-04-30': day(6000) } },
    '2030-05': { stepLogs: { '2030-05-01': day(stepsToday) } },
  };
  expect(getMemberStatsInRange(months, from, to)).toMatchObject({
    stepCount: 14_000 + stepsToday,
    distanceMeters: 300,
    activeStepDays: 3,
    dailyAverageSteps,
  });
});
