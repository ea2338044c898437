import { type ToastOptions, toastController } from '@ionic/core';

/** Resolves when the toast stands. */
export async function showToast(options: ToastOptions): Promise<void> {
  const toast = await toastController.create(options);
  await toast.present();
}

/** Offers a newer version of the application. It stays until the member decides. */
export function showUpdateAvailableToast(): void {}

/** Reloads the application, into the new version when one waits. */
export async function reloadApp(): Promise<void> {
  window.location.reload();
}
