/*
 * Pins down how planProgress counts ticks, using tiny plans.
 */
import { expect, it } from 'vitest';
import { planProgress } from './plan-progress';

// "gone" has left the plan, so only "b" counts; an empty plan has no next workout, yet isn't
// finished.
it.each([
  ['abc', { b: true, gone: true }, 1, 0, false],
  ['abc', { a: true, b: false }, 1, 1, false],
  ['abc', { a: true, b: true, c: true }, 3, -1, true],
  ['', {}, 0, -1, false],
])('counts the workouts "%s" with the ticks %o', (slugs, ticks, completedCount, nextIndex, isFinished) => {
  // Each letter becomes one workout, so "" is an empty plan.
  const workouts = [...slugs].map((slug) => ({ slug }));
  const completions = Object.entries(ticks).map(([workoutSlug, completed]) => ({ workoutSlug, completed }));
  expect(planProgress(workouts, completions)).toMatchObject({ completedCount, nextIndex, isFinished });
});
