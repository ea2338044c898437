import type { CustomWorkoutDoc } from '../global/custom-workouts/custom-workout';

export interface CustomWorkoutsState {
  customEditWorkoutsById: Record<string, CustomWorkoutDoc>;
  customWorkoutsLoaded: boolean;
  sortedCustomWorkoutIds: string[];
}

export const initialCustomWorkoutsState = (): CustomWorkoutsState => ({
  customEditWorkoutsById: {},
  customWorkoutsLoaded: false,
  sortedCustomWorkoutIds: [],
});
