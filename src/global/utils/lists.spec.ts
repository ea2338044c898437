/*
 * Checks the list helpers; a shuffle is random, so sorting it back shows that no number was lost
 * or doubled.
 */
import { expect, it } from 'vitest';
import { integerRange, lastItemValue, shuffleInPlace } from './lists';

it('lists', () => {
  expect(integerRange(2, 4)).toEqual([2, 3, 4]);
  expect(integerRange(4, 2)).toEqual([]);
  expect([0, 1].map((index) => lastItemValue(['a', 'b'], index))).toEqual([undefined, 'full']);
  const list = integerRange(1, 50);
  expect(shuffleInPlace(list)).toBe(list);
  expect([...list].sort((a, b) => a - b)).toEqual(integerRange(1, 50));
});
