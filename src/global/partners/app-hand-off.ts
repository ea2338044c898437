import { AppLauncher } from '@capacitor/app-launcher';
import { Capacitor } from '@capacitor/core';
import { getPlatforms } from '@ionic/core';
import { deployment } from '../deployment/deployment';
import { isBetaAppUrl, isProductionAppUrl } from '../environment/environment';
import { translate } from '../translations/translate';
import { presentAlert } from '../ui/alert';

const { productionAppUrl, productPages } = deployment;

const canOpen = (url: string): Promise<boolean> =>
  AppLauncher.canOpenUrl({ url }).then(
    (answer) => answer?.value === true,
    () => false,
  );

/** Nothing where the browser is not a phone's. */
function storeListing(): string | undefined {
  const platforms = getPlatforms();
  if (platforms.includes('ios')) return productPages.appStore;
  return platforms.includes('android') ? productPages.playStore : undefined;
}

/** Offers a member in a phone's browser to go on in the app, which signs in with the token that it finds at `path`. */
export async function offerAppHandOff(path: string, customToken: string): Promise<void> {
  const listing = storeListing();
  const isOurWebApp = !Capacitor.isNativePlatform() && (isProductionAppUrl() || isBetaAppUrl());
  if (!listing || !isOurWebApp || !(await canOpen(productionAppUrl))) return;
  const openListing = async () => {
    if (await canOpen(listing)) await AppLauncher.openUrl({ url: listing });
  };
  const openApp = () => AppLauncher.openUrl({ url: `${productionAppUrl}${path}?customToken=${customToken}` });
  await presentAlert({
    header: translate('USING_KAVORA_ON_WEB'),
    message: translate('USE_APP_FOR_MORE'),
    buttons: [
      { text: translate('CONTINUE_ON_WEB'), role: 'cancel' },
      // In the handlers: Safari opens a tab only during the tap.
      { text: translate('DOWNLOAD_KAVORA'), handler: () => void openListing() },
      { text: translate('LOG_INTO_KAVORA_APP'), handler: () => void openApp() },
    ],
    // The sign-in is leading to the home page just now.
    outlivesPage: true,
  });
}
