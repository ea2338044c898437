/*
 * Pins down the seconds and workout lengths that follow from a workout's style, its items and the
 * member's settings. The first group reads lengths by playlist index, since the functions under
 * test take a place and not an item. The second asks how long the whole workout is, in minutes or
 * rounds. Expected values are written out, so a changed timing constant shows here too.
 */
import { describe, expect, it } from 'vitest';
import {
  getBreakLength,
  getChangeSidesSecond,
  getExerciseLength,
  getExerciseTotalLength,
  getLeadInLength,
  getNextExercisePreviewSecond,
  getWorkoutLength,
} from './lengths';
import { createWorkout, exercise } from './testing/sample-workout';

/**
 * A timed length of 0 has to count as no length: `forgotten` gets 30 seconds in a standard workout
 * and 20 in yoga, just like squats. Repetitions keep their 10 seconds in every style and get no
 * change of sides despite `switchOption`.
 */
const items = [
  exercise('squats'),
  exercise('plank', { switchOption: true }),
  exercise('hold', { timing: 'time', exerciseLength: 45 }),
  exercise('forgotten', { timing: 'time', exerciseLength: 0 }),
  exercise('break'),
  exercise('push-ups', { timing: 'rep', switchOption: true }),
];

describe('how long exercises and their transitions take', () => {
  // `40/10+5` means 40 seconds of exercise, 10 of transition and 5 for changing sides. The plank
  // takes 40 where only the style says seven, because the general branch adds the default
  // transition for two-sided exercises: 30 + 10.
  it.each([
    ['standard', { timingStyle: 'standard' }, ['30/5', '30/5+5', '45/5', '30/5', '30/5', '10/5']],
    ['circuit', { timingStyle: 'circuit' }, ['30/5', '30/5+5', '45/5', '30/5', '30/0', '10/5']],
    ['seven-minute', { slug: 'seven-minutes' }, ['30/10', '30/10+5', '45/10', '30/10', '30/10', '10/10']],
    ['seven without the name', { timingStyle: 'seven' }, ['30/10', '40/10+5', '45/10', '30/10', '30/10', '10/10']],
    ['yoga', { category: 'yoga' }, ['20/5', '20/5+5', '45/5', '20/5', '30/0', '10/5']],
    [
      'plan',
      { plan: true, recommendedLength: 15, defaultExerciseLength: 40 },
      ['40/5', '40/5+5', '45/5', '40/5', '40/0', '10/5'],
    ],
  ])('in a %s workout', (_, record, expected) => {
    const workout = createWorkout({ exercises: items, ...record }, { settings: { shouldPerformWarmUp: false } });
    // A plan ignores the warm-up setting and puts a break before its exercises, so the list can't
    // be expected at index 0.
    const start = workout.getExercises().findIndex(({ slug }) => slug === 'squats');
    const lengths = items.map((_item, offset) => {
      const index = start + offset;
      const [exerciseLength, leadIn] = [getExerciseLength(workout, index), getLeadInLength(workout, index)];
      const sideChange = getExerciseTotalLength(workout, index) - exerciseLength - leadIn;
      return `${exerciseLength}/${leadIn}${sideChange ? `+${sideChange}` : ''}`;
    });
    expect(lengths).toEqual(expected);
  });

  it('leaves warm-ups and cool-downs of a workout with a time limit as they are, whatever the member has chosen', () => {
    const settings = { exerciseLength: 60, leadInBreakSeconds: 0 };
    const standard = createWorkout({}, { settings });
    expect([getExerciseLength(standard, 0), getLeadInLength(standard, 0)]).toEqual([30, 5]);
    expect([getExerciseLength(standard, 2), getLeadInLength(standard, 2)]).toEqual([60, 0]);
    // The circuit style is asked for before the warm-up mark, so the chosen 0 reaches this
    // warm-up's transition, while its length stays at 30.
    const circuit = createWorkout({ timingStyle: 'circuit' }, { settings });
    expect([getExerciseLength(circuit, 0), getLeadInLength(circuit, 0)]).toEqual([30, 0]);
  });

  it('gives a rest behind a timed exercise that exercise’s length', () => {
    const workout = createWorkout({ exercises: items }, { settings: { shouldPerformWarmUp: false, breakLength: 20 } });
    expect([0, 2].map((index) => getBreakLength(workout, index))).toEqual([20, 45]);
  });

  // Halves round up: 45 / 2 = 22.5 becomes 23, and 25 / 3 = 8.33 becomes 8.
  it.each([
    [45, 15, 23],
    [30, 10, 15],
    [25, 8, 13],
    [10, 3, 5],
  ])('puts the marks of %i seconds on whole seconds', (exerciseLength, preview, firstSide) => {
    const workout = createWorkout({ exercises: [exercise('x', { timing: 'time', exerciseLength })] });
    const index = workout.exercises.length - 1;
    expect(getNextExercisePreviewSecond(workout, index)).toBe(preview);
    expect(getChangeSidesSecond(workout, index)).toBe(firstSide);
  });
});

describe('how long a workout is', () => {
  const settings = { userWorkoutLength: 12, userCircuitRounds: 3, userYogaRounds: 2 };
  // Zero counts as no choice, since `||` then falls through to the defaults.
  const none = { userWorkoutLength: 0, userCircuitRounds: 0, userYogaRounds: 0 };
  it.each([
    ['minutes', {}, settings, 12],
    ['rounds', { timingStyle: 'circuit' }, settings, 3],
    ['rounds', { slug: 'seven-minutes' }, settings, 3],
    ['rounds of yoga', { category: 3 }, settings, 2],
    ['the length of its plan', { plan: true, workoutLength: 20, recommendedLength: 15 }, settings, 20],
    ['the recommended length of its plan', { plan: true, workoutLength: 25, recommendedLength: 30 }, settings, 30],
    ['five minutes without a choice', {}, none, 5],
    ['one round without a choice', { timingStyle: 'circuit' }, none, 1],
  ])('%s', (_, record, chosen, expected) => {
    expect(getWorkoutLength(createWorkout(record, { settings: chosen }))).toBe(expected);
  });
});
