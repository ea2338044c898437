import type { RouterDirection } from '@ionic/core';
import type { ComponentCall } from '../ui/component-call';
import { sayItFailed } from '../ui/overlay-content';
import { type Component, codeArrives } from './component-code';
import { currentAddress, replaceAddress } from './history-entries';
import type { PageProps } from './page-stack';
import { openAddress, openPushedPage } from './router';
import { isPageShown, shownPage } from './shown-page';

/**
 * Opens an address of the application, once however often it is tapped; `leavePage` is the way back. Prefer a link
 * (`href`) where the address is known while rendering. With "root" the page takes the place of the one that is shown.
 * `props` reach the page this once, beside what its address holds: a reload must do without them.
 */
export const goTo = (path: string, direction: RouterDirection = 'forward', props?: PageProps): Promise<void> =>
  openAddress(path, direction, props);

/**
 * Opens a page with properties that no address holds, over the page that `from` stands in: on a modal's stack, or else
 * with a history entry under the same address. `leavePage` and every back button return from it.
 */
export async function pushPage(from: Element, ...[tag, props]: ComponentCall): Promise<void> {
  if (!from.isConnected || !isPageShown(from)) return;
  const stack = from.closest('ion-nav');
  if (stack) {
    await pushOnStack(stack, tag, props);
    return;
  }
  const outlet = from.closest('ion-router-outlet') ?? shownPage()?.closest('ion-router-outlet');
  if (outlet) await openPushedPage({ outlet, tag, params: props as PageProps });
}

async function pushOnStack(stack: HTMLIonNavElement, tag: string, props?: ComponentCall[1]) {
  const page: Component = document.createElement(tag);
  const patience = new AbortController();
  const arrival = codeArrives(page, patience.signal);
  // The stack would wait for ever for code that doesn't come, and every later tap with it.
  page.componentOnReady = () => arrival.then(() => page);
  // A second tap comes while the page is still sliding in.
  await stack.push(page, props, { skipIfBusy: true });
  if (!page.isConnected) patience.abort();
  else if (!(await arrival)) {
    await stack.pop();
    sayItFailed();
  }
}

/**
 * Puts an address up in place of the present one without navigating: that of an editor in a modal, or the same one
 * without its token. Returns the function that brings the old one back, unless the member has moved on by then.
 */
export function showAddress(address: string): () => void {
  const before = currentAddress();
  replaceAddress(address);
  const shown = currentAddress();
  return () => {
    if (currentAddress() === shown) replaceAddress(before);
  };
}

const asksForOtherTab = (click: MouseEvent) => click.ctrlKey || click.metaKey || click.shiftKey || click.altKey;

/**
 * Opens the application's own addresses without loading the page, for every plain link: those of our pages, and those in
 * texts that people wrote. A key may ask for another tab.
 */
export function followLinks() {
  window.addEventListener('click', (click) => {
    const link = click.target instanceof Element && click.target.closest<HTMLAnchorElement>('a[href^="/"]');
    if (!link || click.defaultPrevented || asksForOtherTab(click)) return;
    const isFile = /\.\w+$/.test(link.pathname);
    // In an editor, a click sets the cursor.
    if (isFile || link.target || link.origin !== location.origin || link.isContentEditable) return;
    click.preventDefault();
    void goTo(link.getAttribute('href')!);
  });
  // The UI kit would open its own links in this tab all the same.
  const leaveToBrowser = (click: MouseEvent) => {
    const isLink = click.composedPath().some((element) => element instanceof HTMLAnchorElement && element.href);
    if (isLink && asksForOtherTab(click)) click.stopPropagation();
  };
  window.addEventListener('click', leaveToBrowser, { capture: true });
}
