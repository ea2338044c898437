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
  /** Position in the member's list; newer workouts may have none. */
  order?: number;
}
