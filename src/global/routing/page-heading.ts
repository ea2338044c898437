import { takeFocus } from '../ui/take-focus';
import { describePage } from './page-meta';

/** What names a page, the surest first: a feed below the toolbar may have headings of its own. */
const HEADINGS = ['ion-title:not([role="timer"])', 'h1, [aria-level="1"]', 'h2'];

const OVERLAYS = 'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading';

/** The innermost element that the member was on when each page was left. */
const leftFocus = new WeakMap<Element, HTMLElement | undefined>();

let stopFollowing: (() => void) | undefined;

export function findHeading(page: Element): HTMLElement | undefined {
  const isNamed = (heading: Element) =>
    Boolean(headingText(heading)) && heading.checkVisibility({ visibilityProperty: true });
  return HEADINGS.flatMap((tag) => [...page.querySelectorAll<HTMLElement>(tag)]).find(isNamed);
}

/** Its lines, which only the screen parts, in a row, and without the places where a long word may part. */
export function headingText(heading: Element | undefined): string {
  const texts: string[] = [];
  const walker = heading && document.createTreeWalker(heading, NodeFilter.SHOW_TEXT);
  while (walker?.nextNode()) texts.push(walker.currentNode.nodeValue?.trim() ?? '');
  return texts.filter(Boolean).join(' ').replaceAll('\u00ad', '');
}

export function rememberFocus(page: Element) {
  let focused = document.activeElement;
  const isInside = page.contains(focused);
  // The kit's links and buttons hold the element that can be focused in their shadow.
  while (focused?.shadowRoot?.activeElement) focused = focused.shadowRoot.activeElement;
  leftFocus.set(page, isInside ? (focused as HTMLElement) : undefined);
}

/**
 * Titles the window by the page's heading, for as long as the page is shown: many a heading comes, or changes, with the
 * page's data. With `takesFocus` a screen reader hears of the page, and Tab goes on from there.
 */
export function introducePage(page: HTMLElement, takesFocus: boolean) {
  stopFollowing?.();
  let name: string | undefined;
  let isFocusDue = takesFocus;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let wasUsed = false;
  const noteUse = () => (wasUsed = true);
  const focusBefore = document.activeElement;

  const follow = () => {
    timer = undefined;
    const heading = findHeading(page);
    if (heading) makeHeading(heading);
    const newName = headingText(heading);
    if (newName !== name) {
      describePage(page, newName);
      // What had the focus is gone, as when a form turns into what follows it.
      if (newName && name && wasUsed && hasLostFocus()) isFocusDue = true;
    }
    name = newName;
    if (isFocusDue && !isMenuOpen()) isFocusDue = !focusPage(page, heading, focusBefore);
  };
  const changes = new MutationObserver(() => {
    timer ??= setTimeout(follow, 100);
  });
  // The menu holds the focus until it has closed, which takes longer than many a page.
  const menuClosed = () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      follow();
      const menuButton = page.querySelector<HTMLElement>('ion-menu-button');
      if (menuButton && hasLostFocus()) takeFocus(menuButton);
    });
  };

  describePage(page);
  follow();
  // A component that has rendered stays hidden until it gets a class.
  changes.observe(page, { childList: true, characterData: true, subtree: true, attributeFilter: ['class'] });
  // So do the frames around the first page, and some of them get it last.
  for (let frame = page.parentElement; frame; frame = frame.parentElement) {
    changes.observe(frame, { attributeFilter: ['class'] });
  }
  window.addEventListener('ionDidClose', menuClosed);
  page.addEventListener('focusin', noteUse);
  stopFollowing = () => {
    clearTimeout(timer);
    changes.disconnect();
    window.removeEventListener('ionDidClose', menuClosed);
    page.removeEventListener('focusin', noteUse);
  };
}

const hasLostFocus = () => document.activeElement === document.body;

const isMenuOpen = () => document.querySelector('ion-menu.show-menu') !== null;

/** False while there is nothing to focus yet. What the member or the page has focused meanwhile keeps the focus. */
function focusPage(page: HTMLElement, heading: HTMLElement | undefined, focusBefore: Element | null): boolean {
  const focused = document.activeElement;
  const isFree = !focused || focused === document.body || focused === focusBefore || !focused.checkVisibility();
  if (!isFree || page.contains(focused) || focused?.closest(OVERLAYS)) return true;

  const before = leftFocus.get(page);
  leftFocus.delete(page);
  if (before?.isConnected && before.checkVisibility()) {
    before.focus({ preventScroll: true });
    return true;
  }
  if (!heading) return false;
  focusHeading(heading);
  return true;
}

/** The kit's title only looks like one. */
export function makeHeading(heading: HTMLElement) {
  if (heading.localName !== 'ion-title') return;
  heading.role ??= 'heading';
  heading.ariaLevel ??= '1';
}

export function focusHeading(heading: HTMLElement) {
  makeHeading(heading);
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
}
