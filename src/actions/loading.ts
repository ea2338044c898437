import { type LoadingOptions, loadingController } from '@ionic/core';

/** Covers the page while something must finish first. Resolves when the cover stands. */
export async function presentLoading(options: LoadingOptions = {}): Promise<void> {
  const loading = await loadingController.create(options);
  await loading.present();
}

export async function dismissLoading(): Promise<void> {
  if (await loadingController.getTop()) await loadingController.dismiss();
}

/**
 * Covers the page for the time of some work. The cover is gone when this settles, so a modal can close next: two
 * overlays that leave together leave the page hidden from screen readers.
 */
export async function whileLoading<Result>(work: () => Result): Promise<Awaited<Result>> {
  await presentLoading();
  try {
    return await work();
  } finally {
    await dismissLoading();
  }
}
