const HOLD_MS = 500;

/** Pixels that a finger may wander while it holds. */
const TOLERANCE = 10;

/** The click that ends a press comes just after the release. */
const RELEASE_MS = 10;

/**
 * Tells when an element is held, by finger or mouse, and swallows the click that ends the hold, so that links and tap
 * handlers inside stay quiet. Scrolling is left to the page. Returns the function that stops listening.
 */
export function onLongPress(element: HTMLElement, pressed: () => void): () => void {
  const listeners = new AbortController();
  const options = { capture: true, signal: listeners.signal };
  let timer: ReturnType<typeof setTimeout> | undefined;
  let start: PointerEvent | undefined;
  let isPressing = false;

  const begin = (event: PointerEvent) => {
    clearTimeout(timer);
    isPressing = false;
    start = event.button === 0 ? event : undefined;
    if (!start) return;
    timer = setTimeout(() => {
      isPressing = true;
      pressed();
    }, HOLD_MS);
  };
  const move = ({ clientX, clientY }: PointerEvent) => {
    if (start && Math.hypot(clientX - start.clientX, clientY - start.clientY) > TOLERANCE) clearTimeout(timer);
  };
  const release = () => {
    if (!start) return;
    start = undefined;
    clearTimeout(timer);
    timer = setTimeout(() => (isPressing = false), RELEASE_MS);
  };
  const swallowClick = (event: Event) => {
    if (!isPressing) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  // Phones answer a held link or picture with a menu of their own.
  const keepMenuAway = (event: Event) => start && start.pointerType !== 'mouse' && event.preventDefault();

  element.addEventListener('pointerdown', begin, options);
  element.addEventListener('pointermove', move, options);
  element.addEventListener('pointerup', release, options);
  element.addEventListener('pointercancel', release, options);
  element.addEventListener('pointerleave', release, { signal: listeners.signal });
  element.addEventListener('click', swallowClick, options);
  element.addEventListener('contextmenu', keepMenuAway, options);

  return () => {
    clearTimeout(timer);
    listeners.abort();
  };
}
