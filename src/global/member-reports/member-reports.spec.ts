/*
 * Checks the figures folded from month documents, the row built from single logs, the sums over
 * members and the rounding of percentages. Small builders make logs, days of steps and month
 * snapshots, and `fold` sends the snapshots through one fixed period, from noon on 29 April to
 * 23:59:00 on 3 May 2024. The value 99 marks entries outside that period, so one that slips in
 * shows in the sums.
 */
import { describe, expect, it } from 'vitest';
import type { MonthlyStatsDoc } from '../statistics/member-months';
import { percentOf } from '../utils/numbers';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { sumMemberStats } from './member-stats-totals';
import { mergeMemberStats } from './report-figures';
import { buildMemberFromLogs } from './stats-from-logs';
import { statsByUserFromStatsDocs } from './stats-from-months';

/**
 * The moment is parsed from the same text as the day, in local time, so both agree in whatever
 * time zone the tests run. `more` is spread last and can replace any field.
 */
const log = (createdOn: string, type: string, minutesCompleted: number, more?: WorkoutLog): WorkoutLog => ({
  createdOn,
  timestampMillis: new Date(createdOn).getTime(),
  type,
  minutesCompleted,
  ...more,
});
/**
 * The ids are the positions in the list: "0", "1" and so on.
 */
const byId = (...logs: WorkoutLog[]) => Object.fromEntries(logs.entries());
const steps = (stepCount: number, distanceMeters = 0) => ({ stepCount, distanceMeters });
/**
 * Has just what the fold reads: the uid as the second part of the path, and the data, which is
 * undefined for a month without content.
 */
const month = (uid: string, data?: Partial<MonthlyStatsDoc>) => ({
  ref: { path: `users/${uid}/stats/a-month` },
  data: () => data,
});
const fold = (...months: ReturnType<typeof month>[]) =>
  statsByUserFromStatsDocs(months, +new Date('2024-04-29 12:00:00'), +new Date('2024-05-03 23:59:00'));

describe('figures from months', () => {
  it('adds up the months of each member, logs by their moment and steps by their day', () => {
    const stats = fold(
      month('anna', {
        workoutLogs: byId(
          log('2024-05-01 08:00:00', 'meditation', 3, { slug: 'calm' }),
          log('2024-05-01 09:00:00', 'assessment', 4),
          log('2024-05-03 23:59:00', 'plan', 10, { slug: 'core' }),
          log('2024-05-03 23:59:01', 'yoga', 99),
        ),
        stepLogs: { '2024-05-04': steps(99) },
        learningLibraryLogs: byId(log('2024-05-02 08:00:00', 'nutrition', 2), log('2024-05-04 08:00:00', 'yoga', 99)),
      }),
      month('ben', { stepLogs: { '2024-05-01': steps(7) } }),
      month('cleo'),
      month('anna', {
        workoutLogs: byId(
          log('2024-04-29 11:59:59', 'yoga', 99),
          log('2024-04-29 12:00:00', 'strength', 20, { slug: 'core' }),
        ),
        stepLogs: { '2024-04-28': steps(99), '2024-04-29': steps(500, 400) },
      }),
    );

    // Ben has steps alone and still gets an entry; Cleo's month has no data and gives none.
    expect(Object.keys(stats)).toEqual(['anna', 'ben']);
    // One "core" comes from each of Anna's months. The assessment has no slug and adds no key.
    expect(stats.anna.workoutSlugCount).toEqual({ calm: 1, core: 2 });
    // Active are 29 April and 1, 2 and 3 May, which makes 4 days. The plan and the strength
    // workout give 10 + 20 = 30 minutes, and "plan" is no known type, so it falls under "other".
    // The steps of 29 April count in full although the period starts at noon, because steps have
    // only a day.
    expect(stats.anna).toMatchObject({
      activeDaysCount: 4,
      workoutCount: 2,
      activeMinutes: 30,
      meditationMinutes: 3,
      assessmentMinutes: 4,
      stepCount: 500,
      workoutTypeCount: { strength: 1, other: 1, meditation: 1, assessment: 1, nutrition: 1, yoga: 0 },
      workoutsByDate: { '2024-05-01': { workoutCount: 0, meditationCount: 1, assessmentCount: 1 } },
      learningLibraryByDate: { '2024-05-02': { learningLibaryViews: 1, learningLibraryMinutes: 2 } },
    });

    // The rows follow the list of members, not the figures, and somebody without a uid gets zeros.
    const rows = mergeMemberStats(stats, [{ uid: 'ben' }, { uid: null }, { uid: 'anna' }]);
    expect(rows.map(({ stepCount }) => stepCount)).toEqual([7, 0, 500]);
    // Days are 4 + 1 = 5 and minutes 30 + 2 = 32, the 2 being from the article. The invited
    // person's zeros don't make a third active member.
    expect(sumMemberStats(rows)).toMatchObject({
      activeMemberCount: 2,
      totalUniqueMemberActiveDays: 5,
      totalMinutes: 32,
      totalWorkouts: 2,
      totalMeditations: 1,
      totalSteps: 507,
      totalDistanceMeters: 400,
      workoutTypeCount: { strength: 1, cardio: 0 },
    });
  });

  const workoutLogs = byId(log('2024-04-30 08:00:00', 'yoga', 5));
  const learningLibraryLogs = byId(log('2024-04-30 09:00:00', 'nutrition', 2));
  const [walked, rested] = [{ '2024-04-30': steps(10) }, { '2024-04-30': steps(0) }];

  // In the last case the month with the steps comes first. The day still counts once because the
  // logs of all months are tallied before any steps; a workout tallied after the steps would count
  // the day again.
  it.each([
    ['everything', [{ workoutLogs, learningLibraryLogs, stepLogs: walked }], 1],
    ['no steps', [{ stepLogs: rested }], 0],
    ['no steps and an article', [{ stepLogs: rested, learningLibraryLogs }], 1],
    [
      'steps, and a workout that another time zone filed under the next month',
      [{ stepLogs: walked }, { workoutLogs }],
      1,
    ],
  ])('counts a day once, and only with activity: %s', (_, months, activeDays) => {
    expect(fold(...months.map((data) => month('anna', data))).anna.activeDaysCount).toBe(activeDays);
  });

  it('is not spoilt by what a member wrote into a log', () => {
    // These names exist on every ordinary object, where a lookup would find something inherited
    // instead of a count. The day "__proto__" is no valid day, so the moment decides it.
    const odd = log('2024-05-01 08:00:00', 'toString', Number.NaN, { slug: 'constructor', createdOn: '__proto__' });
    const { anna } = fold(month('anna', { workoutLogs: byId(odd) }));
    expect(anna).toMatchObject({ activeMinutes: 0, workoutTypeCount: { other: 1 } });
    expect(Object.entries(anna.workoutSlugCount)).toEqual([['constructor', 1]]);
    expect(Object.keys(anna.workoutsByDate)).toEqual(['2024-05-01']);

    // The database keeps such records, and they can't become a text.
    const record = { toString: '' } as unknown as string;
    // Neither record passes as a text: the slug is skipped, the day comes from the moment, and the
    // workout itself still counts.
    const worse = { ...odd, slug: record, createdOn: record };
    expect(fold(month('anna', { workoutLogs: byId(worse) }), month('ben')).anna.workoutCount).toBe(1);
  });
});

it("builds one member's row from the logs, with outside activities under their kind", () => {
  const logs = [
    log('2024-05-01 08:00:00', 'external-activity', 30, { activityKey: 'walking' }),
    log('2024-05-01 09:00:00', 'external-activity', 20, { activityKey: 'bowling' }),
    log('2024-05-02 08:00:00', 'meditation', 3),
  ];
  // Here the article counts as a workout too: walking, bowling and the article make 3, and the
  // minutes are 30 + 20 + 3 + 2 = 55.
  expect(buildMemberFromLogs('anna', logs, [log('2024-05-03 08:00:00', 'nutrition', 2)])).toMatchObject({
    activeDaysCount: 3,
    activeMinutes: 55,
    workoutCount: 3,
    meditationCount: 1,
    workoutTypeCount: { cardio: 1, other: 1, meditation: 1, nutrition: 1 },
  });
  expect(buildMemberFromLogs('anna', [], [])).toEqual({ uid: 'anna', firstName: '', lastName: '' });
});

it('counts of a log no more than its month does', () => {
  const hike = log('2024-05-01 08:00:00', 'cardio', 1800);
  // 1800 minutes are cut to the 1440 that a day has.
  expect(buildMemberFromLogs('anna', [hike], []).activeMinutes).toBe(1440);
});

// 29 of 200 is exactly 14.5 and must round up, though 29 / 200 * 100 falls just below that in
// floating point. A whole of 0 gives 0 instead of a division by zero.
it.each([
  [1, 3, 33],
  [2, 3, 67],
  [29, 200, 15],
  [1, 0, 0],
])('%i of %i are %i percent', (part, whole, percent) => {
  expect(percentOf(part, whole)).toBe(percent);
});
