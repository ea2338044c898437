import { EXTERNAL_ACTIVITY_TYPES } from '../outside-activities/external-activities';
import { creditedMinutes, type LearningLibraryLog, type WorkoutLog } from '../workout-logs/workout-log';
import { emptyMemberStats, type MemberStats, type StatsByUser } from './report-figures';
import { tallyWorkout } from './tally';

/** The row of a report on one member. Without a log it has no figures; the caller knows the name. */
export interface MemberFromLogs extends Partial<MemberStats> {
  uid: string;
  firstName: string;
  lastName: string;
}

/** The kind of exercise: a logged run is cardio. */
export const getLogCategory = (log?: WorkoutLog | null): string | null =>
  EXTERNAL_ACTIVITY_TYPES[log?.activityKey ?? '']?.category ?? log?.type ?? null;

/** Coarser than the figures from months: all but meditations are workouts, and every minute is an active one. */
export function aggregateStatsByUser(logs: (WorkoutLog & { uid: string })[]): StatsByUser {
  const statsByUser: StatsByUser = {};
  for (const log of logs) {
    statsByUser[log.uid] ??= emptyMemberStats();
    const stats = statsByUser[log.uid];
    tallyWorkout(stats, log, log.type === 'meditation' ? 'meditationCount' : 'workoutCount');
    stats.activeMinutes += creditedMinutes(log);
  }
  return statsByUser;
}

/**
 * One member with the figures of a period for the summary card and the charts; nobody when there was nothing. Articles are
 * in the charts alone: the card counts their days and minutes as little as the all-time figures do.
 */
export function membersOfReport(
  uid: string,
  workoutLogs: WorkoutLog[],
  learningLibraryLogs: LearningLibraryLog[],
): MemberFromLogs[] {
  if (!workoutLogs.length && !learningLibraryLogs.length) return [];
  const { activeDaysCount = 0, workoutCount = 0, activeMinutes = 0 } = buildMemberFromLogs(uid, workoutLogs, []);
  const withArticles = buildMemberFromLogs(uid, workoutLogs, learningLibraryLogs);
  return [{ ...withArticles, activeDaysCount, workoutCount, activeMinutes }];
}

export function buildMemberFromLogs(
  uid: string,
  workoutLogs: WorkoutLog[],
  learningLibraryLogs: LearningLibraryLog[],
): MemberFromLogs {
  const statsByUser = aggregateStatsByUser([
    ...workoutLogs.map((log) => ({ ...log, uid, type: getLogCategory(log) ?? undefined })),
    ...learningLibraryLogs.map((log) => ({ ...log, uid })),
  ]);
  return { uid, firstName: '', lastName: '', ...statsByUser[uid] };
}
