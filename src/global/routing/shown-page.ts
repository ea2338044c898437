import { fetchAhead } from './component-code';
import { findHeading, focusHeading, introducePage, rememberFocus } from './page-heading';

const listeners = new Set<() => void>();
const shownListeners = new Set<(page: HTMLElement) => void>();
/** The pages whose last news was that they entered. */
const entered = new WeakSet<HTMLElement>();
let shown: HTMLElement | undefined;
/** Until the first page stands. What waits for the sign-in comes before it, and so does its frame, still empty. */
let isOpening = true;

/** The routed or pushed page that the member sees, inside whatever frames; overlays don't count. */
export const shownPage = () => shown;

/** For a link that skips what stands before the page. */
export function focusShownPage() {
  const heading = shown && findHeading(shown);
  if (heading) focusHeading(heading);
}

/** A page that waits under another one opens nothing by itself. */
export const isPageShown = (inside: Element): boolean => !inside.closest('.ion-page-hidden, .tab-hidden');

/**
 * Calls the listener when the shown page is about to give way, before the next one loads: whatever is open then belongs
 * to the old page. It may be called more than once for one move. Returns the function that stops it.
 */
export function onPageLeave(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Returns what a back button does in place of leaving, or nothing where the page may go. */
type BackQuestion = () => (() => unknown) | undefined | false;

const backQuestions = new WeakMap<Element, BackQuestion>();

/** For a page whose member would lose something: a running workout is not thrown away by one press. */
export function askBeforeBack(page: Element, findQuestion: BackQuestion) {
  backQuestions.set(page, findQuestion);
  // Without a network the question couldn't be asked, and the workout not be ended.
  fetchAhead('ion-alert');
}

/** The shown page may have something to lose, now or later. */
export const mayAskBeforeBack = () => !!shown && backQuestions.has(shown);

export const findBackQuestion = () => (shown && backQuestions.get(shown)?.()) || undefined;

/** Only such a page is left for the side menu by a swipe from the edge. */
export const hasMenuButton = (page: Element) =>
  [...page.querySelectorAll('ion-menu-button')].some((button) => button.checkVisibility());

/** Calls the listener whenever another page stands. Returns the function that stops it. */
export function onPageShown(listener: (page: HTMLElement) => void): () => void {
  shownListeners.add(listener);
  return () => void shownListeners.delete(listener);
}

export function notePageWillChange() {
  if (!shown) return;
  rememberFocus(shown);
  // The browser's forward button leads on under it.
  void document.querySelector<HTMLIonMenuElement>('ion-menu.show-menu')?.close();
  for (const listener of [...listeners]) listener();
}

export const hasEntered = (page: HTMLElement) => entered.has(page);

/** The UI kit has told these two by itself. */
export function noteTransition(entering: HTMLElement, leaving?: HTMLElement) {
  entered.add(entering);
  if (leaving) entered.delete(leaving);
}

/** The kit has told both that they change places, and then they didn't. */
export function noteSwipeBrokenOff(below: HTMLElement, stays: HTMLElement) {
  tell(below, 'ionViewWillLeave', 'ionViewDidLeave');
  tell(stays, 'ionViewWillEnter', 'ionViewDidEnter');
}

/** The kit's view events stop at a frame and skip the tabs. Here they reach the pages inside too. */
export function notePageShown(page: HTMLElement) {
  if (page === shown) return;
  const left = shown;
  shown = page;
  if (left && entered.delete(left)) tell(left, 'ionViewWillLeave', 'ionViewDidLeave');
  if (!entered.has(page)) tell(page, 'ionViewWillEnter', 'ionViewDidEnter');
  entered.add(page);
  // The browser itself says what a tab has opened.
  introducePage(page, !isOpening);
  isOpening &&= page.querySelector('ion-router-outlet, ion-tabs, :scope > kv-loading') !== null;
  for (const listener of [...shownListeners]) listener(page);
}

function tell(page: HTMLElement, ...events: string[]) {
  for (const event of events) page.dispatchEvent(new CustomEvent(event));
}
