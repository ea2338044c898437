/*
 * Checks the order in which a back press is dealt with: top overlay, menu, then the page's own
 * question. Markup is laid out as plain elements whose kit methods only note their call, and the
 * tests compare those notes with what is expected. The last test also walks through the time
 * window that swallows a double press, which rests on state kept in the module between calls.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { askBeforeBack, notePageShown } from '../../../global/routing/shown-page';
import { findBackObstacle } from './back-obstacle';

const MENU = '<ion-menu class="show-menu"></ion-menu>';
/**
 * `depth` is the number of pages on the stack; `root` travels as a data attribute until `place`
 * turns it into the property that the code reads.
 */
const modal = (root: string, depth: number) =>
  `<ion-modal><ion-nav data-root="${root}">${'<p class="ion-page"></p>'.repeat(depth)}</ion-nav></ion-modal>`;

/** Lays out stand-ins for the UI kit's elements, which note what is done to them. */
function place(markup: string) {
  const effects: string[] = [];
  document.body.innerHTML = markup;
  for (const element of document.body.querySelectorAll<HTMLElement>('*')) {
    const note = (effect: string) => () => effects.push(`${effect} ${element.localName}`);
    // One page is the root and cannot be left by going back: depth 2 gives true and a pop, depth 1
    // gives false and a dismissal.
    const canGoBack = () => element.childElementCount > 1;
    Object.assign(element, {
      root: element.dataset.root,
      canGoBack,
      pop: note('pop'),
      close: note('close'),
      dismiss: note('close'),
    });
  }
  return effects;
}

// The last two rows differ only in depth. On its root page the gate neither pops nor closes, but a
// second page over it pops as usual.
it.each([
  ['the menu', MENU, ['close ion-menu']],
  ['an alert over a modal', `${MENU}${modal('editor', 2)}<ion-alert></ion-alert>`, ['close ion-alert']],
  ['a modal’s second page', modal('editor', 2), ['pop ion-nav']],
  ['a modal’s first page', modal('editor', 1), ['close ion-modal']],
  ['the e-mail gate', modal('kv-confirm-required-page', 1), []],
  ['a page over the e-mail gate', modal('kv-confirm-required-page', 2), ['pop ion-nav']],
])('a back button meets %s before the page', async (_, markup, expected) => {
  const effects = place(markup);
  await findBackObstacle()!();
  expect(effects).toEqual(expected);
});

it('leaves the press to a page that has a cancel of its own, and passes what is closed', async () => {
  const effects = place(modal('editor', 1));
  // A prevented `kvBack` makes `dispatchEvent` return false, and the press ends before the stack
  // or the modal is touched.
  document.querySelector('p')!.addEventListener('kvBack', (press) => press.preventDefault());
  await findBackObstacle()!();
  expect(effects).toEqual([]);

  place('<ion-menu></ion-menu><ion-modal class="overlay-hidden"></ion-modal>');
  expect(findBackObstacle()).toBeUndefined();
});

it('lets a running player ask before it is left, under whatever lies over it, and a double press ask once', async () => {
  const player = document.createElement('x-player-page');
  const ask = vi.fn();
  let isRunning = false;
  askBeforeBack(player, () => isRunning && ask);
  notePageShown(player);
  place('');
  expect(findBackObstacle()).toBeUndefined();
  isRunning = true;
  // The menu takes this press, so the player's question is not raised and the double-press window
  // does not start.
  const underMenu = place(MENU);
  await findBackObstacle()!();
  expect(underMenu).toEqual(['close ion-menu']);
  expect(ask).not.toHaveBeenCalled();

  // Only `performance` is faked, the clock by which the double press is measured.
  vi.useFakeTimers({ toFake: ['performance'] });
  onTestFinished(() => void vi.useRealTimers());
  place('');
  await findBackObstacle()!();
  expect(ask).toHaveBeenCalledOnce();
  // The faked clock stands still, so 0 ms have passed on the same page and the press does nothing.
  // After 1000 ms the 500 ms window is over and the alert is closed.
  const question = place('<ion-alert></ion-alert>');
  await findBackObstacle()!();
  expect(question).toEqual([]);
  vi.advanceTimersByTime(1000);
  await findBackObstacle()!();
  expect(question).toEqual(['close ion-alert']);

  // Whoever answers quickly stands on the next page, which asks nothing.
  place('');
  // This asks the player again and opens a new window. The next page is found free all the same,
  // because the window holds only for the page on which the question was asked.
  await findBackObstacle()!();
  notePageShown(document.createElement('x-end-page'));
  expect(findBackObstacle()).toBeUndefined();
});
