/*
 * Plays pointer events on a button inside a card and counts long presses against clicks, with fake
 * timers in place of real waiting. The listener is on the card, so the events have to bubble up to
 * it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { onLongPress } from './long-press';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// 499 and 500 ms lie on either side of the limit; a move of 6 pixels is forgiven, one of 30 is
// not.
it.each([
  { what: 'a tap', held: 499, moved: 0, presses: 0, clicks: 1 },
  { what: 'a hold', held: 500, moved: 0, presses: 1, clicks: 0 },
  { what: 'a hold with a trembling finger', held: 900, moved: 6, presses: 1, clicks: 0 },
  { what: 'a slow drag', held: 900, moved: 30, presses: 0, clicks: 1 },
])('tells $what apart, and lets the next tap through', ({ held, moved, presses, clicks }) => {
  const card = document.createElement('div');
  const link = card.appendChild(document.createElement('button'));
  const [pressed, clicked] = [vi.fn(), vi.fn()];
  link.addEventListener('click', clicked);
  onLongPress(card, pressed);
  const point = (type: string, clientX = 0) => link.dispatchEvent(new PointerEvent(type, { bubbles: true, clientX }));

  point('pointerdown');
  point('pointermove', moved);
  vi.advanceTimersByTime(held);
  point('pointerup');
  // Stands for the click a browser sends on release, which a hold has to swallow.
  link.click();
  expect([pressed.mock.calls.length, clicked.mock.calls.length]).toEqual([presses, clicks]);

  // Swallowing must end soon after the hold, so that a later tap counts.
  vi.advanceTimersByTime(10);
  link.click();
  expect(clicked).toHaveBeenCalledTimes(clicks + 1);
});
