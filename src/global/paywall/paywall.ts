import { presentStackModal } from '../ui/modals';

/** Presents the paywall. Resolves, and calls back, when the member has left it. */
export async function showSubscribeModal(onDismiss?: () => void): Promise<void> {
  await presentStackModal('kv-subscribe-page', undefined, { backdropDismiss: false, onDismiss });
}
