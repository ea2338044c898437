import { trackWorkoutEnded } from '../../../actions/workout-player-analytics';
import { keepWorkoutLog } from '../../../global/workout-logs/keep-workout-log';
import { buildStudioLog } from '../../../global/workout-logs/log-builders';
import { meditationCalories } from '../../../global/workouts/calories';
import type { StudioWorkout } from '../../../packages/kv-api';
import type { RootState } from '../../../reducers/root-state';

/** What a member did in a class. */
export interface StudioSummary {
  name: string;
  calories: number;
  /** Whole minutes. */
  minutesCompleted: number;
  collectionSlug: string;
  slug: string;
  /** That of its log, by which the end page follows the save. */
  id?: string | null;
}

interface PlayedClass {
  studioWorkout?: Pick<StudioWorkout, 'name' | 'activityWeight'> | null;
  collectionSlug: string;
  workoutSlug: string;
}

export const buildStudioSummary = (
  { studioWorkout, collectionSlug, workoutSlug }: PlayedClass,
  seconds: number,
  weightInLbs?: number | null,
): StudioSummary => ({
  name: studioWorkout?.name ?? '',
  calories: meditationCalories(weightInLbs ?? undefined, studioWorkout?.activityWeight ?? undefined, seconds),
  minutesCompleted: Math.round(seconds / 60),
  collectionSlug,
  slug: workoutSlug,
});

/** Logs a class of at least a minute. Resolves to what the end page is told. */
export async function logStudioClass(summary: StudioSummary, user: RootState['user']): Promise<StudioSummary> {
  if (summary.minutesCompleted < 1) return summary;
  const log = await buildStudioLog(summary, user);
  void keepWorkoutLog(log);
  trackWorkoutEnded(log);
  return { ...summary, id: log.id };
}
