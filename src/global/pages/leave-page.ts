import { goTo } from '../routing/go-to';
import { returnToEntryBefore } from '../routing/router';
import { isPageShown } from '../routing/shown-page';

/**
 * Leaves a page by the way it came: the same page is routed, pushed onto a stack and shown in a modal. On a modal's
 * stack it is popped; else the modal that holds it closes (that one, not whatever is on top); else the page before it
 * returns. The fallback opens where there is none, as after opening a link. A page that was left already stays left.
 */
export async function leavePage(page: Element, fallbackRoute = '/'): Promise<void> {
  if (!page.isConnected || !isPageShown(page)) return;
  const stack = page.closest('ion-nav');
  const modal = page.closest('ion-modal');
  // A second tap comes while the page is still sliding away.
  if (stack && (await stack.canGoBack())) await stack.pop({ skipIfBusy: true });
  else if (modal) await modal.dismiss();
  else if (!returnToEntryBefore()) await goTo(fallbackRoute, 'back');
}
