import { builtPage } from '../routing/built-page';
import { presentStackModal } from '../ui/modals';

/** Presents the paywall. Resolves, and calls back, when the member has left it. */
export async function showSubscribeModal(onDismiss?: () => void): Promise<void> {
  const { component, props } = builtPage('kv-subscribe-page');
  await presentStackModal(component, props, { backdropDismiss: false, onDismiss });
}
