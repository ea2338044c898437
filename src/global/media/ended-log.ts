import { recentWorkoutLogsStore } from '../../stores/recent-workout-logs';
import { now } from '../clock/clock';
import { type LogSave, logSaveOf } from '../workout-logs/log-saves';
import type { WorkoutLog } from '../workout-logs/workout-log';

/** What the address of an end page says of the workout. It gives neither an id nor a time. */
type Address = Partial<Pick<WorkoutLog, 'collectionSlug' | 'slug' | 'minutesCompleted' | 'calories'>>;

/** The same class, done last week, has the same figures. */
const JUST_ENDED_MS = 60 * 60 * 1000;

/**
 * The log of what an end page is about, and how far it has got on its way to the member's account. The player tells its
 * id; for a page that was reloaded, which has only its `address`, it is the newest equal one that has just ended.
 */
export function endedLog(
  logId?: string | null,
  address?: Address,
): Pick<WorkoutLog, 'id' | 'minutesCompleted'> & { state?: LogSave['state'] } {
  if (!address) return { id: logId ?? undefined, state: logSaveOf(logId)?.state };
  const fields = Object.keys(address) as (keyof Address)[];
  const saved = recentWorkoutLogsStore.recent.find(
    (log) =>
      fields.every((field) => log[field] === address[field]) && now() - (log.timestampMillis ?? 0) < JUST_ENDED_MS,
  );
  return saved ? { ...saved, state: 'written' } : {};
}
