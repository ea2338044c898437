/*
 * Checks how workout logs are turned into the figures of days, weeks, months and years.
 * computeUserStats takes a flat list of logs and reads today from the clock, so its tests set that
 * first. computeYearStats is given its year and the month documents, and picks out the logs
 * itself. Names of workouts come from a mocked content client, which builds them from the slug.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { computeUserStats, computeYearStats } from './compute-user-stats';

vi.mock('../content/content-client', () => ({
  kvApi: { workouts: { get: (slug: string) => ({ name: `Name of ${slug}` }) } },
}));

afterEach(() => setClock());

it('counts each log in the periods that it lies in', () => {
  // A Wednesday, and the first of its month.
  setClock(() => new Date(2024, 4, 1, 12).getTime());
  const log = (day: string, slug: string, minutesCompleted: number) => ({
    timestampMillis: new Date(`${day}T08:00`).getTime(),
    slug,
    minutesCompleted,
    calories: 10,
  });
  const stats = computeUserStats([
    log('2024-05-01', 'core', 30),
    log('2024-04-29', 'legs', 15),
    log('2024-04-29', 'legs', 4),
    log('2024-04-27', 'core', 5),
    log('2023-12-31', 'core', 60),
  ]);
  // Weeks begin on Sunday, so this one starts on 28 April and the log of the 27th falls in the
  // last. Its three logs last 49 minutes, an average of 16 after rounding. The year leaves out 31
  // December: 30 + 15 + 4 + 5 = 54 minutes. The 30, 15 and 5 each earn a medal, the 4 none.
  expect(stats).toMatchObject({
    today: { totalSessions: 1 },
    week: { totalSessions: 3, activeDays: 2, averageDuration: 16, mostPopularWorkoutName: 'Name of legs' },
    lastWeek: { totalSessions: 1 },
    month: { totalSessions: 1 },
    lastMonth: { totalSessions: 3 },
    year: { workoutTime: 54, caloriesBurned: 40, goldMedals: 1, silverMedals: 1, bronzeMedals: 1 },
  });
  expect(stats.yearMonthStats.map(({ totalSessions }) => totalSessions)).toEqual([0, 0, 0, 3, 1, 0, 0, 0, 0, 0, 0, 0]);
});

// A log with NaN still counts as a session but adds 0, since a single NaN would otherwise spoil
// the whole sum.
it('counts a log at the first moment of a period in that period, and a duration that is no number as none', () => {
  // A Sunday: day, week, month and year begin together.
  setClock(() => new Date(2023, 0, 1, 12).getTime());
  const timestampMillis = new Date(2023, 0, 1).getTime();
  const { today, week, month, year, lastWeek, lastMonth } = computeUserStats([
    { timestampMillis, minutesCompleted: 20, calories: 80 },
    { timestampMillis, minutesCompleted: Number.NaN, calories: Number.NaN },
  ]);
  for (const period of [today, week, month, year]) {
    expect(period).toMatchObject({ totalSessions: 2, workoutTime: 20, caloriesBurned: 80 });
  }
  expect([lastWeek.totalSessions, lastMonth.totalSessions]).toEqual([0, 0]);
});

// "Earlier" means earlier in the fixed list of types, not in the logs: cardio wins although yoga
// was logged first. Pilates isn't on that list, so one studio class beats two of it. If no listed
// type was logged, all counts are 0 and the first, strength, is named; a year without logs names
// none.
it.each([
  [['yoga', 'cardio', 'cardio', 'yoga'], 'cardio'],
  [['pilates', 'pilates', 'studio'], 'studio'],
  [['assessment', undefined], 'strength'],
  [[], undefined],
])('names the favourite type of a year of %j: a tie goes to the earlier one', (types, mostPopularType) => {
  const logs = types.map((type) => ({ timestampMillis: +new Date(2023, 5), type }));
  const { stats } = computeYearStats(2023, { '2023-06': { workoutLogs: Object.fromEntries(logs.entries()) } });
  expect(stats.mostPopularType).toBe(mostPopularType);
});

// Workouts have no fixed list, so here the order of the logs decides: legs and arms both come
// twice, and legs came first.
it('names the favourite workout of a year: a tie goes to the first', () => {
  const logs = ['legs', 'arms', 'legs', 'arms'].map((slug) => ({ timestampMillis: +new Date(2023, 5), slug }));
  const { stats } = computeYearStats(2023, { '2023-06': { workoutLogs: Object.fromEntries(logs.entries()) } });
  expect(stats.mostPopularWorkoutName).toBe('Name of legs');
});

it('takes for a year what lies in it, though its last evening is filed under the next', () => {
  const at = (...moment: [number, number, number, number]) => ({
    timestampMillis: +new Date(...moment),
    minutesCompleted: 10,
  });
  const day = { stepCount: 500, distanceMeters: 400 };
  // Workouts go by their moment, so the one at 23:00 on 31 December 2025 counts though it is filed
  // under 2026-01. Steps go by their day key, which leaves only those of 1 January 2025.
  const { stats, walked } = computeYearStats(2025, {
    '2024-12': { workoutLogs: { before: at(2024, 11, 31, 23) }, stepLogs: { '2024-12-31': day } },
    '2025-01': { workoutLogs: { first: at(2025, 0, 1, 0) }, stepLogs: { '2025-01-01': day } },
    '2026-01': { workoutLogs: { last: at(2025, 11, 31, 23) }, stepLogs: { '2026-01-01': day } },
  });
  expect([stats.totalSessions, walked.stepCount]).toEqual([2, 500]);
});
