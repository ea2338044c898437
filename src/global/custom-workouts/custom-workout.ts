import type { ExerciseWithOptions, WorkoutAllowances } from '../../packages/kv-api';

/** What the member edits of a custom workout. */
export interface CustomWorkoutDraft extends WorkoutAllowances {
  name: string | null;
  description: string | null;
  category: string;
  timingStyle: string;
  /** The slugs of `exercisesWithOptions`, in the same order. */
  workout: string[];
  exercisesWithOptions: ExerciseWithOptions[];
  deleted: boolean;
}

/** A member's custom workout, users/{uid}/customWorkouts/{id}. */
export interface CustomWorkoutDoc extends CustomWorkoutDraft {
  id: string;
  /** Position in the member's list, ascending; old workouts may have none. */
  order?: number;
}

/** The entry that stands for a rest. */
export const REST_SLUG = 'break';

/** What an entry lasts when it is first given a length of its own. */
export const TIMED_ENTRY_SECONDS = 30;

/** The order that puts a new workout above all of these, also after some were deleted or moved. */
export function orderAbove(workouts: Pick<CustomWorkoutDoc, 'order'>[]): number {
  return Math.min(0 - workouts.length, ...workouts.map(({ order = 0 }) => order - 1));
}

/** Whether any entry departs from the member's settings. */
export const hasOwnTimings = (entries: ExerciseWithOptions[]): boolean =>
  entries.some(({ timing }) => timing !== 'default');

/** The entry with a length of its own, or without. Its other fields stay. */
export function withExerciseTiming<Entry extends Pick<ExerciseWithOptions, 'slug'>>(entry: Entry, timed: boolean) {
  return timed
    ? { ...entry, timing: 'time' as const, exerciseLength: TIMED_ENTRY_SECONDS }
    : { ...entry, timing: 'default' as const, exerciseLength: null };
}
