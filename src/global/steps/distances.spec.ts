/*
 * Checks the rounding to tenths, where 1000 m is 0.62 miles and gives 0.6, and that units other
 * than "kilometers" count as miles.
 */
import { expect, it } from 'vitest';
import { metersToDistances, metersToUnit } from './distances';

it('distances are given with one decimal', () => {
  expect(metersToDistances(1609.344)).toEqual({ miles: 1, kilometers: 1.6 });
  expect(metersToUnit(1000, 'km')).toBe(0.6);
  expect(metersToUnit(1000, 'kilometers')).toBe(1);
  expect(metersToUnit(undefined, 'kilometers')).toBe(0);
});
