/*
 * Builds the actions that carry filters and search terms to the reducers, in matching sets for
 * workouts and exercises; nothing is stored or searched here.
 */
import type { ExerciseFilters, WorkoutFilters } from '../global/catalogue/library-filters';
import { type Action, ActionType } from '../reducers/action-types';

// What members search for and choose in the two libraries.

export const setWorkoutFilters = (filters: WorkoutFilters): Action => ({
  type: ActionType.SET_WORKOUT_FILTERS,
  filters,
});

/**
 * The displayed text follows the term unless it is given: 'core' shows 'core', and null shows an
 * empty field.
 */
export const searchWorkouts = (searchTerm: string | null, searchDisplayValue = searchTerm ?? ''): Action => ({
  type: ActionType.SEARCH_WORKOUTS,
  searchTerm,
  searchDisplayValue,
});

export const clearWorkoutFilters = (): Action => ({ type: ActionType.CLEAR_WORKOUT_FILTERS });

export const setExerciseFilters = (filters: ExerciseFilters): Action => ({
  type: ActionType.SET_EXERCISE_FILTERS,
  filters,
});

export const searchExercises = (searchTerm: string | null, searchDisplayValue = searchTerm ?? ''): Action => ({
  type: ActionType.SEARCH_EXERCISES,
  searchTerm,
  searchDisplayValue,
});

export const clearExerciseFilters = (): Action => ({ type: ActionType.CLEAR_EXERCISE_FILTERS });
