/*
 * Runs the step periods against a fake database with three days of March and statistics for
 * January and March, and checks bars, totals and averages. The database answers a listener at
 * once, so the tests read their results without waiting.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { documents, resetFirestore } from '../cloud/testing/fake-firestore';
import {
  listenPeriodSteps,
  type PeriodSteps,
  type StepPeriod,
  shiftStepPeriod,
  stepFigures,
  stepPeriod,
} from './step-periods';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'anna' } } }));

const MARCH_5 = new Date(2024, 2, 5);

function stepsOf(period: StepPeriod): PeriodSteps {
  let steps: PeriodSteps = { days: [], entries: [] };
  // The answer has come before the returned function ends the listening, so it can be handed back
  // right away.
  listenPeriodSteps(period, (answer) => (steps = answer))?.();
  return steps;
}

beforeEach(() => {
  resetFirestore();
  const day = (stepCount: number) => ({ stepCount, distanceMeters: stepCount });
  // Neither ascending nor descending, so the month's bars come out right only by being sorted.
  const march = { '2024-03-09': day(200), '2024-03-03': day(100), '2024-03-10': day(900) };
  for (const [stepDay, walked] of Object.entries(march)) {
    documents.set(`users/anna/stepLogs/${stepDay}`, { stepDay, ...walked });
  }
  documents.set('users/anna/stats/2024-03', { monthYear: '2024-03', stepLogs: march, stepCountTotal: 1200 });
  // A month without days gets a bar in the year but doesn't lower the average: 1200 / 3 days =
  // 400.
  documents.set('users/anna/stats/2024-01', { monthYear: '2024-01' });
});

it.each([
  ['week', ['2024-03-03', '2024-03-09'], 300, 150],
  ['month', ['2024-03-03', '2024-03-09', '2024-03-10'], 1200, 400],
  ['year', ['2024-01-01', '2024-03-01'], 1200, 400],
] as const)('a %s has its bars oldest first, and averages the days with data', (segment, bars, total, dailyAverage) => {
  const { entries, days } = stepsOf(stepPeriod(segment, MARCH_5));
  expect(entries.map(({ stepDay }) => stepDay)).toEqual(bars);
  expect(stepFigures('steps', days)).toEqual({ total, dailyAverage });
});

it('adds tenths of a kilometer exactly, and has zeros for a month without statistics', () => {
  const { days } = stepsOf(stepPeriod('week', MARCH_5));
  // Each day is rounded before adding, and 0.2 + 0.1 is 0.30000000000000004 in floating point
  // until the total is rounded too.
  expect(stepFigures('distance', days, 'kilometers').total).toBe(0.3);

  const february = stepsOf(shiftStepPeriod(stepPeriod('month', MARCH_5), -1));
  expect(stepFigures('steps', february.days)).toEqual({ total: 0, dailyAverage: 0 });
});
