import { modalController } from '@ionic/core';
import { builtPage } from '../routing/built-page';

/** Presents the paywall. With `onDismiss` it waits until the member leaves it and then calls back. */
export async function showSubscribeModal(onDismiss?: () => void): Promise<void> {
  const { component, props } = builtPage('kv-subscribe-page');
  const modal = await modalController.create({
    component: 'ion-nav',
    componentProps: { root: component, rootParams: props },
    backdropDismiss: false,
  });
  await modal.present();
  if (onDismiss) {
    await modal.onDidDismiss();
    onDismiss();
  }
}
