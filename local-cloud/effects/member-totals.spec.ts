/*
 * Checks the figures drawn from a member's logs: the totals over all time, the streak of weeks and
 * the split into months. Each test builds only the logs it is about, through small helpers that
 * fill in the rest, and compares the parts of the result that matter there. Cases sit close to the
 * edges of days, weeks, months and years, where the member's clock and the machine's can disagree.
 */
import { expect, it } from 'vitest';
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import { allTimeStats, type MemberLogs, monthlyStats } from './member-totals';

/**
 * The texts name no zone, so they are read as local time of the machine that runs the tests.
 */
const at = (text: string) => new Date(text).getTime();

/**
 * `fields` is spread last and wins over the defaults, even with an explicit undefined: that is how
 * a log without calories comes about.
 */
const workout = (id: string, end: string, fields: Partial<WorkoutLog> = {}): WorkoutLog => ({
  id,
  slug: id,
  minutesCompleted: 10,
  calories: 50,
  timestampMillis: at(end),
  ...fields,
});

const logs = (given: Partial<MemberLogs>): MemberLogs => ({
  workoutLogs: [],
  learningLibraryLogs: [],
  stepLogs: [],
  ...given,
});

it('adds up all workouts and names the last one', () => {
  const workoutLogs = [
    workout('last', '2024-03-10T20:00', { collectionSlug: 'strength', createdOn: '2024-03-10 20:00:00' }),
    workout('first', '2024-03-09T07:00', { minutesCompleted: 12.5, calories: undefined }),
    workout('same-day', '2024-03-10T07:00'),
  ];
  // Minutes are 10 + 12.5 + 10 = 32.5. The missing calories count as 0, so 50 + 0 + 50 = 100. Two
  // of the three logs share 10 March, which leaves two active days.
  expect(allTimeStats(logs({ workoutLogs }))).toMatchObject({
    activeDays: 2,
    totalSessions: 3,
    totalWorkoutTime: 32.5,
    caloriesBurned: 100,
    lastWorkoutSlug: 'last',
    lastWorkoutCollectionSlug: 'strength',
    lastWorkoutCreatedOn: '2024-03-10 20:00:00',
    lastWorkoutTimestampMillis: at('2024-03-10T20:00'),
  });
});

it('counts the weeks in a row up to the last workout', () => {
  const streak = (...days: string[]) => {
    const workoutLogs = days.map((day) => workout(day, `${day}T12:00`));
    const { workoutStreakWeeks, streakWeekStart } = allTimeStats(logs({ workoutLogs }));
    return [workoutStreakWeeks, streakWeekStart];
  };
  // Without logs there is no newest week to begin from, so nothing is counted and no start is
  // named.
  expect(streak()).toEqual([0, null]);
  // A Saturday and the Sunday after it lie in two weeks; clocks change in between.
  expect(streak('2024-03-09', '2024-03-10')).toEqual([2, '2024-03-03']);
  // The order of the logs does not matter. 20 March lies in the week of the 17th, the 11th and
  // 12th share the week of the 10th, and the empty week before that ends the streak, so 1 February
  // adds nothing.
  expect(streak('2024-02-01', '2024-03-20', '2024-03-12', '2024-03-11')).toEqual([2, '2024-03-10']);
});

it("counts days and weeks by the member's clock, not by its own", () => {
  // Saturday evening and Sunday noon, eight hours further west.
  const workoutLogs = [
    workout('evening', '2024-03-10T04:00', { createdOn: '2024-03-09 20:00:00' }),
    workout('noon', '2024-03-10T20:00', { createdOn: '2024-03-10 12:00:00' }),
  ];
  // By the timestamps both would fall on 10 March, in a single week; `createdOn` moves the first
  // to Saturday the 9th.
  expect(allTimeStats(logs({ workoutLogs }))).toMatchObject({ activeDays: 2, workoutStreakWeeks: 2 });
});

it('keeps each log in the month in which the activity ended', () => {
  const months = monthlyStats(
    logs({
      workoutLogs: [
        workout('old-year', '2023-12-31T23:59'),
        workout('new-year', '2024-01-01T00:10', { logType: 'assessment', type: 'cardio' }),
        workout('further-west', '2024-01-01T02:00', { createdOn: '2023-12-31 20:00:00' }),
      ],
      learningLibraryLogs: [workout('article', '2024-01-05T10:00')],
      stepLogs: ['2024-01-01', '2024-01-02'].map((stepDay) => ({
        stepDay,
        stepCount: 1000,
        distanceMeters: 700,
        source: 'fitbit',
        lastSyncTimestampMillis: 0,
      })),
    }),
    { orgId: 'org-1', groups: ['group-1'] },
  );
  // 'further-west' ended in January by its timestamp, but its `createdOn` still says December.
  expect(months.map((month) => [month.monthYear, Object.keys(month.workoutLogs)])).toEqual([
    ['2024-01', ['new-year']],
    ['2023-12', ['old-year', 'further-west']],
  ]);
  // The log type replaces 'cardio' as the type. Two days of steps add up to 2000 steps and 1400
  // metres.
  expect(months[0]).toMatchObject({
    workoutLogs: { 'new-year': { type: 'assessment' } },
    learningLibraryLogs: { article: { slug: 'article' } },
    stepLogs: { '2024-01-02': { stepCount: 1000, distanceMeters: 700 } },
    stepCountTotal: 2000,
    distanceMetersTotal: 1400,
    orgId: 'org-1',
    groups: ['group-1'],
  });
});
