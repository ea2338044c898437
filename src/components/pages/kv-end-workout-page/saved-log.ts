import { now } from '../../../global/clock/clock';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';

/** What the address of an end page says of the workout. It gives neither an id nor a time. */
type EndedWorkout = Pick<WorkoutLog, 'collectionSlug' | 'slug' | 'minutesCompleted' | 'calories'>;

/** The same class, done last week, has the same figures. */
const JUST_ENDED_MS = 60 * 60 * 1000;

/** For a page that was reloaded: the id of the newest among `recent` that equals the workout and has just ended. */
export function findSavedLogId(ended: EndedWorkout, recent: WorkoutLog[]): string | undefined {
  const isSame = (log: WorkoutLog) =>
    log.collectionSlug === ended.collectionSlug &&
    log.slug === ended.slug &&
    log.minutesCompleted === ended.minutesCompleted &&
    log.calories === ended.calories &&
    now() - (log.timestampMillis ?? 0) < JUST_ENDED_MS;
  return recent.find(isSame)?.id ?? undefined;
}
