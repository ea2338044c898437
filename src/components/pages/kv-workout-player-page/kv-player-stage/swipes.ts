import { createSwipeGesture } from '../../../../global/ui/swipe-gesture';

/** Listens for sideways swipes on an element, until the returned function is called. */
export function onSwipes(element: HTMLElement, swipedRight: () => void, swipedLeft: () => void): () => void {
  const listeners = new AbortController();
  const options = { capture: true, signal: listeners.signal };
  let hasSwiped = false;
  const noting = (swiped: () => void) => () => {
    hasSwiped = true;
    swiped();
  };

  // A mouse ends its swipe with a click, which would pause the workout.
  element.addEventListener('pointerdown', () => (hasSwiped = false), options);
  element.addEventListener('click', (click) => hasSwiped && click.stopPropagation(), options);

  const gesture = createSwipeGesture(element, noting(swipedRight), noting(swipedLeft));
  void gesture.then((swipe) => swipe.enable());
  return () => {
    listeners.abort();
    void gesture.then((swipe) => swipe.destroy());
  };
}
