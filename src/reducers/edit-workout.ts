/*
 * Keeps the draft behind the workout editor. Changes to the exercise list go through
 * withExercises, which derives the plain slug list from the detailed entries so that the two stay
 * in step. Timings are built by two helpers, one for default entries and one for a member's own
 * choice. A category change also adjusts the timing style and the allowances.
 */
import { type CustomWorkoutDraft, hasOwnTimings, TIMED_ENTRY_SECONDS } from '../global/custom-workouts/custom-workout';
import { removeUndefinedDeep } from '../global/utils/records';
import { toCustomWorkoutPayload } from '../global/workouts/custom-workout-payload';
import { type ContentWorkout, type ExerciseWithOptions, getCategoryAllowances } from '../packages/kv-api';
import { type Action, ActionType } from './action-types';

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

export function editWorkoutReducer(state = initialEditWorkoutState(), action: Action): EditWorkoutState {
  switch (action.type) {
    case ActionType.SET_EDIT_WORKOUT: {
      // A patch may leave the exercises out, and then the draft's list stays. An empty array is
      // truthy, so it does clear both lists.
      const { exercisesWithOptions } = action.editWorkout;
      const draft = { ...state, ...action.editWorkout };
      return exercisesWithOptions ? withExercises(draft, exercisesWithOptions) : draft;
    }
    case ActionType.SET_EDIT_WORKOUT_CATEGORY:
      return withCategory(state, action.category);
    case ActionType.EDIT_HYDRATED_WORKOUT:
      return toDraft(action.workout);
    case ActionType.EDIT_WORKOUT_ADD_EXERCISES: {
      // Judged on the list before the addition, so new entries take the kind of timing that is
      // already in use.
      const isTimed = hasOwnTimings(state.exercisesWithOptions);
      return withExercises(state, [
        ...state.exercisesWithOptions,
        ...action.slugs.map((slug) => exerciseWithTiming(slug, isTimed)),
      ]);
    }
    case ActionType.REMOVE_EDIT_WORKOUT_EXERCISE:
      // Removal goes by position, because the same slug may stand in the list more than once.
      return withExercises(
        state,
        state.exercisesWithOptions.filter((_, index) => index !== action.index),
      );
    case ActionType.SET_EDIT_WORKOUT_ADVANCED_TIMING:
      // Entries are rebuilt from the slug alone, so switching in either direction drops the counts
      // and lengths set for single exercises.
      return withExercises(
        state,
        state.exercisesWithOptions.map(({ slug }) => exerciseWithTiming(slug, action.advancedTiming)),
      );
    case ActionType.SET_EDIT_WORKOUT_ADVANCED_TIMING_AT_INDEX:
      // The slug comes from the entry in place; the action can change its timing but not the
      // exercise.
      return withExercises(
        state,
        state.exercisesWithOptions.map((exercise, index) =>
          index === action.index ? withTiming(exercise.slug, action.exerciseWithOptions) : exercise,
        ),
      );
    case ActionType.RESET_EDIT_WORKOUT_STATE:
      return initialEditWorkoutState();
    default:
      return state;
  }
}

/**
 * The order and any repeated slugs carry over, so index n means the same exercise in both lists.
 */
const withExercises = (state: EditWorkoutState, exercisesWithOptions: ExerciseWithOptions[]): EditWorkoutState => ({
  ...state,
  exercisesWithOptions,
  workout: exercisesWithOptions.map(({ slug }) => slug),
});

const exerciseWithTiming = (slug: string, isTimed: boolean): ExerciseWithOptions =>
  isTimed ? { timing: 'time', slug, exerciseLength: TIMED_ENTRY_SECONDS } : { timing: 'default', slug };

/** Keeps the one number that belongs to the timing. */
function withTiming(
  slug: string,
  { timing = 'default', repCount, exerciseLength }: Partial<ExerciseWithOptions>,
): ExerciseWithOptions {
  // With timing "rep", a leftover exerciseLength is dropped.
  if (timing === 'rep') return { slug, timing, repCount };
  if (timing === 'time') return { slug, timing, exerciseLength };
  return { slug, timing };
}

/** Yoga has a timing style of its own, which no other category can take. */
function withCategory(state: EditWorkoutState, category: string): EditWorkoutState {
  // Leaving yoga turns its style into "standard"; a style other than yoga survives a change
  // between other categories.
  const otherStyle = state.timingStyle === 'yoga' ? 'standard' : state.timingStyle;
  return {
    ...state,
    category,
    timingStyle: category === 'yoga' ? 'yoga' : otherStyle,
    ...getCategoryAllowances(category),
  };
}

/** What the workout leaves open follows from its category, and else from a new draft. */
function toDraft(workout: ContentWorkout): EditWorkoutState {
  // Later spreads win. Undefined values must go first, since spreading one would overwrite the
  // default beneath it. Nothing of the previous draft is kept.
  return {
    ...initialEditWorkoutState(),
    ...getCategoryAllowances(workout.category),
    ...removeUndefinedDeep(toCustomWorkoutPayload(workout)),
  };
}
