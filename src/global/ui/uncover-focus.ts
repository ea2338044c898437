/** The kit's own lie over the content of some pages. */
const BARS = 'ion-header, ion-footer, ion-tab-bar';

/**
 * Browsers scroll to the control that the keyboard reaches, unless it lies within the scrolled area already. A bar that
 * stays in place there may cover it, and nobody would see where they are.
 */
export function uncoverFocus(): void {
  const uncover = () => {
    const control = document.activeElement;
    // The kit's controls hold what has the focus.
    const isSeen = (control?.shadowRoot?.activeElement ?? control)?.matches(':focus-visible');
    if (control && isSeen && isUnderBar(control)) control.scrollIntoView({ block: 'center', behavior: 'instant' });
  };
  // The browser may scroll after the event.
  document.addEventListener('focusin', () => requestAnimationFrame(uncover));
}

/** At its upper or lower edge. */
function isUnderBar(control: Element): boolean {
  const { left, top, bottom, width } = control.getBoundingClientRect();
  return [top + 4, bottom - 4].some((y) => {
    let above = document.elementFromPoint(left + width / 2, y);
    for (; above && !above.contains(control) && !control.contains(above); above = above.parentElement)
      if (above.matches(BARS) || ['sticky', 'fixed'].includes(getComputedStyle(above).position)) return true;
    return false;
  });
}
