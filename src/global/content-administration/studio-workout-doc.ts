import { CATEGORY_DERIVED_FIELDS, STUDIO_REQUIRED_FIELDS } from './category-defaults';
import type { WorkoutDoc } from './workout-doc';

/** studioWorkouts/{id}: a class that is played from a video. */
export interface StudioWorkoutDoc extends WorkoutDoc {
  videoSource?: string;
  instructor?: string;
  /** Minutes. */
  length?: number;
}

/** An empty text or list counts as an answer. */
export const missingStudioFields = (workout: StudioWorkoutDoc): string[] =>
  [...STUDIO_REQUIRED_FIELDS, ...CATEGORY_DERIVED_FIELDS].filter((field) => workout[field] === undefined);
