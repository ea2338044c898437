/*
 * Checks which way leavePage takes out of a page: popping its stack, closing its modal or routing
 * to the fallback. The p in each markup is the page, and the elements around it get only the
 * methods that the case needs. goTo is mocked, so a case can tell whether it was reached.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { goTo } from '../routing/go-to';
import { leavePage } from './leave-page';

vi.mock('../routing/go-to', () => ({ goTo: vi.fn() }));

/** Stands for an element of the UI kit. */
function place(markup: string, methods: Record<string, Record<string, unknown>>) {
  // The page has to be in the document, as leavePage ignores one that is not connected.
  document.body.innerHTML = markup;
  // querySelector takes the first match, so with two modals "ion-modal" means the one around the
  // page.
  for (const [tag, own] of Object.entries(methods)) Object.assign(document.querySelector(tag) as HTMLElement, own);
  return document.querySelector('p') as HTMLElement;
}

describe('leavePage', () => {
  const pop = vi.fn();
  const dismiss = vi.fn();
  afterEach(() => void vi.clearAllMocks());

  it('pops a page that was pushed, also inside a modal', async () => {
    const page = place('<ion-modal><ion-nav><p></p></ion-nav></ion-modal>', {
      'ion-nav': { canGoBack: async () => true, pop },
      'ion-modal': { dismiss },
    });
    await leavePage(page);
    expect(pop).toHaveBeenCalledOnce();
    expect(dismiss).not.toHaveBeenCalled();
  });

  it('closes the modal that holds the page, not the one on top', async () => {
    const onTop = vi.fn();
    const page = place('<ion-modal><ion-nav><p></p></ion-nav></ion-modal><ion-modal id="top"></ion-modal>', {
      'ion-nav': { canGoBack: async () => false, pop },
      'ion-modal': { dismiss },
      '#top': { dismiss: onTop },
    });
    await leavePage(page);
    expect(dismiss).toHaveBeenCalledOnce();
    expect(onTop).not.toHaveBeenCalled();
  });

  it('opens the fallback where there is nothing to go back to', async () => {
    await leavePage(place('<p></p>', {}), '/settings');
    expect(goTo).toHaveBeenCalledWith('/settings', 'back');
  });

  it('does not leave the page on top for one that waits under it', async () => {
    await leavePage(place('<div class="ion-page-hidden"><p></p></div>', {}));
    expect(goTo).not.toHaveBeenCalled();
  });
});
