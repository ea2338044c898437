import type { RouterDirection } from '@ionic/core';
import { currentEntry } from './history-entries';
import { type Outlet, type PageId, type PageProps, PageStack } from './page-stack';
import { notePageShown, notePageWillChange } from './shown-page';

/** A page that stands in one outlet in place of the one that the address names. */
export interface PushedPage extends PageId {
  outlet: Element;
}

/** One change of page, as the outlets need to know it. */
export interface Move {
  position: number;
  direction: RouterDirection;
  props?: PageProps;
}

/** By the position of their history entry. */
export const pushedPages = new Map<number, PushedPage>();

const stacks = new WeakMap<Element, PageStack>();
let move: Move | undefined;
let loadingPages = 0;

export const isPageLoading = () => loadingPages > 0;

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

/** For when somebody signs in or out: what waits was made for somebody else. */
export function forgetWaitingPages() {
  pushedPages.clear();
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

  async function setRouteId(tag: string, params?: PageProps) {
    // The router also acts by itself: at the start, and when the routes change.
    const { position } = move ?? currentEntry();
    const pushed = pushedPages.get(position);
    const page = pushed?.outlet === outlet ? pushed : { tag, params };
    const changed = !stack.isOnTop(page);
    loadingPages += 1;
    const { element, reveal } = await stack
      .open(position, page, changed ? takeDirection() : 'root', move?.props)
      .finally(() => (loadingPages -= 1));
    const markVisible = async () => {
      await reveal();
      if (!outlet.parentElement?.closest('ion-router-outlet')) notePageShown(innermostPage(element));
    };
    return { changed, element, markVisible };
  }
  Object.defineProperty(outlet, 'setRouteId', { value: setRouteId });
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
