/*
 * Runs the organisation's figures against an in-memory Firestore: workouts are written into
 * members' month documents, then summed by a listener or a single read. The fake store and the
 * fake clock are shared, so both are set up anew before each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { doc, resetFirestore, setDoc } from '../cloud/testing/fake-firestore';
import { monthRange } from '../date-range/date-range';
import type { StatsByUser } from '../member-reports/report-figures';
import { getOrgStatsForRange, listenOrgStats } from './org-stats';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
// The database only has to be truthy here, or building the query would throw.
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'olivia' } } }));
vi.mock('../../stores/preferences', () => ({ getPreference: async () => undefined, setPreference: async () => {} }));

/**
 * Months count from zero in Date, so 8 is September.
 */
const september = monthRange(new Date(2025, 8));

/** Files a workout under the month of the member's own clock. */
const train = (uid: string, monthYear: string, moment: Date, minutesCompleted: number) =>
  setDoc(
    doc({}, 'users', uid, 'stats', monthYear),
    {
      monthYear,
      orgId: 'works',
      workoutLogs: { [`${+moment}`]: { timestampMillis: +moment, minutesCompleted, type: 'yoga' } },
    },
    { merge: true },
  );

const minutesOf = (stats: StatsByUser) =>
  Object.values(stats).reduce((sum, { activeMinutes }) => sum + activeMinutes, 0);

beforeEach(() => {
  // The fake clock must be in place before a listener starts, so that its ten-second rest can be
  // skipped.
  vi.useFakeTimers();
  resetFirestore();
});
afterEach(() => vi.useRealTimers());

it('follows months that are over, and sums a large organisation only so often', async () => {
  await train('anna', '2025-09', new Date(2025, 8, 10), 10);
  const sums: number[] = [];
  const stop = listenOrgStats({ orgId: 'works' }, september, (stats) => sums.push(minutesOf(stats)));
  await train('ben', '2025-09', new Date(2025, 8, 12), 40);
  await train('ben', '2025-09', new Date(2025, 8, 13), 4);
  // The first answer comes at once; Ben's two workouts fall into the rest and wait.
  expect(sums).toEqual([10]);
  vi.advanceTimersByTime(10_000);
  // Both late writes arrive as one sum, 10 + 40 + 4 = 54, with no 50 in between.
  expect(sums).toEqual([10, 54]);
  stop?.();
});

it('counts a workout once, in whichever month the member’s clock has filed it', async () => {
  // Late on 30 September in Los Angeles it is October for an administrator in New York.
  await train('anna', '2025-09', new Date(2025, 9, 1, 0, 30), 44);
  const minutesIn = async (month: number) =>
    minutesOf(await getOrgStatsForRange('works', monthRange(new Date(2025, month))));
  // The workout's own moment decides: 1 October, 00:30, counts for October though its document
  // says 2025-09, so October's query has to reach back into that month.
  expect([await minutesIn(8), await minutesIn(9)]).toEqual([0, 44]);
});
