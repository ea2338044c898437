import { KvApi, type KvApiOptions } from '../../packages/kv-api';
import { appStore } from '../../stores/app-store';
import { deployment, isEmulatorPage, serviceAddresses } from '../deployment/deployment';
import {
  type AccountState,
  accountEnvironment,
  appVersionWithBuild,
  contentEnvironmentFor,
  platform,
  resolveUserLanguage,
  setHtmlLang,
} from '../environment/environment';
import { initSessionRecorder } from '../environment/session-recorder';
import { loadDateLocale } from '../translations/date-locales';
import { loadTranslations } from '../translations/translate';
import { redrawPage } from '../ui/redraw-page';
import { kvApi, setKvApi } from './content-client';

/** A content client on the deployment's services. Staff screens have one for each environment. */
export function createContentClient(options: Omit<KvApiOptions, 'addresses'>): KvApi {
  return new KvApi({
    addresses: serviceAddresses,
    publicKey: deployment.contentApiPublicKey,
    platform,
    getDocuments: () => import('./content-documents').then(({ contentDocuments }) => contentDocuments()),
    // Nobody counts what happens on the local cloud.
    analytics: isEmulatorPage() ? undefined : deployment.analytics.contentClient,
    ...options,
  });
}

/**
 * Starts the application's content client in the member's environment and language. Done when the content can be
 * read, with the texts of the interface in place.
 */
export async function initKvApi(state?: AccountState | null, ignoreFirebase = false): Promise<void> {
  const env = contentEnvironmentFor(accountEnvironment(state));
  const language = await resolveUserLanguage(state);
  setHtmlLang(language);
  void initSessionRecorder(env, appVersionWithBuild);

  const dateLocale = loadDateLocale(language);
  await new Promise<void>((resolve) => {
    const client = createContentClient({
      env,
      language,
      ignoreFirebase,
      staysOpen: true,
      findOwnWorkout: (id) => appStore.getState()?.customWorkouts.customEditWorkoutsById[id],
      onReady: resolve,
      onDataRefresh: refreshTexts,
    });
    setKvApi(client);
    Object.assign(window, { kvApi: client });
    try {
      client.initAnalytics();
    } catch (error) {
      console.warn('content analytics not started', error);
    }
  });
  await dateLocale;
}

/** What the pages were drawn with. */
let drawnTexts: readonly { translation: string }[] = [];

/** The texts come first and without a wait: the start goes on right after this call. */
async function refreshTexts() {
  void loadTranslations();
  setHtmlLang(kvApi.textLanguage);
  await loadDateLocale(kvApi.language);
  // Another language may arrive long after the pages stand.
  const texts = kvApi.uiTranslations?.data ?? [];
  if (drawnTexts.some(({ translation }, position) => translation !== texts[position]?.translation)) redrawPage();
  drawnTexts = texts;
  window.dispatchEvent(new CustomEvent('kvApiDataRefresh'));
}

/** Nothing depends on these. */
export async function publishConsoleFunctions() {
  try {
    Object.assign(window, { fns: await import('./console-functions') });
  } catch (error) {
    console.warn('console functions not available', error);
  }
}
