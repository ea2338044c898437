/*
 * An accepted alert leads to one store address, opened through the launcher where the device can
 * handle it and in the in-app browser otherwise.
 */
import { AppLauncher } from '@capacitor/app-launcher';
import { deployment } from '../deployment/deployment';
import { openInAppBrowser } from '../environment/environment';
import { translate } from '../translations/translate';
import { presentAlert } from '../ui/alert';

const STORE_PAGE = `${deployment.playStoreHost}/store/apps/details?id=com.google.android.apps.healthdata`;

/** For Android phones that lack Health Connect: offers the way to its page in the store. */
export async function promptDownloadHealthConnect(): Promise<void> {
  const { role } = await presentAlert({
    subHeader: translate('DOWNLOAD_HEALTH_CONNECT'),
    message: translate('SYNC_DOWNLOAD_HEALTH_CONNECT_MESSAGE'),
    buttons: [
      { text: translate('CANCEL'), role: 'cancel' },
      { text: translate('GO_TO_PLAY_STORE'), role: 'confirm' },
    ],
  });
  // Any way of closing the alert other than the confirm button ends here.
  if (role !== 'confirm') return;
  // A check that rejects counts as a no, so the page still opens, in the browser.
  const { value: hasStoreApp } = await AppLauncher.canOpenUrl({ url: STORE_PAGE }).catch(() => ({ value: false }));
  await (hasStoreApp ? AppLauncher.openUrl({ url: STORE_PAGE }) : openInAppBrowser(STORE_PAGE));
}
