import { expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { forgetPastMonths, queryOrgStats } from './org-stats';

type Condition = [field: string, operator: string, value: string];

const asked = vi.hoisted(() => [] as string[]);
const at = (day: string) => new Date(`${day}T12:00`).getTime();

vi.mock('firebase/firestore', () => ({
  collectionGroup: () => [],
  orderBy: () => [],
  where: (...condition: Condition) => condition,
  query: (_source: unknown, ...conditions: Condition[]) => conditions.map(([, , value]) => value),
}));

// Every organisation has one member, who trained for ten minutes on the tenth of each month.
vi.mock('./org-documents', () => ({ database: () => ({}) }));
vi.mock('../cloud/read', () => ({
  readFromCloud: async ([orgId, first, last]: string[], toMonth: (found: unknown) => unknown) => {
    asked.push(`${orgId} ${first} ${last}`);
    return ['2025-01', '2025-02', '2025-03']
      .filter((month) => month >= first && month <= last)
      .map((monthYear) => ({
        ref: { path: `users/${orgId}-member/stats/${monthYear}` },
        data: () => ({
          monthYear,
          workoutLogs: { one: { timestampMillis: at(`${monthYear}-10`), minutesCompleted: 10, type: 'yoga' } },
        }),
      }))
      .map(toMonth);
  },
}));

it('reads the months that are over once for each organisation, and the running one every time', async () => {
  setClock(() => at('2025-03-20'));
  const minutesSince = async (orgId: string, day: string) =>
    (await queryOrgStats(orgId, at(day), at('2025-03-20')))[`${orgId}-member`].activeMinutes;

  expect(await minutesSince('a', '2025-02-15')).toBe(10);
  expect(await minutesSince('a', '2025-02-01')).toBe(20);
  expect(await minutesSince('a', '2025-01-01')).toBe(30);
  expect(await minutesSince('b', '2025-02-01')).toBe(20);
  forgetPastMonths();
  await minutesSince('b', '2025-02-01');
  expect(asked).toEqual([
    'a 2025-02 2025-03',
    'a 2025-01 2025-03',
    'a 2024-12 2025-03',
    'b 2025-01 2025-03',
    'b 2025-01 2025-03',
  ]);
});
