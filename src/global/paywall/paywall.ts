import { builtPage } from '../routing/built-page';
import { presentStackModal } from '../ui/modals';

/** Presents the paywall. With `onDismiss` it waits until the member leaves it and then calls back. */
export async function showSubscribeModal(onDismiss?: () => void): Promise<void> {
  const { component, props } = builtPage('kv-subscribe-page');
  const modal = await presentStackModal(component, props, { backdropDismiss: false });
  if (onDismiss) {
    await modal.onDidDismiss();
    onDismiss();
  }
}
