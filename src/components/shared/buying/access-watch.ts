import { pushPage } from '../../../global/routing/go-to';
import type { RootState } from '../../../reducers/root-state';
import { accessOf } from '../../../reducers/subscription-rules';
import { appStore } from '../../../stores/app-store';
import { followState } from '../../../stores/follow-state';
import { memberOf } from '../../../stores/member';

const SUCCESS_PAGE = 'kv-subscribe-success-page';

/** Opens the success page over a page that sells or grants access, unless that page waits hidden. */
export async function showSuccessPage(page: Element): Promise<void> {
  const stack = page.closest('ion-nav');
  if (!stack) return pushPage(page, SUCCESS_PAGE);
  // In place of all before it: whoever has access has no use for the prices. This is no tap that could be repeated, so it
  // waits for a page that is still sliding in.
  if ((await stack.getActive())?.element === page) await stack.setRoot(SUCCESS_PAGE, null, { animated: true });
}

/**
 * Leads on whoever bought a plan though they had access: for them nothing changes that `onAccessGained` would hear. Only
 * afterwards that is certain, since their record may come while the store asks for the money.
 */
export async function leadOnAfter(page: Element, buy: () => Promise<boolean>): Promise<void> {
  if ((await buy()) && !appStore.getState()?.subscription.isJustPaid) await showSuccessPage(page);
}

/**
 * Calls back when the member gets access: by paying or with a code here, or anywhere else while the page is open. What
 * the cloud only now says that they had before is no news; `hadAccess` hears that there is nothing to sell. Returns the
 * function that ends it.
 */
export function onAccessGained(gained: () => void, hadAccess?: () => void): () => void {
  const knownAccess = (state: RootState) =>
    memberOf(state) || state.subscription.isJustPaid ? accessOf(state) : 'unknown';
  return followState(knownAccess, (access, before) => {
    if (access !== 'has') return;
    if (before === 'none' || appStore.getState()?.subscription.isJustPaid) gained();
    else hadAccess?.();
  });
}
