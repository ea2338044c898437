/*
 * Compares the environment of the member's account with the host and with the content that the
 * page runs on, and picks at most one message. The two host checks come first, so a mismatch of
 * content is reported only when neither applies; the store learns of that one as well.
 */
import { Capacitor } from '@capacitor/core';
import { kvApi } from '../global/content/content-client';
import { deployment } from '../global/deployment/deployment';
import {
  accountEnvironment,
  contentEnvironmentFor,
  isBetaAppUrl,
  isProductionAppUrl,
} from '../global/environment/environment';
import { showUpdateAvailableToast } from '../global/environment/new-version';
import { showOffer } from '../global/toast/toast';
import { translate } from '../global/translations/translate';
import { presentAlert } from '../global/ui/alert';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';
import { updateUserAccount } from './user';

/** On the web, tells members whose account belongs to another host or to other content than the page shows. */
export const checkForUpdate = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  // Comes before the platform check, so the store gets this action in the native app too.
  dispatch({ type: ActionType.CHECK_FOR_UPDATE });
  if (Capacitor.isNativePlatform()) return;

  const environment = accountEnvironment(getState());
  if (isBetaAppUrl() && environment === 'prod') {
    void presentAlert({
      outlivesPage: true,
      subHeader: translate('ON_BETA_JOIN_BETA'),
      buttons: [
        { text: translate('DISMISS'), role: 'cancel' },
        { text: translate('JOIN_BETA'), handler: () => void dispatch(updateUserAccount({ env: 'beta' })) },
      ],
    });
  } else if (isProductionAppUrl() && environment === 'beta') {
    await showOffer({
      message: translate('ON_PROD_GO_TO_BETA'),
      color: 'dark',
      buttons: [
        { text: translate('DISMISS'), role: 'cancel', side: 'end' },
        { text: translate('GO_TO_BETA'), side: 'end', handler: () => window.location.assign(deployment.betaAppUrl) },
      ],
    });
  } else if (kvApi.env !== contentEnvironmentFor(environment)) {
    // An account of alpha on the production host with prod content ends here: neither host branch
    // fits, and its content environment is not prod.
    dispatch({ type: ActionType.UPDATE_AVAILABLE, updateAvailable: true });
    void showUpdateAvailableToast();
  }
};
