import { modalController } from '@ionic/core';

/** Shows a card, such as "kv-milestone-svg", that can be shared as a picture. */
export async function showShareSvgModal(svgComponent: string, svgProps: Record<string, unknown>): Promise<void> {
  const modal = await modalController.create({
    component: 'kv-share-svg-modal',
    componentProps: { svgComponent, svgProps },
  });
  await modal.present();
}

/** Plays a video about the product. */
export async function showPromoVideo(
  videoURL: string,
  orientation: 'landscape' | 'portrait' = 'landscape',
): Promise<void> {
  const modal = await modalController.create({
    component: 'kv-promo-video',
    componentProps: { videoURL, modalCtrl: modalController },
    cssClass: `promo-video-modal ${orientation}`,
    backdropDismiss: true,
  });
  await modal.present();
}
