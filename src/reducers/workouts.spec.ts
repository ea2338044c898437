/*
 * Calls the reducers directly as functions, with no store and no component between. Each case
 * hands over a state and an action and compares what comes back; where the state is undefined, the
 * reducer starts from its own initial one. The player and the edited workout need several actions
 * in a row, so small helpers feed one result into the next. The later tests each take one slice:
 * the order of custom workouts, the count of filters, and the goal and level read from a plan's
 * slug.
 */
import { describe, expect, it, test } from 'vitest';
import { emptyWorkoutFilters } from '../global/catalogue/library-filters';
import type { CustomWorkoutDoc } from '../global/custom-workouts/custom-workout';
import type { ContentWorkout } from '../packages/kv-api';
import { type Action, ActionType } from './action-types';
import { customWorkoutsReducer } from './custom-workouts';
import { type EditWorkoutState, editWorkoutReducer, initialEditWorkoutState } from './edit-workout';
import { plansReducer } from './plans';
import { initialWorkoutPlayerState, type WorkoutPlayerSliceState, workoutPlayerReducer } from './workout-player';
import { initialWorkoutsState, workoutsReducer } from './workouts';

describe('the snapshot of the player', () => {
  // The default state is made anew on each call, so a call without a second argument starts from a
  // fresh player. Passing an earlier result continues from it.
  const update = (workoutPlayerState: Partial<WorkoutPlayerSliceState>, state = initialWorkoutPlayerState()) =>
    workoutPlayerReducer(state, { type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState });

  it('colours the timers by what the second counts as', () => {
    const warmingUp = update({ timerType: 'warm-up' });
    expect(warmingUp.totalWorkoutTimerColor).toBe('var(--color-kv-feature-2)');
    expect(warmingUp.timerColor).toBe('var(--color-kv-feature-2)');

    // Continues from the warm-up: the total's colour is the same as before, while the play colour
    // is orange.
    const leadingOut = update({ timerType: 'lead-out' }, warmingUp);
    expect(leadingOut.totalWorkoutTimerColor).toBe('var(--color-kv-feature-2)');
    expect(leadingOut.playColor).toBe('var(--color-kv-orange)');
  });

  it('tells how much is downloaded, also when the list did not come along', () => {
    // One of four is downloaded, so the progress is 1 / 4 = 0.25.
    const exercises = [true, false, false, false].map((isDownloaded) => ({
      name: '',
      url: '',
      isBreak: false,
      isDownloaded,
    }));
    const state = update({ exercises });
    expect(state.downloadProgress).toBe(0.25);
    // An update without a list must not reset the progress of the list already in the state.
    expect(update({ isPlaying: true }, state).downloadProgress).toBe(0.25);
    // An empty list has to give 0, where 0 / 0 would be NaN.
    expect(update({ exercises: [] }, state).downloadProgress).toBe(0);
  });

  it('drops the tooltip once a counted exercise was skipped', () => {
    const skip = (state: WorkoutPlayerSliceState) => workoutPlayerReducer(state, { type: ActionType.SKIP_EXERCISE });
    const resting = update({ exerciseTimingStyle: 'rep', timerType: 'lead-in' });
    // Compares by identity: outside the exercise itself a skip returns the very same state object.
    expect(skip(resting)).toBe(resting);
    // Only the timer type changes here; the 'rep' style comes along from the state before.
    expect(skip(update({ timerType: 'exercise' }, resting)).showNextTooltip).toBe(false);
  });
});

describe('the edited custom workout', () => {
  // Runs the actions in order, each on the state that the one before it left.
  const edit = (actions: Action[], state: EditWorkoutState = initialEditWorkoutState()) =>
    actions.reduce(editWorkoutReducer, state);
  const add = (...slugs: string[]): Action => ({ type: ActionType.EDIT_WORKOUT_ADD_EXERCISES, slugs });

  it('times added exercises when others are timed', () => {
    expect(edit([add('squat', 'break')]).exercisesWithOptions).toEqual([
      { slug: 'squat', timing: 'default' },
      { slug: 'break', timing: 'default' },
    ]);
    // The slug and the length are there to be ignored: the entry at index 0 stays 'squat', and a
    // counted exercise keeps no length.
    const counted: Action = {
      type: ActionType.SET_EDIT_WORKOUT_ADVANCED_TIMING_AT_INDEX,
      exerciseWithOptions: { slug: 'other', timing: 'rep', repCount: 12, exerciseLength: 20 },
      index: 0,
    };
    // The squat no longer has the default timing, so the plank gets a timing of its own, 30 long,
    // and not 'default' as above.
    expect(edit([add('squat'), counted, add('plank')]).exercisesWithOptions).toEqual([
      { slug: 'squat', timing: 'rep', repCount: 12 },
      { slug: 'plank', timing: 'time', exerciseLength: 30 },
    ]);
  });

  it('keeps both lists in step', () => {
    // The slug 'a' occurs twice, so this shows that removal goes by position: a, b, a without
    // index 0 is b, a. Removal by slug would leave only b.
    const draft = edit([add('a', 'b', 'a'), { type: ActionType.REMOVE_EDIT_WORKOUT_EXERCISE, index: 0 }]);
    expect(draft.workout).toEqual(['b', 'a']);
    expect(draft.exercisesWithOptions.map(({ slug }) => slug)).toEqual(['b', 'a']);

    // Copied first, because reverse() works in place and would change the draft that the next step
    // starts from.
    const exercisesWithOptions = [...draft.exercisesWithOptions].reverse();
    // Only the list with options is handed over; the plain list of slugs has to follow it.
    const reordered = edit([{ type: ActionType.SET_EDIT_WORKOUT, editWorkout: { exercisesWithOptions } }], draft);
    expect(reordered.workout).toEqual(['a', 'b']);
  });

  // Yoga brings its own timing style and turns shuffling off. Choosing strength afterwards undoes
  // both, while cardio leaves a circuit a circuit.
  it.each([
    [['yoga'], 'standard', 'yoga', false],
    [['yoga', 'strength'], 'standard', 'standard', true],
    [['cardio'], 'circuit', 'circuit', true],
  ])('choosing %s from the timing style %s gives %s', (categories, timingStyle, expected, allowShuffle) => {
    const choices = categories.map((category): Action => ({ type: ActionType.SET_EDIT_WORKOUT_CATEGORY, category }));
    const draft = edit(choices, { ...initialEditWorkoutState(), timingStyle });
    expect(draft).toMatchObject({ timingStyle: expected, allowShuffle });
  });

  it('starts from an existing workout with nothing left of the former draft', () => {
    const former = { ...initialEditWorkoutState(), description: 'For rainy days' };
    const workout = {
      slug: 'sun',
      name: 'Sun',
      category: 'yoga',
      timingStyle: 'yoga',
      exercises: [{ slug: 'cobra', name: 'Cobra', timing: 'time', exerciseLength: 40 }],
    } as ContentWorkout;
    // The whole state is compared, so a field left from the former draft would fail the test: the
    // description goes back to null. The exercise's name is not taken over, only its slug and
    // timing.
    expect(edit([{ type: ActionType.EDIT_HYDRATED_WORKOUT, workout }], former)).toEqual({
      name: 'Sun',
      description: null,
      category: 'yoga',
      timingStyle: 'yoga',
      workout: ['cobra'],
      exercisesWithOptions: [{ slug: 'cobra', timing: 'time', exerciseLength: 40 }],
      deleted: false,
      allowRestBreaks: false,
      allowShuffle: false,
      allowWarmup: false,
    });
  });
});

// By order come c (-1), e (0) and b (2). Those without one follow in reverse of the list, d before
// a. An order of 0 counts as chosen: a check for truthiness would put e among the others.
test('custom workouts stand in the chosen order, the others after them with the newest first', () => {
  const customWorkouts = [
    { id: 'a' },
    { id: 'b', order: 2 },
    { id: 'd' },
    { id: 'c', order: -1 },
    { id: 'e', order: 0 },
  ];
  const state = customWorkoutsReducer(undefined, {
    type: ActionType.SET_CUSTOM_EDIT_WORKOUTS,
    customWorkouts: customWorkouts as CustomWorkoutDoc[],
  });
  expect(state.sortedCustomWorkoutIds).toEqual(['c', 'e', 'b', 'd', 'a']);
  // The documents are kept by reference, not copied.
  expect(state.customEditWorkoutsById.b).toBe(customWorkouts[1]);
});

test('library filters count the options that are on', () => {
  // One option in each of two groups makes a count of 2, so the count runs across the groups.
  const filters = emptyWorkoutFilters();
  filters.category.yoga = true;
  filters.difficulty[2] = true;
  const filtered = workoutsReducer(undefined, { type: ActionType.SET_WORKOUT_FILTERS, filters });
  expect(filtered).toMatchObject({ filterCount: 2, filters });
  expect(workoutsReducer(filtered, { type: ActionType.CLEAR_WORKOUT_FILTERS })).toEqual(initialWorkoutsState());
});

// The slug gives the goal before the hyphen and the level after it. Without a hyphen the level is
// undefined, without a plan both are null, and the plan counts as loaded even then.
test.each([
  ['fitter-intermediate', 'fitter', 'intermediate'],
  ['custom', 'custom', undefined],
  [null, null, null],
])('the plan %s has the goal %s and the level %s', (currentPlanSlug, selectedGoal, selectedLevel) => {
  const state = plansReducer(undefined, { type: ActionType.SET_USER_DOC, userDoc: { plan: { currentPlanSlug } } });
  expect(state).toEqual({ activePlanSlug: currentPlanSlug, activePlanLoaded: true, selectedGoal, selectedLevel });
});
