/*
 * Checks the step queries, the store they feed and the chart's bars, goal and labels against a
 * fake database and a clock set to noon on March 10. The logs of two members and the clock are set
 * anew before each test, since the first test empties the store and moves the clock on by a day.
 */
import { afterAll, beforeEach, expect, it, vi } from 'vitest';
import { stepStore } from '../../stores/steps';
import { setClock } from '../clock/clock';
import { documents, resetFirestore } from '../cloud/testing/fake-firestore';
import { stepChartDatasets, stepGoalDataset, stepRangeLabel } from './step-charts';
import type { StepLogDoc } from './step-log';
import { getStepLogForDay, listenRecentStepLogs, listenStepLogsInRange } from './step-log-queries';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
// The database only has to be truthy, or the queries would give up before asking; the uid is the
// member whose logs are read when none is named.
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'anna' } } }));

const NOON = new Date(2024, 2, 10, 12).getTime();

const walk = (uid: string, log: Partial<StepLogDoc>) => documents.set(`users/${uid}/stepLogs/${log.stepDay}`, log);

beforeEach(() => {
  resetFirestore();
  vi.stubGlobal('document', new EventTarget());
  setClock(() => NOON);
  walk('anna', {
    stepDay: '2024-03-10',
    stepCount: 4000,
    distanceMeters: 3219,
    lastSyncTimestampMillis: NOON - 300_000,
  });
  walk('anna', { stepDay: '2024-03-04', stepCount: 200 });
  // Seven days before the tenth, so just outside the recent days, which begin on March 4.
  walk('anna', { stepDay: '2024-03-03', stepCount: 30, distanceMeters: 20 });
  walk('ben', { stepDay: '2024-03-04', stepCount: 7, distanceMeters: 5 });
});
afterAll(() => {
  setClock();
  vi.unstubAllGlobals();
});

it('follows the last seven days, and knows today and the last sync though a day has no time of sync', () => {
  const stop = listenRecentStepLogs((logs) => {
    stepStore.stepLogs = logs;
  });
  expect(stepStore.stepLogs.map(({ stepDay }) => stepDay)).toEqual(['2024-03-10', '2024-03-04']);
  // 3219 m are 2.0002 miles and 3.219 km, each rounded to a tenth.
  expect(stepStore).toMatchObject({ today: { stepCount: 4000, miles: 2, kilometers: 3.2 }, lastSync: '5 minutes ago' });

  stepStore.stepLogs = [];
  // Without logs there is no today, but the store still knows the last sync it heard of.
  expect(stepStore).toMatchObject({ today: null, lastSync: '5 minutes ago' });

  setClock(() => NOON + 24 * 60 * 60 * 1000);
  // The new day is taken up when this event arrives: the recent days now begin on March 5, and
  // March 4 drops out.
  document.dispatchEvent(new Event('visibilitychange'));
  expect(stepStore.stepLogs.map(({ stepDay }) => stepDay)).toEqual(['2024-03-10']);
  stop?.();
});

it('reads the days of a range with both its ends, of the member or of somebody named', async () => {
  const stepsOf = (from: string, to: string, uid?: string) => {
    const heard = vi.fn();
    listenStepLogsInRange(from, to, heard, undefined, uid)?.();
    return heard.mock.lastCall?.[0].map(({ stepCount }: StepLogDoc) => stepCount);
  };
  expect(stepsOf('2024-03-03', '2024-03-04')).toEqual([200, 30]);
  expect(stepsOf('2024-03-03', '2024-03-04', 'ben')).toEqual([7]);
  expect(stepsOf('2024-03-05', '2024-03-09')).toEqual([]);
  // Late in the evening the key must still be that of the local day, though in UTC it may be the
  // fifth already.
  expect(await getStepLogForDay(new Date(2024, 2, 4, 23))).toMatchObject({ stepCount: 200 });
  expect(await getStepLogForDay(new Date(2024, 2, 5))).toEqual({});
});

it('draws a bar at the local start of each day, and the goal at 10,000 for who has none', () => {
  const entries = [{ stepDay: '2024-03-10', stepCount: 4000, distanceMeters: 3219 }, { stepDay: '2024-03-09' }];
  const heights = ({ data }: { data: { y: number }[] }) => data.map(({ y }) => y);
  expect(stepChartDatasets('steps', entries, 'miles')[0].data).toEqual([
    { x: new Date(2024, 2, 10).getTime(), y: 4000 },
    { x: new Date(2024, 2, 9).getTime(), y: 0 },
  ]);
  expect(heights(stepChartDatasets('distance', entries, 'kilometers')[0])).toEqual([3.2, 0]);
  expect(heights(stepGoalDataset(entries, 6000))).toEqual([6000, 6000]);
  // A goal of zero counts as none.
  expect(heights(stepGoalDataset(entries, 0))).toEqual([10_000, 10_000]);
});

it.each([
  ['week', 'Mar 3 - Mar 9'],
  ['month', 'March'],
  ['year', '2024'],
] as const)('calls a %s "%s"', (segment, label) => {
  // Only the week's label uses the end; the others are made from the start alone.
  expect(stepRangeLabel(new Date(2024, 2, 3), new Date(2024, 2, 9), segment)).toBe(label);
});
