/*
 * Pins the order of the activity list at its start and at places 12 to 14, and its 105 distinct
 * keys.
 */
import { expect, it } from 'vitest';
import { sortedExternalActivityTypes } from './external-activities';

it('the activities begin with those that most members do', () => {
  const keys = sortedExternalActivityTypes().map(({ key }) => key);
  expect(keys.slice(0, 3)).toEqual(['walking', 'running.jogging', 'biking.road']);
  expect(keys.slice(11, 14)).toEqual(['play', 'aerobics', 'archery']);
  expect(new Set(keys).size).toBe(105);
});
