/*
 * Presses the reload button of the update offer, which the mocked toast keeps, while work is at
 * stake: first with discarding refused, then allowed.
 */
import type { ToastOptions } from '@ionic/core';
import { expect, it, vi } from 'vitest';
import { showUpdateAvailableToast } from './new-version';

/**
 * Mock factories run before the imports, so what they share has to be hoisted with them.
 */
const page = vi.hoisted(() => ({ offer: {} as ToastOptions, isAnythingAtStake: true, mayDiscard: false }));

vi.mock('../toast/toast', () => ({ showOffer: (offer: ToastOptions) => Object.assign(page, { offer }) }));
vi.mock('../ui/ask-before-discarding', () => ({
  isAnythingAtStake: () => page.isAnythingAtStake,
  mayDiscard: async () => page.mayDiscard,
}));

it('reloads into the new version only when nothing is lost by it, or may be', async () => {
  const reload = vi.fn();
  vi.stubGlobal('window', { location: { reload } });
  // Without a serviceWorker no version waits, and reloadApp skips the take-over.
  vi.stubGlobal('navigator', {});
  void showUpdateAvailableToast();
  const [, takeIt] = page.offer.buttons as { handler?: () => Promise<boolean> }[];
  expect(await takeIt.handler?.()).toBe(false);
  expect(reload).not.toHaveBeenCalled();

  page.mayDiscard = true;
  expect(await takeIt.handler?.()).toBe(true);
  // The handler doesn't await the restart.
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce());
});
