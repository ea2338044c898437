import { type ModalOptions, modalController } from '@ionic/core';

export type ModalLook = Omit<ModalOptions, 'component' | 'componentProps'>;

/** Resolves once the modal stands. What it answers comes with its `onDidDismiss`. */
export async function presentModal(component: string, componentProps?: object, look?: ModalLook) {
  const modal = await modalController.create({ component, componentProps, ...look });
  await modal.present();
  return modal;
}

/** For a modal that a double tap must not open twice. */
export async function presentSingleModal(component: string, componentProps?: object, look?: ModalLook): Promise<void> {
  const id = `${component}-modal`;
  if (!document.getElementById(id)) await presentModal(component, componentProps, { ...look, id });
}

/** A modal whose page can push further pages. */
export const presentStackModal = (root: string, rootParams?: object, look?: ModalLook) =>
  presentModal('ion-nav', { root, rootParams }, look);

/** Closes the modal that holds the element, which need not be the one on top. */
export async function closeModal(inside: HTMLElement, answer?: unknown): Promise<void> {
  await inside.closest<HTMLIonModalElement>('ion-modal')?.dismiss(answer);
}

/** Shows a card, such as "kv-milestone-svg", that can be shared as a picture. */
export async function showShareSvgModal(svgComponent: string, svgProps: Record<string, unknown>): Promise<void> {
  await presentModal('kv-share-svg-modal', { svgComponent, svgProps });
}

/** Plays a video about the product. */
export async function showPromoVideo(
  videoURL: string,
  orientation: 'landscape' | 'portrait' = 'landscape',
): Promise<void> {
  await presentModal(
    'kv-promo-video',
    { videoURL, modalCtrl: modalController },
    { cssClass: `promo-video-modal ${orientation}`, backdropDismiss: true },
  );
}
