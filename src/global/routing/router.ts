import type { RouterDirection } from '@ionic/core';
import {
  addEntry,
  asCurrentAddress,
  currentAddress,
  currentEntry,
  followHistory,
  type HistoryEntry,
  replaceAddress,
} from './history-entries';
import {
  endWaitForPages,
  hasPageFailed,
  type Move,
  type PushedPage,
  performMove,
  pushedPages,
  stackPagesInOutlets,
  stayOnPage,
} from './outlets';
import type { PageProps } from './page-stack';
import { mayAskBeforeBack, shownPage } from './shown-page';

/** Finds what a back button meets before the page, such as an open modal, and returns what the press does to it. */
export type BackObstacle = () => (() => unknown) | undefined;

/** A page that hasn't come by then may never come: the member may want to go further back. */
const LEAVING_PATIENCE_MS = 5000;

/** The UI kit's router matches addresses and follows redirects. The history is ours: it only ever replaces. */
let routeTo: ((address: string) => Promise<boolean>) | undefined;

let moves: Promise<void> = Promise.resolve();
let nextMove: Move | undefined;
/** The address or the tag that is being opened. A double tap asks for it again. */
let destination: string | undefined;
/** We went back ourselves, and until this time of the page's clock the page may still be there. */
let leavingUntil = 0;
/** A press of the browser's back button is being undone: this follows once its entry is back. */
let undo: { position: number; press: () => unknown } | undefined;

/** Links of the UI kit call its router's `push`: from here on they move as `goTo` does. */
export function takeOverRouter(router?: HTMLIonRouterElement) {
  if (routeTo || !router) return;
  const { push } = router;
  routeTo = (address) => push.call(router, address, 'root');
  Object.defineProperty(router, 'push', {
    value: (address: string, direction: RouterDirection = 'forward') => openAddress(address, direction),
  });
}

/** Must run before the kit's router exists: the window calls its listeners in their order, and ours silences the kit's. */
export function startRouting(findObstacle: BackObstacle) {
  stackPagesInOutlets();
  followHistory((from, to) => travelled(from, to, findObstacle));
  window.addEventListener('kvRetryPage', () => void tryAgain());
  window.addEventListener('online', () => hasPageFailed() && void tryAgain());
  window.addEventListener('kvLeavePage', () => returnToEntryBefore() || void openAddress('/', 'back'));
  for (const overlay of ['Modal', 'Popover', 'ActionSheet', 'Alert']) {
    window.addEventListener(`ion${overlay}WillPresent`, addSpareEntry);
  }
  // A player may be the first page too. Browsers pass over an entry that was added without a tap.
  window.addEventListener('click', () => mayAskBeforeBack() && addSpareEntry());
}

/** Without an entry to go back to, the back button would leave the application, with what lies over the page. */
function addSpareEntry() {
  if (currentEntry().position > 0) return;
  addEntry(currentAddress(), true);
  pushedPages.clear();
  stayOnPage(currentEntry().position);
}

export async function openAddress(address: string, direction: RouterDirection, props?: PageProps): Promise<void> {
  if (!routeTo) return;
  const path = asCurrentAddress(address);
  if (path === currentAddress() && hasPageFailed()) return tryAgain();
  if (direction === 'forward') {
    const isOpen = path === currentAddress() && !isPushedPageShown();
    if (isOpen || path === destination) return;
    addEntry(path);
  } else {
    replaceAddress(path);
  }
  pushedPages.delete(currentEntry().position);
  destination = path;
  await showCurrentEntry(direction, props);
}

export async function openPushedPage(page: PushedPage): Promise<void> {
  if (!routeTo || page.tag === destination) return;
  addEntry(currentAddress());
  pushedPages.set(currentEntry().position, page);
  destination = page.tag;
  await showCurrentEntry('forward');
}

/** Asks for the page's code once more. An old tab's is gone since a deployment: then the page has to be loaded anew. */
async function tryAgain(): Promise<void> {
  await showCurrentEntry('root');
  if (hasPageFailed() && (await isServerThere())) location.reload();
}

const isServerThere = () =>
  fetch('/', { method: 'HEAD', cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );

export const isPushedPageShown = () => pushedPages.has(currentEntry().position);

const isLeaving = () => performance.now() < leavingUntil;

/** Goes to the entry before; false when there is none, as after opening a link. A double tap goes back once. */
export function returnToEntryBefore(): boolean {
  if (isLeaving()) return true;
  if (currentEntry().isFirstPage) return false;
  leavingUntil = performance.now() + LEAVING_PATIENCE_MS;
  history.back();
  return true;
}

function travelled(from: HistoryEntry, to: HistoryEntry, findObstacle: BackObstacle) {
  if (undo) {
    const missing = undo.position - to.position;
    // Somebody who pressed twice was faster than the browser.
    if (missing) return history.go(missing);
    const { press } = undo;
    undo = undefined;
    press();
    return;
  }
  const steps = from.position - to.position;
  const press = steps > 0 && !isLeaving() ? findObstacle() : undefined;
  if (press) {
    // The browser can't be stopped, only sent forward again.
    undo = { position: from.position, press };
    return history.go(steps);
  }
  // The spare entry of a modal that has closed is no step for the member.
  if (steps > 0 && from.isFirstPage) history.back();
  destination = undefined;
  void travel(steps > 0 ? 'back' : 'forward', to);
}

async function travel(direction: RouterDirection, to: HistoryEntry) {
  const [left, address, leaving] = [shownPage(), currentAddress(), leavingUntil];
  await showCurrentEntry(direction);
  if (leavingUntil === leaving) leavingUntil = 0;
  // An address from before the sign-in leads on, and may do so to the very page that was left.
  const isNoStep = direction === 'back' && currentAddress() !== address && shownPage() === left;
  if (isNoStep && currentEntry() === to) history.back();
}

/**
 * One move at a time. Of those that pile up behind it only the last is shown, and none waits for the code of a page that
 * the member no longer wants.
 */
function showCurrentEntry(direction: RouterDirection, props?: PageProps): Promise<void> {
  const move = { position: currentEntry().position, direction, props, signal: endWaitForPages() };
  nextMove = move;
  moves = moves.then(async () => {
    if (move !== nextMove) return;
    await performMove(move, () => routeTo!(currentAddress())).catch((error) => console.error('page not shown', error));
    if (move !== nextMove) return;
    destination = undefined;
  });
  return moves;
}
