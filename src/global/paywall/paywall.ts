import { presentStackModal } from '../ui/modals';

/** Marks a paywall that stands in the way of something, which goes on once it has closed. */
const GOES_ON = 'data-goes-on';

/** Presents the paywall. Resolves when the member has left it, and goes on then, whether they bought or not. */
export async function showSubscribeModal(goOn?: () => void): Promise<void> {
  const htmlAttributes = goOn && { [GOES_ON]: '' };
  await presentStackModal('kv-subscribe-page', undefined, { backdropDismiss: false, onDismiss: goOn, htmlAttributes });
}

/** Whether closing the paywall that holds the page is all that it takes to lead the member on. */
export const paywallGoesOn = (page: Element): boolean => page.closest(`ion-modal[${GOES_ON}]`) !== null;
