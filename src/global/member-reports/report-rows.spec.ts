/*
 * Checks the rows of the CSV export and the ranking of workouts across members. Translations, the
 * catalogue and image addresses are mocked, so headers appear as their keys and the test decides
 * which slugs exist. The export test changes the shared column store halfway, so its first
 * expectation must run before the ticks.
 */
import { expect, it, vi } from 'vitest';
import { tickReportColumn } from '../../stores/report-columns';
import { findWorkoutBySlug } from '../workouts/lookups';
import { buildReportRows } from './report-rows';
import { getTopTenWorkouts } from './top-workouts';

vi.mock('../translations/translate', () => ({ translate: (key: string) => key }));
vi.mock('../workouts/lookups', () => ({ findWorkoutBySlug: vi.fn() }));
vi.mock('../workouts/images', () => ({ contentImageUrl: (slug: string) => `${slug}.jpg` }));

it('exports the ticked columns, and with a group column a row for each group', () => {
  const members = [
    { uid: 'a', groups: ['sales', 'gone'], lastSeenInApp: 1, activeMinutes: 2.5, workoutsByDate: {} },
    { uid: 'b', activeMinutes: 0 },
  ];
  // Fields without a ticked column are dropped, while a figure of 0 is kept.
  expect(buildReportRows(members)).toEqual([
    { UNIQUE_MEMBER_ID: 'a', TOTAL_MINUTES: 2.5 },
    { UNIQUE_MEMBER_ID: 'b', TOTAL_MINUTES: 0 },
  ]);

  tickReportColumn('uid', false);
  tickReportColumn('groups', true);
  tickReportColumn('groupName', true);
  // Each of a member's group rows repeats the full 2.5 minutes, so adding up the column would
  // count them twice. A group without a name and a member without groups get empty cells.
  expect(buildReportRows(members, { sales: 'Sales' })).toEqual([
    { TOTAL_MINUTES: 2.5, GROUP_ID: 'sales', GROUP_NAME: 'Sales' },
    { TOTAL_MINUTES: 2.5, GROUP_ID: 'gone', GROUP_NAME: '' },
    { TOTAL_MINUTES: 0, GROUP_ID: '', GROUP_NAME: '' },
  ]);
});

it('ranks the workouts of all members, without those that are unknown or closed to the administrator', async () => {
  vi.mocked(findWorkoutBySlug).mockImplementation(async (slug) => {
    if (slug === '-private') throw new Error('permission-denied');
    return slug === 'retired' ? undefined : ({ name: slug } as never);
  });
  // "core" has 1 + 2 = 3. "yoga" and "run" tie at 2, and "yoga" was met first. Every 9 belongs to
  // a slug that must drop out.
  const top = await getTopTenWorkouts([
    { workoutSlugCount: { yoga: 2, core: 1, null: 9, retired: 9 } },
    { workoutSlugCount: { '-private': 9, run: 2, core: 2 } },
  ]);
  expect(top.map(({ slug, count }) => `${slug} ${count}`)).toEqual(['core 3', 'yoga 2', 'run 2']);
});
