import type { RouterDirection } from '@ionic/core';
import { decodeAddressPart } from './address';
import { followBackSwipe } from './back-swipe';
import { codeArrives } from './component-code';
import { FAILED_PAGE, makeFailedPage } from './failed-page';
import { currentEntry } from './history-entries';
import { type Outlet, type PageId, type PageProps, PageStack } from './page-stack';
import { notePageShown, notePageWillChange, shownPage } from './shown-page';

/** A page that stands in one outlet in place of the one that the address names. */
export interface PushedPage extends PageId {
  outlet: Element;
}

/** One change of page, as the outlets need to know it. */
export interface Move {
  position: number;
  direction: RouterDirection;
  props?: PageProps;
  /** Ends the wait for its page: the member has asked for another one. */
  signal: AbortSignal;
}

/** One way of the router through the outlets, from the outermost to the page. */
interface Passage {
  signal: AbortSignal;
  /** Nothing of it is shown. */
  isGivenUp: boolean;
}

/** By the position of their history entry. */
export const pushedPages = new Map<number, PushedPage>();

const stacks = new WeakMap<Element, PageStack>();
let move: Move | undefined;
let patience = new AbortController();
let passage: Passage = { signal: patience.signal, isGivenUp: false };

/** From here on nobody waits for a page that was asked for before. */
export function endWaitForPages(): AbortSignal {
  patience.abort();
  patience = new AbortController();
  return patience.signal;
}

/** A sentence stands in place of the page, whose code didn't arrive. */
export const hasPageFailed = () => shownPage()?.localName === FAILED_PAGE;

/** Every `ion-router-outlet` that loads from now on keeps its pages. */
export function stackPagesInOutlets() {
  window.addEventListener('ionNavWillLoad', ({ target }) => {
    if ((target as Element).localName === 'ion-router-outlet') takeOver(target as Outlet);
  });
  window.addEventListener('ionTabsWillChange', () => {
    takeDirection();
    notePageWillChange();
  });
}

/** `route` lets the UI kit's router hand the address to the outlets, outermost first. */
export async function performMove(next: Move, route: () => Promise<unknown>) {
  move = next;
  try {
    await route();
  } finally {
    move = undefined;
  }
}

/** For an entry that was added under the shown page: a swipe from the next one uncovers that page. */
export function stayOnPage(position: number) {
  let outlet = shownPage()?.closest('ion-router-outlet');
  while (outlet) {
    stacks.get(outlet)?.stay(position);
    outlet = outlet.parentElement?.closest('ion-router-outlet');
  }
}

/** For when somebody signs in or out: what waits was made for somebody else. What is shown stays. */
export function forgetWaitingPages() {
  const { position } = currentEntry();
  for (const other of pushedPages.keys()) if (other !== position) pushedPages.delete(other);
  for (const outlet of document.querySelectorAll('ion-router-outlet')) stacks.get(outlet)?.forget();
}

/** Only the outermost page that changes slides. */
function takeDirection(): RouterDirection {
  const direction = move?.direction ?? 'root';
  if (move) move.direction = 'root';
  return direction;
}

/** `setRouteId` is internal to the UI kit: by it the router tells an outlet what to show. */
function takeOver(outlet: Outlet) {
  const stack = new PageStack(outlet);
  stacks.set(outlet, stack);
  followBackSwipe(outlet, stack);

  async function setRouteId(tag: string, params: PageProps = {}) {
    const isOutermost = !outlet.parentElement?.closest('ion-router-outlet');
    // The router also acts by itself: at the start, and when the routes change.
    if (isOutermost) passage = { signal: (move ?? patience).signal, isGivenUp: false };
    const own = passage;
    const { position } = move ?? currentEntry();
    const pushed = pushedPages.get(position);
    const page = pushed?.outlet === outlet ? pushed : { tag, params: decodeParams(params) };
    const changed = !stack.isOnTop(page);
    const direction = changed ? takeDirection() : 'root';
    const { element, reveal, giveUp } = await stack.open(position, page, direction, own.signal, move?.props);
    if (own.signal.aborted) own.isGivenUp = true;

    const markVisible = async () => {
      if (own.isGivenUp) return giveUp();
      await reveal();
      if (!isOutermost) return;
      await fillTab(innermostPage(element), own.signal);
      notePageShown(innermostPage(element));
    };
    // The router looks for the next outlet in the element, and must find none.
    return { changed, element: own.isGivenUp ? document.createElement('div') : element, markVisible };
  }
  Object.defineProperty(outlet, 'setRouteId', { value: setRouteId });
}

/** The router hands parameters over as they stand in the address. */
const decodeParams = (params: PageProps): PageProps =>
  Object.fromEntries(
    Object.entries(params).map(([name, value]) => [name, typeof value === 'string' ? decodeAddressPart(value) : value]),
  );

/** A tab that names its page by a tag makes it once, and would stay empty for good without the page's code. */
async function fillTab(page: HTMLElement, signal: AbortSignal) {
  const tab = page.closest<HTMLIonTabElement>('ion-tab');
  if (!tab?.component || page.parentElement !== tab) return;
  const place = (element: HTMLElement) => {
    element.classList.add('ion-page');
    tab.replaceChildren(element);
    return element;
  };
  const awaited = page.localName === FAILED_PAGE ? place(document.createElement(String(tab.component))) : page;
  if (!(await codeArrives(awaited, signal)) && !signal.aborted) place(makeFailedPage(true));
}

function innermostPage(page: HTMLElement): HTMLElement {
  const holder = page.querySelector('ion-tabs, ion-router-outlet');
  if (!holder) return page;
  const tab = [...holder.querySelectorAll<HTMLIonTabElement>(':scope > ion-tab')].find(({ active }) => active);
  // A tab that names its page by a tag has made that page its child.
  const tabPage = tab?.component ? (tab.firstElementChild as HTMLElement | null) : tab;
  const inner = stacks.get(holder)?.topElement ?? tabPage;
  return inner ? innermostPage(inner) : page;
}
