import { focusHeading, headingText, makeHeading } from '../routing/page-heading';
import { findControls, takeFocus } from './take-focus';

/** Whatever lies over the page and has to be dealt with first. */
export const OPEN_OVERLAYS =
  ':is(ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading):not(.overlay-hidden)';

const HEADINGS = 'ion-title, h1, h2, h3, [role="heading"]';

/** Of those that were named here, since a name that the opener gave stays. */
const named = new WeakSet<Element>();
const lastFocus = new WeakMap<Element, HTMLElement | undefined>();
let isBackwards = false;
let isWatching = false;

/**
 * Makes an overlay usable without seeing it: it is called by its heading, or else by the button that opened it, and the
 * focus stays inside on every page of its stack.
 */
export function makeAccessible(overlay: HTMLElement): void {
  watchFocus();
  const openerName = nameOf(document.activeElement);
  const name = () => nameDialog(overlay, openerName);
  for (const event of ['ionModalDidPresent', 'ionPopoverDidPresent', 'ionActionSheetDidPresent'])
    overlay.addEventListener(event, name);
  // The stack's own events don't bubble.
  overlay.addEventListener('ionNavWillChange', () => rememberFocus(overlay), { capture: true });
  const enterPage = () => {
    name();
    focusNextPage(overlay);
  };
  overlay.addEventListener('ionNavDidChange', enterPage, { capture: true });
}

function nameDialog(overlay: HTMLElement, openerName: string) {
  const dialog = overlay.matches('[role="dialog"]') ? overlay : overlay.shadowRoot?.querySelector('[role="dialog"]');
  if (!dialog || (dialog.matches('[aria-label], [aria-labelledby]') && !named.has(dialog))) return;
  const heading = headingOf(overlay);
  if (heading) makeHeading(heading);
  const name = headingText(heading) || openerName;
  if (!name) return;
  dialog.setAttribute('aria-label', name);
  named.add(dialog);
}

const headingOf = (overlay: HTMLElement) =>
  [...overlay.querySelectorAll<HTMLElement>(HEADINGS)].find(
    (heading) => headingText(heading) && heading.checkVisibility(),
  );

/** The kit moves a button's label to the real button inside. */
function nameOf(opener: Element | null): string {
  if (!opener || opener === document.body) return '';
  const label = opener.ariaLabel ?? opener.shadowRoot?.querySelector('[aria-label]')?.ariaLabel;
  return label ?? headingText(opener);
}

const stackPage = (overlay: HTMLElement) =>
  [...overlay.querySelectorAll<HTMLElement>('ion-nav > .ion-page')].findLast((page) => page.checkVisibility());

function rememberFocus(overlay: HTMLElement) {
  const page = stackPage(overlay);
  const focused = document.activeElement;
  if (page) lastFocus.set(page, page.contains(focused) ? (focused as HTMLElement) : undefined);
}

/** Going back finds the control that led on. The first page leaves the focus to the dialog, which says its name. */
function focusNextPage(overlay: HTMLElement) {
  const page = stackPage(overlay);
  const isFirst = !overlay.querySelector('ion-nav > .ion-page-hidden') && page && !lastFocus.has(page);
  if (!page || isFirst || page.contains(document.activeElement)) return;
  const before = lastFocus.get(page);
  if (before && takeFocus(before)) return;
  focusHeading(headingOf(page) ?? page);
}

function watchFocus() {
  if (isWatching) return;
  isWatching = true;
  const noteDirection = ({ key, shiftKey }: KeyboardEvent) => {
    if (key === 'Tab') isBackwards = shiftKey;
  };
  document.addEventListener('keydown', noteDirection, { capture: true });
  document.addEventListener('focusin', holdFocus);
}

/** The kit sends the focus to the overlay's first control, which may belong to a hidden page; then it stays outside. */
function holdFocus() {
  const overlay = [...document.querySelectorAll<HTMLElement>(OPEN_OVERLAYS)].at(-1);
  const focused = document.activeElement;
  if (!overlay || !focused || overlay.matches('.ion-disable-focus-trap') || focused.closest('ion-toast')) return;
  const innermost = focused === overlay ? (overlay.shadowRoot?.activeElement ?? focused) : focused;
  if (overlay.contains(focused) && !innermost.matches('.ion-overlay-focus-boundary')) return;
  const controls = findControls(overlay).filter(
    (control) =>
      control.checkVisibility({ visibilityProperty: true }) && !control.matches('.ion-overlay-focus-boundary'),
  );
  if (isBackwards) controls.reverse();
  if (!controls.some(takeFocus)) overlay.focus();
}
