/*
 * Checks that a period's logs are found even when they are filed under a neighbouring month. Month
 * documents are written to a fake Firestore, read back through listenMonthlyStats and narrowed
 * down by logsOfMonths.
 */
import { expect, it, vi } from 'vitest';
import { doc, setDoc } from '../cloud/testing/fake-firestore';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { listenMonthlyStats, logsOfMonths } from './member-months';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'anna' } } }));

function logsBetween(from: Date, to: Date): WorkoutLog[] {
  let logs: WorkoutLog[] = [];
  // The listener is stopped at once, so this relies on the fake store answering before
  // listenMonthlyStats returns.
  listenMonthlyStats(from, to, (months) => (logs = logsOfMonths(Object.values(months), from, to)))?.();
  return logs;
}

it('finds a log in the month under which another clock has filed it', async () => {
  const file = (monthYear: string, id: string, moment: Date) =>
    setDoc(doc({}, 'users', 'anna', 'stats', monthYear), {
      monthYear,
      workoutLogs: { [id]: { id, timestampMillis: +moment } },
    });
  // A log of 1 December filed under November: it is found because the months are sought from a day
  // before the period to a day after it.
  await file('2025-11', 'before a flight east', new Date(2025, 11, 1, 2));
  await file('2025-12', 'at home', new Date(2025, 11, 20));
  await file('2026-01', 'before a flight west', new Date(2025, 11, 31, 17));

  const found = logsBetween(new Date(2025, 11, 1), new Date(2025, 11, 31, 23, 59));
  expect(found.map(({ id }) => id).sort()).toEqual(['at home', 'before a flight east', 'before a flight west']);
  expect(logsBetween(new Date(2025, 11, 2), new Date(2025, 11, 30))).toHaveLength(1);
});
