import { Capacitor } from '@capacitor/core';
import { type ToastOptions, toastController } from '@ionic/core';
import { overlayArrives } from '../routing/component-code';
import { translate } from '../translations/translate';
import { showNote } from '../ui/overlay-content';
import { keepClearOfBars } from './keep-clear-of-bars';

const TAKE_OVER_PATIENCE_MS = 20_000;
const TAKE_OVER_REMINDER_MS = 2000;

/** Nothing where a toast's own code is missing, as it may be without a network: whoever waited would wait for ever. */
export const createToast = (options: ToastOptions): Promise<HTMLIonToastElement | undefined> =>
  overlayArrives(toastController.create(options));

/** Resolves when the toast stands. */
export async function showToast(options: ToastOptions): Promise<void> {
  const toast = await createToast(options);
  if (!toast) {
    showNote(String(options.message ?? ''));
    return;
  }
  keepClearOfBars(toast);
  await toast.present();
}

/** Says that what the member just asked for didn't work. */
export const showErrorToast = (message = translate('THERE_WAS_AN_ERROR')): Promise<void> =>
  showToast({ message, color: 'danger', duration: 4000 });

/** Says that the application has started with what the device holds. */
export function showOfflineToast(): void {
  showToast({ message: translate('OFFLINE_NOTICE'), color: 'dark', position: 'top', duration: 5000 });
}

/** Offers a newer version of the application. It stays until the member decides. */
export function showUpdateAvailableToast(): void {
  showToast({
    message: translate('NEW_VERSION_AVAILABLE'),
    cssClass: 'kv-update-offer',
    color: 'dark',
    buttons: [
      { side: 'end', role: 'cancel', text: translate('DISMISS') },
      { side: 'end', text: translate('RELOAD'), handler: () => void reloadApp() },
    ],
  });
}

/** Reloads the application, into the new version when one waits. */
export async function reloadApp(): Promise<void> {
  const newVersion = Capacitor.isNativePlatform() ? undefined : await waitingWorker();
  if (newVersion) {
    void showToast({ message: translate('LOADING'), color: 'dark' });
    await letTakeOver(newVersion);
  }
  window.location.reload();
}

/** The new version's service worker, which waits until no page of the old version is open. */
export async function waitingWorker(): Promise<ServiceWorker | undefined> {
  // A browser that lets the page store nothing refuses to answer.
  const registration = await navigator.serviceWorker?.getRegistration().catch(() => undefined);
  return registration?.waiting ?? undefined;
}

/** A page that reloads before this is done gets the old version once more, or no answer at all. */
async function letTakeOver(worker: ServiceWorker): Promise<void> {
  const reminders = setInterval(() => worker.state === 'installed' && remindOfTakeOver(), TAKE_OVER_REMINDER_MS);
  await new Promise<void>((resolve) => {
    worker.addEventListener('statechange', () => {
      if (worker.state === 'activated') resolve();
    });
    setTimeout(resolve, TAKE_OVER_PATIENCE_MS);
    worker.postMessage('skipWaiting');
  });
  clearInterval(reminders);
}

/** A request that wakes the old worker just as it stops makes Chromium put the change off until a page is opened. */
function remindOfTakeOver() {
  document.body.append(Object.assign(document.createElement('iframe'), { src: '/manifest.json', hidden: true }));
}
