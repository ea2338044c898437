import { afterEach, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { fetchWorkoutLogsFromStats } from '../workout-logs/workout-log-store';
import { computeUserStats } from './compute-user-stats';

vi.mock('../workout-logs/workout-log-store', () => ({ fetchWorkoutLogsFromStats: vi.fn() }));
vi.mock('../content/content-client', () => ({
  kvApi: { workouts: { get: (slug: string) => ({ name: `Name of ${slug}` }) } },
}));

afterEach(() => setClock());

it('counts each log in the periods that it lies in', async () => {
  // A Wednesday, and the first of its month.
  setClock(() => new Date(2024, 4, 1, 12).getTime());
  const log = (day: string, slug: string, minutesCompleted: number) => ({
    timestampMillis: new Date(`${day}T08:00`).getTime(),
    slug,
    minutesCompleted,
    calories: 10,
  });
  vi.mocked(fetchWorkoutLogsFromStats).mockResolvedValue([
    log('2024-05-01', 'core', 30),
    log('2024-04-29', 'legs', 15),
    log('2024-04-29', 'legs', 4),
    log('2024-04-27', 'core', 5),
    log('2023-12-31', 'core', 60),
  ]);

  const stats = await computeUserStats();
  expect(stats).toMatchObject({
    today: { totalSessions: 1 },
    week: { totalSessions: 3, activeDays: 2, averageDuration: 16, mostPopularWorkoutName: 'Name of legs' },
    lastWeek: { totalSessions: 1 },
    month: { totalSessions: 1 },
    lastMonth: { totalSessions: 3 },
    year: { workoutTime: 54, caloriesBurned: 40, goldMedals: 1, silverMedals: 1, bronzeMedals: 1 },
  });
  expect(stats?.yearMonthStats.map(({ totalSessions }) => totalSessions)).toEqual([0, 0, 0, 3, 1, 0, 0, 0, 0, 0, 0, 0]);
});
