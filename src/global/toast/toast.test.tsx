/*
 * Shows real toasts among fixed bars in a rendered page and compares their measured edges, so
 * layout has to work here. Further tests follow an offer that hides and returns with the page
 * shown, and the note that replaces a toast which can't be created.
 */
import { toastController } from '@ionic/core';
import { defineCustomElement as defineToast } from '@ionic/core/components/ion-toast.js';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { startUiKit } from '../../components/shared/testing/ui-kit';
import { askBeforeBack, notePageShown } from '../routing/shown-page';
import { showOffer, showToast } from './toast';

startUiKit();
defineToast();

document.body.style.height = '100vh';

afterEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

/**
 * Measures the visible box inside the shadow root. The host element is stretched over the space
 * beside the bars, so its own edges would say little.
 */
const edges = () =>
  document.querySelector('ion-toast')?.shadowRoot?.querySelector('.toast-wrapper')?.getBoundingClientRect();

function addBar(tag: string, style: string) {
  const bar = document.body.appendChild(document.createElement(tag));
  bar.style.cssText = `position: fixed; right: 0; left: 0; height: 60px; ${style}`;
  return bar;
}

it('a toast stands above the bars and buttons at the bottom, also when they change under it', async () => {
  const tabs = addBar('ion-tab-bar', 'bottom: 0');
  // Stacked on the tabs: the search for bars climbs from 0 to 60 and then to 120 pixels, where it
  // finds no more.
  const button = addBar('ion-footer', 'bottom: 60px');
  await showToast({ message: 'New version' });
  expect(edges()?.bottom).toBeLessThanOrEqual(button.getBoundingClientRect().top);
  button.remove();
  // The place is looked up again at intervals, hence the polling. The lower bound proves that the
  // toast came down after the button had gone, and didn't just stay above it.
  await expect.poll(() => edges()?.bottom).toBeGreaterThan(tabs.getBoundingClientRect().top - 20);
  expect(edges()?.bottom).toBeLessThanOrEqual(tabs.getBoundingClientRect().top);
});

it('a toast at the top leaves the menu and the way back free', async () => {
  const header = addBar('ion-header', 'top: 0');
  await showToast({ message: 'Offline', position: 'top' });
  expect(edges()?.top).toBeGreaterThanOrEqual(header.getBoundingClientRect().bottom);
});

it('a toast covers no buttons of a dialog that ends above the edge', async () => {
  // The lowest 40 pixels are empty, so a look right at the edge finds nothing. The second look, 56
  // pixels up, meets the footer, which reaches from 40 to 100.
  const buttons = addBar('ion-footer', 'bottom: 40px');
  await showToast({ message: 'The copy has no teams yet.' });
  expect(edges()?.bottom).toBeLessThanOrEqual(buttons.getBoundingClientRect().top);
});

it('a bar that is found once more above its own edge holds up no toast', async () => {
  const buttons = addBar('ion-footer', 'bottom: 40px');
  // The child sticks out 5 pixels above the footer. A look at 101 pixels therefore finds the same
  // footer, whose edge is still at 100, and the search has to end there instead of repeating
  // itself.
  buttons.innerHTML = '<div style="height: 10px; margin-top: -5px"></div>';
  await showToast({ message: 'The copy has no teams yet.' });
  expect(edges()?.bottom).toBeLessThanOrEqual(buttons.getBoundingClientRect().top);
});

it('an offer stays out of sight while a player is shown', async () => {
  const offer = await showOffer({ message: 'New version' });
  const isSeen = () => offer?.hidden === false;
  expect(isSeen()).toBe(true);
  const player = document.createElement('x-player-page');
  askBeforeBack(player, () => undefined);
  notePageShown(player);
  await expect.poll(isSeen).toBe(false);
  // The regular look goes on while the offer is hidden; otherwise it could never come back.
  notePageShown(document.createElement('x-end-page'));
  await expect.poll(isSeen).toBe(true);
});

it('says it without the toast when its code never comes, and keeps nobody waiting', async () => {
  vi.useFakeTimers();
  // Registered at once, so that real timers return even when an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  // A promise that never settles plays the missing code. The fake clock then passes the five
  // seconds within which the toast must be given up.
  vi.spyOn(toastController, 'create').mockReturnValue(new Promise(() => {}));
  const shown = showToast({ message: 'Not saved' });
  await vi.advanceTimersByTimeAsync(5000);
  await shown;
  expect(document.querySelector('[role="alert"]')).toHaveTextContent('Not saved');
});
