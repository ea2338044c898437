import { type Page, selectors } from 'playwright';

/** Made where it is used: inside the page. Nothing in it may have a name of its own, which some loaders would wrap. */
export const inMotion = () => ({
  query(root: ParentNode): Element | undefined {
    return this.queryAll(root)[0];
  },

  /** The whole document, while a page or a dialog is on its way in or out. */
  queryAll(_: ParentNode): Element[] {
    const isMoving = [...document.querySelectorAll('.ion-page, ion-modal, ion-popover, ion-alert, ion-action-sheet')]
      .map((stage) => (stage.shadowRoot ?? stage).querySelector('.ion-overlay-wrapper') ?? stage)
      .some(
        (stage) =>
          stage.checkVisibility() &&
          // On a busy machine it stands there invisible for a while before it begins to move.
          (Number(getComputedStyle(stage).opacity) < 1 ||
            stage.getAnimations().some(({ playState }) => playState === 'running')),
      );
    return isMoving ? [document.body] : [];
  },
});

let registration: Promise<void> | undefined;

/** Comes before a browser's context: one that is made in the same moment would never learn what motion is. */
export const defineMotion = (): Promise<void> =>
  (registration ??= selectors.register('in-motion', inMotion, { contentScript: true }));

/** From now on taps, keys and typing wait as a person does: until what they see has come to rest. */
export async function waitOutMotion(page: Page): Promise<void> {
  // Playwright looks for it before each action, and goes on once it is gone.
  await page.addLocatorHandler(page.locator('in-motion=any'), async () => {});
}

/** For a page that never comes to rest, as under a clock that stands still. */
export const ignoreMotion = (page: Page) => page.removeLocatorHandler(page.locator('in-motion=any'));
