import { now } from '../clock/clock';
import type { WorkoutLog } from '../workout-logs/workout-log';

/** What the address of an end page says of the workout. It gives neither an id nor a time. */
type Ended = Partial<Pick<WorkoutLog, 'collectionSlug' | 'slug' | 'minutesCompleted' | 'calories'>>;

/** The same class, done last week, has the same figures. */
const JUST_ENDED_MS = 60 * 60 * 1000;

/** For a page that was reloaded: the newest among `recent` that equals the workout and has just ended. */
export function findSavedLog(ended: Ended, recent: WorkoutLog[]): WorkoutLog | undefined {
  const fields = Object.keys(ended) as (keyof Ended)[];
  return recent.find(
    (log) => fields.every((field) => log[field] === ended[field]) && now() - (log.timestampMillis ?? 0) < JUST_ENDED_MS,
  );
}
