/*
 * Checks when the workout takes a rest break by stepping a real workout through its playlist
 * without playing it. For each item the helper moves the index, lets the workout decide, and only
 * then adds to the count, since the decision already reckons the current item as one more.
 */
import { describe, expect, it } from 'vitest';
import type { WorkoutSettings } from './records';
import { createWorkout, exercises } from './testing/sample-workout';

/** Goes through the playlist as the player does, and writes down what is played. */
function playThrough(list: string[], settings: Partial<WorkoutSettings> = {}, warmups: string[] = []) {
  const workout = createWorkout(
    { exercises: exercises(...list), warmupExercises: exercises(...warmups), allowWarmup: warmups.length > 0 },
    { settings: { breakFrequency: 2, ...settings } },
  );
  // Plenty of time left, so that the end of the workout suppresses no break; the last test covers
  // that case.
  workout.totalTimeRemaining = 3000;
  return workout.getExercises().map(({ slug }, index) => {
    workout.currentExerciseIndex = index;
    workout.decideNext();
    const isBreakNext = workout.takeRestBreakNext;
    workout.exerciseCountBetweenBreaks += workout.countUpForBreak ? 1 : 0;
    return isBreakNext ? `${slug}, rest` : slug;
  });
}

describe('rest breaks', () => {
  it.each([
    ['follow every second exercise', {}, ['a', 'b, rest', 'c', 'd, rest', 'e']],
    ['follow every fifth without a choice', { breakFrequency: 0 }, ['a', 'b', 'c', 'd', 'e, rest']],
    ['are left out', { shouldPlayRestBreaks: false }, ['a', 'b', 'c', 'd', 'e']],
    ['are left out when they take no time', { breakLength: 0 }, ['a', 'b', 'c', 'd', 'e']],
  ])('%s', (_, settings, expected) => {
    // With a frequency of 2, "b" meets a count of 1, and (1 + 1) % 2 is 0; a frequency of 0 falls
    // back to 5.
    expect(playThrough(['a', 'b', 'c', 'd', 'e'], settings)).toEqual(expected);
  });

  it('never part the two sides of an exercise, which count once', () => {
    // The left side leaves the count at 1, so the break falls due again on the right side.
    expect(playThrough(['a', 'plank-left', 'plank-right', 'b', 'c', 'd'])).toEqual([
      'a',
      'plank-left',
      'plank-right, rest',
      'b',
      'c, rest',
      'd',
    ]);
  });

  it('are not earned by warming up, and don’t follow a break of the workout’s own', () => {
    expect(playThrough(['a', 'break', 'b', 'c'], {}, ['warm', 'warmer'])).toEqual([
      'warm',
      'warmer',
      'a',
      'break',
      'b, rest',
      'c',
    ]);
  });

  it('are not taken before the last exercise ends, nor while one is taken', () => {
    const workout = createWorkout({ allowWarmup: false }, { settings: { breakFrequency: 2 } });
    // One exercise already counted makes a break due, so only time or a running break can prevent
    // it.
    workout.exerciseCountBetweenBreaks = 1;
    const isTaken = (totalTimeRemaining: number, onBreak = false) => {
      Object.assign(workout, { totalTimeRemaining, onBreak });
      workout.decideNext();
      return workout.takeRestBreakNext;
    };
    expect([isTaken(200), isTaken(200, true), isTaken(20)]).toEqual([true, false, false]);
  });
});
