import { presentStackModal } from '../ui/modals';

/** Marks a paywall that stands in the way of something, which goes on once it has closed. */
const GOES_ON = 'data-goes-on';

/** Presents the paywall. With something to go on with, it resolves when the member has left it, whether they bought or not. */
export async function showSubscribeModal(goOn?: () => void): Promise<void> {
  const isShown = new Promise((resolve) => window.addEventListener('ionModalDidPresent', resolve, { once: true }));
  const htmlAttributes = goOn && { [GOES_ON]: '' };
  const look = { backdropDismiss: false, onDismiss: goOn, htmlAttributes };
  const hasClosed = presentStackModal('kv-subscribe-page', undefined, look);
  await (goOn ? hasClosed : Promise.race([isShown, hasClosed]));
}

/** Whether closing the paywall that holds the page is all that it takes to lead the member on. */
export const paywallGoesOn = (page: Element): boolean => page.closest(`ion-modal[${GOES_ON}]`) !== null;
