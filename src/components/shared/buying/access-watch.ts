import { pushPage } from '../../../global/routing/go-to';
import { currentAddress } from '../../../global/routing/history-entries';
import { accessOf } from '../../../reducers/subscription-rules';
import { appStore } from '../../../stores/app-store';

const SUCCESS_PAGE = 'kv-subscribe-success-page';

/** Opens the success page over a page that sells or grants access, unless that page waits hidden. */
export async function showSuccessPage(page: Element): Promise<void> {
  const stack = page.closest('ion-nav');
  if (!stack) return pushPage(page, SUCCESS_PAGE);
  // This is no tap that could be repeated, so it waits for a page that is still sliding in.
  if ((await stack.getActive())?.element === page) await stack.push(SUCCESS_PAGE);
}

/** Where a visitor was last offered something. Signing in may put a new page in the place of the one that offered it. */
let visitedAddress: string | undefined;

/**
 * Calls back when the member's status changes to one with access. What the member had before is no change, so nothing
 * counts until the cloud has said what that is: if it says so only now, `hadAccess` hears that there is nothing to sell,
 * and whether a visitor has just signed in to that access. Returns the function that ends it.
 */
export function onAccessGained(
  gained: () => void,
  hadAccess?: (hasSignedIn: boolean) => void,
): (() => void) | undefined {
  let known: string | null | undefined;
  let isWaiting = false;
  const look = () => {
    const { auth, user, subscription } = appStore.getState() ?? {};
    const isVisitor = auth?.authLoaded && !auth.isAuthenticated;
    if (isVisitor) visitedAddress = currentAddress();
    if (isVisitor || !user?.userLoaded || !subscription?.subscriptionLoaded) return;
    const before = known;
    known = subscription.status;
    if (before === known || accessOf({ subscription }) !== 'has') return;
    if (before !== undefined) gained();
    else if (isWaiting) hadAccess?.(visitedAddress === currentAddress());
  };
  look();
  isWaiting = true;
  return appStore.getStore()?.subscribe(look);
}
