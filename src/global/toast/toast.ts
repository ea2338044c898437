import { type ToastOptions, toastController } from '@ionic/core';
import { overlayArrives } from '../routing/component-code';
import { translate } from '../translations/translate';
import { showNote } from '../ui/overlay-content';
import { keepPlace } from './toast-place';

/** Resolves when the toast stands. */
export async function showToast(options: ToastOptions): Promise<void> {
  if (!(await present(options))) showNote(String(options.message ?? ''));
}

/**
 * Offers what nobody has asked for. It stays until it is answered, and out of sight as long as it would be in the way.
 * Resolves once it stands, or to nothing where it can't.
 */
export const showOffer = (options: ToastOptions): Promise<HTMLIonToastElement | undefined> =>
  present({ layout: 'stacked', ...options }, true);

/** Nothing where a toast's own code is missing, as it may be without a network: whoever waited would wait for ever. */
async function present(options: ToastOptions, isOffer = false): Promise<HTMLIonToastElement | undefined> {
  const toast = await overlayArrives(toastController.create(options));
  if (!toast) return undefined;
  keepPlace(toast, isOffer);
  await toast.present();
  return toast;
}

/** Says that what the member just asked for didn't work. */
export const showErrorToast = (message = translate('THERE_WAS_AN_ERROR')): Promise<void> =>
  showToast({ message, color: 'danger', duration: 4000 });

/** Says that the application has started with what the device holds. */
export function showOfflineToast(): void {
  showToast({ message: translate('OFFLINE_NOTICE'), color: 'dark', position: 'top', duration: 5000 });
}
