import { createGesture, type Gesture } from '@ionic/core';

/** Pixels; shorter movements are no swipe. */
const THRESHOLD = 40;

/** A sideways swipe on an element. The caller enables it, and destroys it when it leaves the page. */
export async function createSwipeGesture(
  el: HTMLElement,
  onSwipeRight?: () => void,
  onSwipeLeft?: () => void,
): Promise<Gesture> {
  return createGesture({
    el,
    gestureName: 'swipe',
    onEnd: ({ deltaX }) => {
      if (deltaX > THRESHOLD) onSwipeRight?.();
      else if (deltaX < -THRESHOLD) onSwipeLeft?.();
    },
  });
}
