import { modalController } from '@ionic/core';

/** Presents the paywall. With `onDismiss` it waits until the member leaves it and then calls back. */
export async function showSubscribeModal(onDismiss?: () => void): Promise<void> {
  const modal = await modalController.create({
    component: 'ion-nav',
    componentProps: { root: 'kv-subscribe-page' },
    backdropDismiss: false,
  });
  await modal.present();
  if (onDismiss) {
    await modal.onDidDismiss();
    onDismiss();
  }
}
