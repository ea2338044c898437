/*
 * Runs whileStaying with a page and a document that the test controls: the mocked onPageLeave
 * keeps its listener as page.leave and a bare EventTarget takes the document's place, so either
 * way back can be set off by hand.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { whileStaying } from './while-staying';

const { page } = vi.hoisted(() => ({ page: { leave: () => {} } }));

vi.mock('../routing/shown-page', () => ({
  onPageLeave: (listener: () => void) => {
    page.leave = listener;
    return () => {};
  },
}));
vi.mock('./loading', () => ({ whileLoading: async (work: () => unknown) => work() }));

beforeEach(() => {
  vi.stubGlobal('document', new EventTarget());
});

it('gives the result to whoever stays, and nothing to whoever goes back or closes the dialog', async () => {
  expect(await whileStaying(async () => 'sold')).toBe('sold');
  for (const goBack of [() => page.leave(), () => document.dispatchEvent(new Event('ionModalWillDismiss'))]) {
    let heard: AbortSignal | undefined;
    const buying = whileStaying((goingBack) => {
      heard = goingBack;
      // This work never settles, so the wait can end through the abort alone.
      return new Promise(() => {});
    });
    goBack();
    expect(await buying).toBeUndefined();
    expect(heard?.aborted).toBe(true);
  }
});
