/*
 * Tries the alert, the sideways swipe and the confetti in a browser page, with clicks and mouse
 * events as input, and judges by what the page shows and which callbacks have run.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { askForReducedMotion } from '../../components/shared/testing/reduced-motion';
import { startUiKit } from '../../components/shared/testing/ui-kit';
import { showAlert } from './alert';
import { showConfetti } from './confetti';
import { createSwipeGesture } from './swipe-gesture';

startUiKit();

// The confetti test below replaces the clock, while polling in the other tests needs a real one.
afterEach(() => void vi.useRealTimers());

it.each([
  ['its button', () => page.getByRole('button', { name: 'OK' }).click()],
  [
    'a tap beside it',
    () => userEvent.click(document.querySelector('ion-alert') as Element, { position: { x: 5, y: 5 } }),
  ],
])('an alert waits until it is closed by %s', async (_way, close) => {
  const closed = vi.fn();
  void showAlert('Saved', 'All is well').then(closed);
  await expect.element(page.getByText('All is well')).toBeVisible();
  expect(closed).not.toHaveBeenCalled();
  await close();
  await expect.poll(() => closed).toHaveBeenCalledOnce();
});

// The threshold of 40 is itself no swipe, in either direction; the first pixel beyond it counts.
it.each([
  [41, ['right']],
  [40, []],
  [-40, []],
  [-41, ['left']],
])('a swipe of %d pixels counts as %j', async (distance, expected) => {
  const swipes: string[] = [];
  const area = document.body.appendChild(document.createElement('div'));
  const gesture = await createSwipeGesture(
    area,
    () => swipes.push('right'),
    () => swipes.push('left'),
  );
  gesture.enable();
  const mouse = (type: string, clientX: number) => area.dispatchEvent(new MouseEvent(type, { clientX, bubbles: true }));
  // The kit counts from where it has recognised a sideways movement.
  mouse('mousedown', 100 - Math.sign(distance) * 10);
  // For 41 the mouse is pressed at 90, recognised here at 100 and released at 141, which leaves a
  // distance of 41. For -41 the places are 110, 100 and 59.
  mouse('mousemove', 100);
  mouse('mouseup', 100 + distance);
  gesture.destroy();
  area.remove();
  expect(swipes).toEqual(expected);
});

describe('showConfetti', () => {
  it('clears up when the last strip has fallen', async () => {
    // The clock has to be replaced before the confetti starts, so that its frames are queued on
    // the false one and can be run through at once.
    vi.useFakeTimers();
    const fallen = showConfetti(50);
    expect(document.querySelector('#particle-canvas')).not.toBeNull();
    vi.runAllTimers();
    expect(await fallen).toBeNull();
    expect(document.querySelector('#particle-canvas')).toBeNull();
  });

  it('spares whoever wants less movement', async () => {
    askForReducedMotion();
    const fallen = showConfetti();
    // Looked up before the wait, since a canvas that was drawn and cleared again would be gone
    // afterwards.
    expect(document.querySelector('#particle-canvas')).toBeNull();
    expect(await fallen).toBeNull();
  });
});
