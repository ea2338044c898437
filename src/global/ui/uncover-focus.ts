/**
 * Browsers scroll to the control that the keyboard reaches, unless it lies within the scrolled area already. A bar that
 * stays in place there may cover it, and nobody would see where they are.
 */
export function uncoverFocus(): void {
  document.addEventListener('focusin', () => {
    const control = document.activeElement;
    if (control?.matches(':focus-visible') && isUnderBar(control))
      control.scrollIntoView({ block: 'center', behavior: 'instant' });
  });
}

/** At its upper or lower edge. */
function isUnderBar(control: Element): boolean {
  const { left, top, bottom, width } = control.getBoundingClientRect();
  return [top + 4, bottom - 4].some((y) => {
    let above = document.elementFromPoint(left + width / 2, y);
    for (; above && !above.contains(control) && !control.contains(above); above = above.parentElement)
      if (['sticky', 'fixed'].includes(getComputedStyle(above).position)) return true;
    return false;
  });
}
