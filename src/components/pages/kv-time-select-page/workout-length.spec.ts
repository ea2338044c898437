/*
 * Pins down the steps of the length buttons at their edges, and which recommendations a workout
 * yields in which unit.
 */
import { expect, it } from 'vitest';
import { longer, MINUTES, ROUNDS, recommendations, shorter } from './workout-length';

// The step changes at 5 minutes: 4 goes up by 1 to 5, while 5 goes down by 1 to 4 but up by 5 to
// 10. At the top, 57 + 5 is cut to 60.
it.each([
  [1, MINUTES, 1, 2],
  [4, MINUTES, 3, 5],
  [5, MINUTES, 4, 10],
  [7, MINUTES, 2, 12],
  [57, MINUTES, 52, 60],
  [60, MINUTES, 55, 60],
  [2, ROUNDS, 1, 3],
  [12, ROUNDS, 11, 12],
])('from %i %o the buttons lead to %i and %i', (length, unit, less, more) => {
  expect([shorter(length, unit), longer(length, unit)]).toEqual([less, more]);
});

it("recommends in the workout's own unit, and no level that has no value", () => {
  const lengths = { recommendedWorkoutLengths: { advanced: 20, beginner: 10 }, recommendedCircuits: { beginner: 2 } };
  expect(recommendations({ ...lengths, timingStyle: 'standard' })).toEqual([
    { level: 'beginner', length: 10, unit: MINUTES },
    { level: 'advanced', length: 20, unit: MINUTES },
  ]);
  // Yoga counts in rounds whether the timing style or the category says so, even beside a standard
  // timing style.
  for (const workout of [{ timingStyle: 'yoga' }, { timingStyle: 'standard', category: 'yoga' }]) {
    expect(recommendations({ ...lengths, ...workout })).toEqual([{ level: 'beginner', length: 2, unit: ROUNDS }]);
  }
  expect(recommendations(undefined)).toEqual([]);
});
