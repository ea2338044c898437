import { pushPage } from '../../../global/routing/go-to';
import { statusHasAccess } from '../../../reducers/subscription-rules';
import { appStore } from '../../../stores/app-store';

/** Opens the success page over a page that sells or grants access, unless that page waits hidden. */
export const showSuccessPage = (page: Element): Promise<void> => pushPage(page, 'kv-subscribe-success-page');

/**
 * Calls back when the member's status changes to one with access. What the member had before is no change, so nothing
 * counts until the cloud has said what that is. Returns the function that ends it.
 */
export function onAccessGained(gained: () => void): (() => void) | undefined {
  let known: string | null | undefined;
  const look = () => {
    const { user, subscription } = appStore.getState() ?? {};
    if (!user?.userLoaded || !subscription?.subscriptionLoaded) return;
    const before = known;
    known = subscription.status;
    if (before !== undefined && before !== known && statusHasAccess(known)) gained();
  };
  look();
  return appStore.getStore()?.subscribe(look);
}
