import type { WorkoutLog } from '../../../global/workout-logs/workout-log';

/** What an end page knows of the workout that has ended. The address gives neither an id nor a time. */
export type EndedWorkout = Pick<
  WorkoutLog,
  'id' | 'timestampMillis' | 'collectionSlug' | 'slug' | 'minutesCompleted' | 'calories'
>;

/** The id of the workout's log: its own where it has one, else that of the newest among `recent` that equals it. */
export function findSavedLogId(ended: EndedWorkout, recent: WorkoutLog[]): string | undefined {
  const isSame = (log: WorkoutLog) =>
    log.collectionSlug === ended.collectionSlug &&
    log.slug === ended.slug &&
    log.minutesCompleted === ended.minutesCompleted &&
    log.calories === ended.calories &&
    // The same class, done last week, has the same figures.
    (ended.timestampMillis === undefined || log.timestampMillis === ended.timestampMillis);
  return ended.id || recent.find(isSame)?.id || undefined;
}
