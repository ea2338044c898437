import { registerPlugin } from '@capacitor/core';
import { offerRestart } from '../../../global/environment/new-version';
import { translate } from '../../../global/translations/translate';

/** Updates of the Android app that download while it is used. */
interface AppUpdatePlugin {
  getAppUpdateInfo(): Promise<{ updateAvailability: number; flexibleUpdateAllowed?: boolean }>;
  startFlexibleUpdate(): Promise<unknown>;
  completeFlexibleUpdate(): Promise<void>;
  addListener(
    event: 'onFlexibleUpdateStateChange',
    listener: (state: { installStatus: number }) => void,
  ): Promise<unknown>;
  removeAllListeners(): Promise<void>;
}

const AppUpdate = registerPlugin<AppUpdatePlugin>('AppUpdate');

// As the plugin numbers them.
const UPDATE_AVAILABLE = 2;
const DOWNLOADED = 11;

/** Fetches a newer version in the background and offers the restart into it. */
export async function followFlexibleUpdate(): Promise<void> {
  try {
    await AppUpdate.addListener('onFlexibleUpdateStateChange', ({ installStatus }) => {
      if (installStatus === DOWNLOADED) promptRestartForUpdate();
    });
    await startAndroidFlexibleUpdate();
  } catch (error) {
    console.error('no update of the app', error);
  }
}

export async function startAndroidFlexibleUpdate(): Promise<void> {
  const { updateAvailability, flexibleUpdateAllowed } = await AppUpdate.getAppUpdateInfo();
  if (updateAvailability === UPDATE_AVAILABLE && flexibleUpdateAllowed) await AppUpdate.startFlexibleUpdate();
}

export async function promptRestartForUpdate(): Promise<void> {
  // Whatever the member answers, it is offered once.
  void AppUpdate.removeAllListeners();
  await offerRestart(translate('UPDATE_READY_RESTART_NOW'), translate('YES'), () => AppUpdate.completeFlexibleUpdate());
}
