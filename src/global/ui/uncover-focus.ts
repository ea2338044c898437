/** The kit's own lie over the content of some pages. */
const BARS = 'ion-header, ion-footer, ion-tab-bar, ion-fab';

/** Pixels between the control and what cuts it off, for the ring around what has the focus. */
const GAP = 8;

/**
 * Browsers scroll to the control that the keyboard reaches, unless it lies within the scrolled area already. A bar that
 * stays in place there may cover it, and nobody would see where they are.
 */
export function uncoverFocus(): void {
  // What was pressed was seen, and a phone makes room for its on-screen keyboard by itself.
  let isPressed = false;
  document.addEventListener('pointerdown', () => (isPressed = true), { capture: true });
  document.addEventListener('keydown', () => (isPressed = false), { capture: true });
  const uncover = () => {
    const control = document.activeElement;
    // The kit's controls hold what has the focus.
    const isSeen = (control?.shadowRoot?.activeElement ?? control)?.matches(':focus-visible');
    if (!(control instanceof HTMLElement) || !isSeen || isPressed) return;
    bringIntoRow(control);
    bringOut(control);
  };
  // The browser may scroll after the event.
  document.addEventListener('focusin', () => requestAnimationFrame(uncover));
}

/** In a row that scrolls sideways, a few pixels of a card are enough for the browser. */
function bringIntoRow(control: HTMLElement) {
  let row = control.parentElement;
  while (row && !(row.scrollWidth > row.clientWidth && /auto|scroll/.test(getComputedStyle(row).overflowX)))
    row = row.parentElement;
  if (!row) return;
  const frame = row.getBoundingClientRect();
  const { left, right } = control.getBoundingClientRect();
  const hidden = left < frame.left ? left - GAP - frame.left : Math.min(right + GAP - frame.right, left - frame.left);
  if (left < frame.left || right > frame.right) row.scrollBy({ left: hidden, behavior: 'instant' });
}

/** No further than needed, so that the eye keeps its place. Where the bar is at the other edge, nothing moves. */
function bringOut(control: HTMLElement) {
  for (const margin of ['scrollMarginTop', 'scrollMarginBottom'] as const) {
    const bar = barOver(control);
    if (!bar) return;
    control.style[margin] = `${bar.clientHeight + GAP}px`;
    control.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior: 'instant' });
    control.style[margin] = '';
  }
  // Several bars, one below the other.
  if (barOver(control)) control.scrollIntoView({ block: 'center', behavior: 'instant' });
}

/** What covers its upper or lower edge. */
function barOver(control: Element): Element | undefined {
  const { left, top, bottom, width } = control.getBoundingClientRect();
  for (const y of [top + 4, bottom - 4]) {
    let above = document.elementFromPoint(left + width / 2, y);
    for (; above && !above.contains(control) && !control.contains(above); above = above.parentElement)
      if (above.matches(BARS) || ['sticky', 'fixed'].includes(getComputedStyle(above).position)) return above;
  }
  return undefined;
}
