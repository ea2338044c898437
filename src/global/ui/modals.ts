// biome-ignore lint/style/noRestrictedImports: the one place for this controller
import { type ModalOptions, modalController } from '@ionic/core';
import type { ComponentCall } from './component-call';
import { type Lifetime, openOverlay } from './overlays';

export type ModalLook = Omit<ModalOptions, 'component' | 'componentProps'> & Lifetime;

/** Resolves when the modal has closed: to what it gave to `closeModal`, else to nothing. */
export async function presentModal<Answer = void>(
  ...[component, componentProps, { outlivesPage, onDismiss, ...look } = {}]: [...ComponentCall, look?: ModalLook]
): Promise<Answer | undefined> {
  // A stack is known by its first page.
  const root = componentProps && 'root' in componentProps ? [String(componentProps.root)] : [];
  const content = [component, ...root];
  const closing = await openOverlay<Answer>({
    subject: ['modal', ...content],
    content,
    details: componentProps,
    outlivesPage,
    onDismiss,
    create: () => modalController.create({ component, componentProps, ...look }),
  });
  return closing?.data ?? undefined;
}

/** A modal whose page can push further pages. */
export const presentStackModal = <Answer = void>(...[root, rootParams, look]: [...ComponentCall, look?: ModalLook]) =>
  presentModal<Answer>('ion-nav', { root, rootParams }, look);

/** Closes the modal that holds the element, which need not be the one on top. */
export async function closeModal(inside: HTMLElement, answer?: unknown): Promise<void> {
  await inside.closest<HTMLIonModalElement>('ion-modal')?.dismiss(answer);
}

/** Shows a card, such as "kv-milestone-svg", that can be shared as a picture. */
export const showShareSvgModal = (svgComponent: string, svgProps: Record<string, unknown>): Promise<void> =>
  presentModal('kv-share-svg-modal', { svgComponent, svgProps });

/** Plays a video about the product. */
export const showPromoVideo = (videoURL: string, orientation: 'landscape' | 'portrait' = 'landscape'): Promise<void> =>
  presentModal('kv-promo-video', { videoURL }, { cssClass: `promo-video-modal ${orientation}`, backdropDismiss: true });
