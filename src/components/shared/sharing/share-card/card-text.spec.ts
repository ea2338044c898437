/*
 * Checks that short names keep size 58, while 22 square letters shrink to 46, as 1015 / 22 is
 * 46.1.
 */
import { expect, it } from 'vitest';
import { fittingSize } from './card-text';

it.each([
  ['Full body', 58],
  ['全身トレーニング', 58],
  ['上級者のための全身筋力トレーニングと柔軟体操', 46],
])('sets "%s" in a size at which it stays on the card', (name, size) => {
  expect(fittingSize(name, 58, 1015)).toBe(size);
});
