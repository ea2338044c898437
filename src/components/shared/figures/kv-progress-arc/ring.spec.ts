/*
 * Checks the ring's arithmetic without rendering: open length, clock text, font size and the value
 * under a pointer.
 */
import { describe, expect, it } from 'vitest';
import { CIRCUMFERENCE, dashOffset, dialValue, secondsAsClock, textSize } from './ring';

describe('the ring', () => {
  // 45 of 30 is capped at a full ring; a missing value or maximum counts as empty.
  it.each([
    [0, 30, CIRCUMFERENCE],
    [15, 30, CIRCUMFERENCE / 2],
    [30, 30, 0],
    [45, 30, 0],
    [undefined, 30, CIRCUMFERENCE],
    [10, undefined, CIRCUMFERENCE],
  ])('%s of %s leaves %d open', (value, maxValue, offset) => {
    expect(dashOffset(value, maxValue)).toBeCloseTo(offset);
  });

  it.each([
    [45, '45'],
    [59, '59'],
    [60, '1:00'],
    [125, '2:05'],
    [3600, '1:00:00'],
    [3725, '1:02:05'],
  ])('shows %d seconds as %s', (seconds, text) => {
    expect(secondsAsClock(seconds)).toBe(text);
  });

  // The size is looked up by text length: 4 characters give 22, and 7 run past the table to 14.
  it('sets longer texts smaller, and makes room for a label', () => {
    expect(['7', '100', '2:05', '12:05', '1:02:05'].map((text) => textSize(text, true).fontSize)).toEqual([
      32, 26, 22, 17, 14,
    ]);
    expect(textSize('21', true).y).toBe('49%');
    expect(textSize('21', false).y).toBe('57%');
  });

  // The top is both ends of the dial. Just left of it the angle is about 359.4 degrees, and 59.9
  // is rounded up to 60.
  it.each([
    ['the top', 100, 0, 0],
    ['just after the top', 101, 0, 1],
    ['3 o’clock', 200, 100, 15],
    ['6 o’clock', 100, 200, 30],
    ['just before the top', 99, 0, 60],
  ])('is at its value at %s', (_place, x, y, value) => {
    expect(dialValue(x, y, 200, 60)).toBe(value);
  });
});
