import { Preferences } from '@capacitor/preferences';
import { isInIframe } from '../../global/cloud/is-in-iframe';
import { refreshRemoteConfig } from '../../global/cloud/remote-config';
import { kvApi } from '../../global/content/content-client';
import { initKvApi } from '../../global/content/kv-api';
import { within } from '../../packages/kv-api';
import { appStore } from '../../stores/app-store';
import { configureAppStore } from '../../stores/configure-app-store';
import { loadAppState, type StoredState, saveAppState } from '../../stores/persisted-state';
import { getPreference } from '../../stores/preferences';

/** The first screen doesn't wait longer for new values; those of the last run are in force until they come. */
const REMOTE_CONFIG_PATIENCE_MS = 300;

export interface StartedApplication {
  /** The page runs inside another page: there nobody signs in. */
  isFramed: boolean;
  /** The partner whose sign-in was begun on this device. */
  oAuthInitiated: string | null;
}

/** The start in its order: what the device remembers, the store, the content, the configuration. */
export async function startApplication(): Promise<StartedApplication> {
  await migratePreferences();
  const storedState = await loadAppState();
  const store = await createStore(storedState);

  const isFramed = isInIframe();
  await initKvApi(storedState, isFramed);
  if (!kvApi.uiTranslations?.data.length) throw new Error('There is no content on the device, and none came.');
  if (!isFramed) await within(REMOTE_CONFIG_PATIENCE_MS, refreshRemoteConfig());
  const oAuthInitiated = (await getPreference('oauth-login')) ?? null;

  appStore.setStore(store);
  store.subscribe(() => saveAppState(store.getState()));
  return { isFramed, oAuthInitiated };
}

/** Takes over what versions before the present storage format kept. */
async function migratePreferences() {
  try {
    await Preferences.configure({});
    await Preferences.migrate();
  } catch (error) {
    console.error('storage error', error);
  }
}

async function createStore(storedState?: StoredState) {
  try {
    return await configureAppStore(storedState);
  } catch (error) {
    console.error('the stored state is of no use', error);
    return configureAppStore();
  }
}
