import type { CustomWorkoutDraft } from '../global/custom-workouts/custom-workout';

/** The custom workout that is being edited. */
export type EditWorkoutState = CustomWorkoutDraft;

export const initialEditWorkoutState = (): EditWorkoutState => ({
  category: 'strength',
  description: null,
  name: null,
  workout: [],
  exercisesWithOptions: [],
  timingStyle: 'standard',
  deleted: false,
  allowRestBreaks: true,
  allowShuffle: true,
  allowWarmup: true,
});
