import { type LoadingOptions, loadingController } from '@ionic/core';

/** Covers the page while something must finish first. Resolves when the cover stands. */
export async function presentLoading(options: LoadingOptions = {}): Promise<void> {
  const loading = await loadingController.create(options);
  await loading.present();
}

export async function dismissLoading(): Promise<void> {
  if (await loadingController.getTop()) await loadingController.dismiss();
}
