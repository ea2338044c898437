import { addWeeks, startOfWeek } from 'date-fns';
import { toDayKey } from '../../src/global/clock/days';
import { dayOf } from '../../src/global/member-reports/tally';
import type { MonthlyStatsDoc } from '../../src/global/statistics/member-months';
import type { StepLogDoc } from '../../src/global/steps/step-log';
import type { AllTimeStats } from '../../src/global/user-doc/user-doc';
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';

/** Everything that a member's figures follow from. */
export interface MemberLogs {
  workoutLogs: WorkoutLog[];
  learningLibraryLogs: WorkoutLog[];
  stepLogs: StepLogDoc[];
}

/** The member's totals since the first workout. */
export function allTimeStats({ workoutLogs, learningLibraryLogs, stepLogs }: MemberLogs) {
  const lastWorkout = newest(workoutLogs);
  const lastContent = newest(learningLibraryLogs);
  const stats: AllTimeStats & { stepCountTotal: number } = {
    activeDays: new Set(workoutLogs.map(dayOf)).size,
    caloriesBurned: sum(workoutLogs.map((log) => log.calories)),
    totalSessions: workoutLogs.length,
    totalWorkoutTime: sum(workoutLogs.map((log) => log.minutesCompleted)),
    ...weekStreak(workoutLogs),
    lastWorkoutCreatedOn: lastWorkout?.createdOn ?? null,
    lastWorkoutTimestampMillis: lastWorkout?.timestampMillis ?? 0,
    lastWorkoutCollectionSlug: lastWorkout?.collectionSlug ?? null,
    lastWorkoutSlug: lastWorkout?.slug ?? null,
    lastContentViewedOn: lastContent?.createdOn ?? null,
    lastContentTimestampMillis: lastContent?.timestampMillis ?? null,
    lastContentCollectionSlug: lastContent?.collectionSlug ?? null,
    lastContentSlug: lastContent?.slug ?? null,
    stepCountTotal: sum(stepLogs.map((log) => log.stepCount)),
  };
  return stats;
}

/** The log itself names the kind of exercise there. */
const ASSESSMENT = { type: 'assessment' };

/**
 * The member's months by their own clock, as screens ask for them, newest first; a month without any log has none.
 * Employers' reports load them, without what members note to their workouts: the report on one member lists that, from
 * the logs themselves.
 */
export function monthlyStats(
  logs: MemberLogs,
  account: { groups?: string[]; orgId?: string | null },
): MonthlyStatsDoc[] {
  const months = new Map<string, MonthlyStatsDoc>();
  const monthOf = (dayKey: string) => {
    const monthYear = dayKey.slice(0, 7);
    const month = months.get(monthYear) ?? {
      monthYear,
      workoutLogs: {},
      learningLibraryLogs: {},
      stepLogs: {},
      stepCountTotal: 0,
      distanceMetersTotal: 0,
      groups: account.groups ?? [],
      orgId: account.orgId ?? null,
    };
    months.set(monthYear, month);
    return month;
  };

  for (const kind of ['workoutLogs', 'learningLibraryLogs'] as const) {
    for (const { note: _private, ...log } of logs[kind]) {
      if (log.id) monthOf(dayOf(log))[kind][log.id] = { ...log, ...(log.logType === 'assessment' && ASSESSMENT) };
    }
  }
  for (const { stepDay, stepCount, distanceMeters = 0 } of logs.stepLogs) {
    const month = monthOf(stepDay);
    month.stepLogs[stepDay] = { stepCount, distanceMeters };
    month.stepCountTotal += stepCount;
    month.distanceMetersTotal += distanceMeters;
  }
  return [...months.values()].sort((a, b) => b.monthYear.localeCompare(a.monthYear));
}

/** The weeks in a row that hold a workout, up to the newest one, on the member's own calendar. Weeks begin on Sunday. */
function weekStreak(logs: WorkoutLog[]): Pick<AllTimeStats, 'workoutStreakWeeks' | 'streakWeekStart'> {
  const weeks = new Set(logs.map((log) => startOfWeek(`${dayOf(log)}T00:00`).getTime()));
  let workoutStreakWeeks = 0;
  let streakWeekStart: string | null = null;
  for (let week = Math.max(...weeks); weeks.has(week); week = addWeeks(week, -1).getTime()) {
    workoutStreakWeeks++;
    streakWeekStart = toDayKey(week);
  }
  return { workoutStreakWeeks, streakWeekStart };
}

const endOf = (log: WorkoutLog): number => log.timestampMillis ?? 0;

const newest = (logs: WorkoutLog[]): WorkoutLog | undefined =>
  logs.reduce<WorkoutLog | undefined>((last, log) => (last && endOf(last) >= endOf(log) ? last : log), undefined);

const sum = (values: (number | undefined)[]): number =>
  values.reduce<number>((total, value) => total + (value ?? 0), 0);
