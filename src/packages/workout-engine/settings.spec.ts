/*
 * Checks small conversions of the workout engine: lengths from outside, clock and log texts,
 * cool-down time and video timing. Tables of input and expected result drive most of the tests,
 * and the last two groups build a workout through createWorkout and read one value from it.
 */
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { boundLength } from './settings';
import { createWorkout, exercise } from './testing/sample-workout';
import { getCooldownSeconds } from './what-follows';
import { WorkoutUtil } from './workout-util';

it.each([
  ['45', 'minutes', 45],
  [600, 'minutes', 60],
  [1e9, 'rounds', 12],
  ['-3', 'rounds', 1],
  [12.4, 'rounds', 12],
  [900, 'seconds', 600],
  [0, 'seconds', undefined],
  ['', 'minutes', undefined],
  ['soon', 'minutes', undefined],
  [Number.POSITIVE_INFINITY, 'minutes', undefined],
  [null, 'minutes', undefined],
  [undefined, 'minutes', undefined],
] as const)('a length of %s %s from outside counts as %s', (length, unit, expected) => {
  expect(boundLength(length, unit)).toBe(expected);
});

it.each([
  [-5, '0:00'],
  [59.6, '0:59'],
  [65, '1:05'],
  [3725, '1:02:05'],
  [36000, '10:00:00'],
])('%s seconds are shown as %s', (seconds, text) => {
  expect(new WorkoutUtil().secondsToHms(seconds)).toBe(text);
});

it('writes the UTC time of a log also in the hour that the member’s clock leaves out', () => {
  // On this date New York clocks jump from 2:00 to 3:00, so a text put together from local time
  // could not show 02:30. The zone is restored even if the expectation fails.
  vi.stubEnv('TZ', 'America/New_York');
  onTestFinished(() => void vi.unstubAllEnvs());
  expect(new WorkoutUtil().getLogDates(new Date('2026-03-08T02:30:00Z')).utc_created).toBe('2026-03-08 02:30:00');
});

describe('the time for the cool-downs', () => {
  it('counts every change of sides', () => {
    const sided = (slug: string) => exercise(slug, { switchOption: true });
    const secondsOf = (cooldownExercises: ReturnType<typeof exercise>[]) =>
      getCooldownSeconds(createWorkout({ cooldownExercises }, { settings: { userWorkoutLength: 10 } }));
    // Each cool-down takes 30 seconds plus 5 of transition, and a change of sides adds 5: 3 * 35 +
    // 2 * 5 = 115.
    expect(secondsOf([exercise('a'), sided('b'), sided('c')])).toBe(115);
    expect(secondsOf([sided('a'), exercise('b')])).toBe(75);
  });
});

describe('the video of a held exercise', () => {
  it.each([
    [
      [1500, 4000],
      [2500, 4500],
    ],
    [undefined, [0, 0]],
    [[1500], [2500, 0]],
  ])('with the timing %s', (videoTiming, expected) => {
    const workout = createWorkout({ allowWarmup: false, exercises: [exercise('hold', { videoTiming })] });
    // The first entry comes back 1000 higher, the second 500 higher, and a missing one as 0.
    expect([0, 1].map((side) => workout.getExercise(0).getVideoTiming(side))).toEqual(expected);
  });
});
