import { showOffer, showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { isAnythingAtStake, mayDiscard } from '../ui/ask-before-discarding';

const TAKE_OVER_PATIENCE_MS = 20_000;
const TAKE_OVER_REMINDER_MS = 2000;

let offer: HTMLIonToastElement | undefined;

/** Offers a newer version of the application. An offer that still stands leads into the newest, too. */
export async function showUpdateAvailableToast(): Promise<void> {
  if (offer?.isConnected) return;
  offer = await offerRestart(translate('NEW_VERSION_AVAILABLE'), translate('RELOAD'), reloadApp);
}

/** Offers what starts the application anew. Who goes on typing keeps the offer. */
export const offerRestart = (message: string, accept: string, restart: () => Promise<void>) =>
  showOffer({
    message,
    color: 'dark',
    buttons: [
      { side: 'end', role: 'cancel', text: translate('DISMISS') },
      {
        side: 'end',
        text: accept,
        handler: async () => {
          if (isAnythingAtStake() && !(await mayDiscard())) return false;
          void restart();
          return true;
        },
      },
    ],
  });

/** Reloads the application, into the new version when one waits. */
export async function reloadApp(): Promise<void> {
  const newVersion = await waitingWorker();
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
