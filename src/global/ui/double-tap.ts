/** How long after the first tap a hasty finger's second one may still come, and how far from it. */
const DOUBLE_TAP_MS = 400;
const DOUBLE_TAP_PX = 24;

/** What a tap can work. All within one of them counts as the same place, and the innermost one decides. */
const CONTROLS =
  'a, button, input, select, textarea, label, summary, tr, [role="button"], ion-item, .ion-activatable, ' +
  'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading, ion-toast';

interface Finger {
  at: number;
  x: number;
  y: number;
  taps: number;
}

/** A mouse's clicks are counted by the browser, as the member has set it. */
let finger: Finger | undefined;
/** What the first tap hit: null for nothing that can be worked, undefined where it was none, such as a swipe. */
let first: Element | null | undefined;
let isStray = false;

/**
 * The second half of a double tap does nothing to what wasn't under the first: the page behind a dialog that closes, a
 * dialog that comes up, a list that moves. Tapping the same control quickly goes on working it.
 */
export function ignoreStraySecondTaps(): void {
  const options = { capture: true };
  window.addEventListener('pointerdown', countTaps, options);
  // Comes at the end of a finger's tap, and gives a field the focus.
  window.addEventListener('mousedown', compareWithFirst, options);
  window.addEventListener('click', dropStray, options);
}

function countTaps({ pointerType, timeStamp: at, clientX: x, clientY: y }: PointerEvent) {
  isStray = false;
  const last = finger;
  finger = undefined;
  if (pointerType === 'mouse') return;
  const isAgain = last && at - last.at < DOUBLE_TAP_MS && Math.hypot(x - last.x, y - last.y) < DOUBLE_TAP_PX;
  finger = { at, x, y, taps: isAgain ? last.taps + 1 : 1 };
  if (!isAgain) first = undefined;
}

function compareWithFirst(press: MouseEvent) {
  const control = press.target instanceof Element ? press.target.closest(CONTROLS) : null;
  const taps = finger?.taps ?? press.detail;
  if (taps < 2 || first === undefined) first = control;
  isStray = control !== first;
  if (isStray) press.preventDefault();
}

/** A key's click has no `detail`, and a script's isn't trusted. */
function dropStray(click: MouseEvent) {
  if (!isStray || !click.isTrusted || !click.detail) return;
  click.preventDefault();
  click.stopImmediatePropagation();
}
