/*
 * Drives the log through a sample workout: seconds go in first, then `add` or a completed exercise
 * turns them into minutes and calories, and `getLog` writes the record. The last test covers the
 * cleaning that `getLog` relies on.
 */
import { describe, expect, it } from 'vitest';
import { createWorkout } from '../testing/sample-workout';
import { removeUnsetFields } from './remove-unset-fields';

describe('the log of a workout', () => {
  // Half minutes are rounded, with ties going up: 44 s is 1.47 halves, so 1 half or 0.5; 45 s is
  // 1.5 halves, so 2 halves or 1.
  it.each([
    [14, 0],
    [15, 0.5],
    [44, 0.5],
    [45, 1],
    [89, 1.5],
    [600, 10],
  ])('rounds %i seconds to %s minutes', (seconds, minutes) => {
    const { log } = createWorkout();
    log.updateTotalTimeCompleted(seconds);
    log.add();
    expect(log.timeCompleted()).toBe(minutes);
  });

  // 600 s less 60 s of breaks is 0.15 h. At 150 pounds, or 68.18 kg, an activity weight of 9 gives
  // 92.05, so 92. A weight of 0 counts as entered and isn't replaced by 150.
  it.each([
    ['the usual weight', {}, {}, 61],
    ['no weight', { userWeightInLbs: 0 }, {}, 0],
    ['a harder workout', {}, { activityWeight: 9 }, 92],
  ])('counts what was burned between the rest breaks with %s', (_, settings, record, calories) => {
    const workout = createWorkout(record, { settings });
    workout.log.updateTotalTimeCompleted(600);
    for (let second = 0; second < 60; second += 1) {
      workout.log.addBreakSecond();
    }
    workout.getExercise(0).onComplete();
    expect(workout.log.getLog()).toMatchObject({ calories, minutesCompleted: 10 });
  });

  it('burns by the weight that the member has entered meanwhile', () => {
    const workout = createWorkout();
    workout.updateWorkoutSettings({ userWeightInLbs: 220 });
    expect(workout.log.weight()).toBeCloseTo(100);
  });

  it('says what was done, when and where, and holds nothing that can’t be stored', () => {
    const now = new Date(2026, 0, 5, 14, 3, 9);
    const workout = createWorkout(
      { category: 'strength', activityKey: 'weights' },
      { options: { now: () => now.getTime(), appVersion: '7.1.0', platform: 'web', deviceType: 'web' } },
    );
    // `createdOn` is local time and can be written out, but the UTC text depends on the machine's
    // time zone and is derived.
    const utc = now.toISOString().slice(0, 19).replace('T', ' ');
    // Strict equality also rejects keys that hold undefined, so unset fields such as `note` must
    // be gone altogether.
    expect(workout.log.getLog()).toStrictEqual({
      shouldSaveToHealth: true,
      calories: 0,
      appVersion: '7.1.0',
      platform: 'web',
      activityKey: 'weights',
      createdOn: '2026-01-05 14:03:09',
      deviceType: 'web',
      heartRate: '{average: false, peak: false}',
      minutesCompleted: 0,
      timestampMillis: now.getTime(),
      type: 'strength',
      utcCreated: utc,
      slug: 'sample',
      savedToHealth: false,
      name: 'Sample',
      collectionSlug: 'none',
    });
  });
});

it('cleans a record at every depth, and keeps what is merely empty', () => {
  const record = { a: undefined, b: Number.NaN, c: null, d: { e: undefined }, f: 0, g: [1, { h: Number.NaN }], i: '' };
  expect(removeUnsetFields(record)).toBe(record);
  expect(record).toStrictEqual({ c: null, d: {}, f: 0, g: [1, {}], i: '' });
});
