import { EXTERNAL_ACTIVITY_TYPES } from '../outside-activities/external-activities';
import { countable } from '../utils/numbers';
import { workoutCalories } from '../workouts/calories';
import { findWorkoutBySlug } from '../workouts/lookups';
import type { WorkoutLog } from './workout-log';

const USUAL_WEIGHT = 6;

/** MET values for content that has none of its own. Strength, cardio and the other categories have the usual one. */
const CATEGORY_WEIGHTS: Record<string, number> = {
  yoga: 5,
  stretching: 4,
  pt: 4,
  barre: 5,
  meditation: 3,
  mobility: 5,
  'tai-chi': 4,
  pelvic: 4,
};

/** The MET value of what somebody else has logged. */
export async function sharedActivityWeight({ type, activityKey = '', slug }: WorkoutLog): Promise<number> {
  if (type === 'external-activity') return EXTERNAL_ACTIVITY_TYPES[activityKey]?.activityIntensity || USUAL_WEIGHT;
  // Their own workout may be deleted by now, and the content may not have arrived yet.
  const content = slug ? await findWorkoutBySlug(slug).catch(() => undefined) : undefined;
  const { activityWeight, category = '' } = (content ?? {}) as { activityWeight?: number; category?: string };
  return activityWeight || CATEGORY_WEIGHTS[category] || USUAL_WEIGHT;
}

/** The log for somebody who trained along. It keeps its id, so taking it twice leaves one. */
export const copyOfSharedLog = (log: WorkoutLog, activityWeight: number, weightInLbs?: number): WorkoutLog => ({
  ...log,
  isCopy: true,
  savedToHealth: false,
  savedToHealthIntegrations: [],
  calories: workoutCalories(weightInLbs, countable(log.minutesCompleted), activityWeight),
});
