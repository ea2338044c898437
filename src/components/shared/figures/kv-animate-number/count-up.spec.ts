/*
 * Covers counting up and down, overshooting the duration, decimals and equal ends.
 */
import { expect, it } from 'vitest';
import { countTowards } from './count-up';

// Halfway, at 250 ms, 0 to 1234 gives 617.
it.each([
  [0, 1234, 0, 0],
  [0, 1234, 250, 617],
  [0, 1234, 500, 1234],
  [0, 1234, 900, 1234],
  [100, 50, 250, 75],
  [100, 50, 600, 50],
  [0, 2.5, 100, 0.5],
  [7, 7, 100, 7],
])('counts from %d to %d: after %d ms it shows %d', (from, to, elapsed, shown) => {
  expect(countTowards(from, to, elapsed)).toBe(shown);
});
