import { goTo } from '../routing/go-to';
import { popPage } from '../routing/page-stack';

/** The part of the UI kit that a page can stand in. */
interface NavigationStack extends HTMLElement {
  canGoBack(): Promise<boolean>;
  pop(options: { skipIfBusy: boolean }): Promise<boolean>;
}

/**
 * Leaves a page by the way it came: the same page is routed, pushed onto a stack and shown in a modal. On a stack it is
 * popped; else the modal that holds it closes (that one, not whatever is on top); else the fallback route opens.
 */
export async function leavePage(page: HTMLElement, fallbackRoute = '/'): Promise<void> {
  const stack = page.closest<NavigationStack>('ion-nav');
  if (stack && (await stack.canGoBack())) {
    // A second tap comes while the page is still sliding away.
    await stack.pop({ skipIfBusy: true });
    return;
  }
  const modal = page.closest<HTMLIonModalElement>('ion-modal');
  if (modal) {
    await modal.dismiss();
    return;
  }
  if (!popPage(page)) await goTo(fallbackRoute, 'back');
}
