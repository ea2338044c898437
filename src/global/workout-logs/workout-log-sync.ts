/*
 * Builds an action sheet that sends one workout log to health platforms and connected services.
 * The sheet reads the member's integrations once as it opens, then lists health buttons, service
 * buttons and cancel. Whatever isn't enabled gets a button that leads to the settings instead.
 * Each sending button keeps its running promise in a closure, so repeated taps share one attempt.
 */
import type { ActionSheetButton } from '@ionic/core';
import { appStore } from '../../stores/app-store';
import { availableOf } from '../../stores/health-integrations';
import { writeLogToHealth } from '../health/health-sync';
import { INTEGRATION_DISPLAY_NAMES } from '../integrations/integrations';
import { goTo } from '../routing/go-to';
import { showErrorToast, showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { showAlert } from '../ui/alert';
import { whileLoading } from '../ui/loading';
import type { UserIntegrations } from '../user-doc/user-doc';
import type { WorkoutLog } from './workout-log';
import { sendWorkoutLogToIntegration } from './workout-log-store';

const SERVICES = ['strava', 'mfp', 'fitbit'] as const;

type Service = (typeof SERVICES)[number];

/**
 * Only the truthiness of the result counts. Fitbit needs its write setting as well as a token:
 * with a token but `writeWorkoutsTo` off, its button leads to the settings.
 */
const TAKES_LOGS: Record<Service, (integrations: UserIntegrations) => unknown> = {
  strava: ({ strava }) => strava?.accessToken,
  mfp: ({ myFitnessPal }) => myFitnessPal?.accessToken,
  fitbit: ({ fitbit }) => fitbit?.writeWorkoutsTo && fitbit.access_token,
};

const appIcon = (integration: string) => `/assets/img/apps/${integration}-icon.svg`;

/** What the service says. Without an answer the error names only itself: "internal". */
const refusalText = (error: unknown): string | undefined =>
  error instanceof Error && !/^internal\b/i.test(error.message) ? error.message : undefined;

const openSettings = () => void goTo('/settings');

/** Offers the apps that a log can be sent to, and the settings for those that aren't connected. */
export async function showWorkoutLogSyncSheet(log: WorkoutLog): Promise<void> {
  // Without a store state or integrations the empty object makes each service button a link to the
  // settings.
  const integrations = appStore.getState()?.user.integrations ?? {};
  await presentActionSheet({
    header: translate('SYNC_WORKOUT_LOG'),
    cssClass: 'left-align',
    buttons: [
      ...healthButtons(log),
      ...SERVICES.map((service) => serviceButton(service, integrations, log)),
      { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
    ],
  });
}

function healthButtons(log: WorkoutLog): ActionSheetButton[] {
  const platforms = availableOf('writeEnabledIntegrations');
  if (!platforms.length)
    return [{ text: translate('ENABLE_HEALTH_IN_SETTINGS'), icon: 'settings', handler: openSettings }];
  return platforms.map((platform) => {
    // The sheet stays open meanwhile, and a second tap would store the workout twice.
    let writing: Promise<boolean> | undefined;
    const write = async () => {
      try {
        await writeLogToHealth(log, platform);
        return true;
      } catch {
        // Forgetting the failed attempt lets the next tap try again; after a success the promise
        // stays, so nothing is written twice.
        writing = undefined;
        void showErrorToast();
        return false;
      }
    };
    // Ionic waits for the handler's promise and keeps the sheet open when it yields false, so a
    // failed write can be retried in place.
    return { text: INTEGRATION_DISPLAY_NAMES[platform], icon: appIcon(platform), handler: () => (writing ??= write()) };
  });
}

function serviceButton(service: Service, integrations: UserIntegrations, log: WorkoutLog): ActionSheetButton {
  const integration = INTEGRATION_DISPLAY_NAMES[service];
  const icon = appIcon(service);
  if (!TAKES_LOGS[service](integrations)) {
    return { text: translate('ENABLE_IN_SETTINGS', { integration }), icon, handler: openSettings };
  }
  let sending: Promise<void> | undefined;
  const send = async () => {
    try {
      await whileLoading(() => sendWorkoutLogToIntegration(integrations, log, service));
      const message = translate('SENT_TO_INTEGRATION', { integration });
      await showToast({ message, position: 'top', duration: 3000, color: 'dark' });
    } catch (error) {
      // An error whose message is just "internal" gives no refusal text, so the general message
      // appears.
      await showAlert(refusalText(error) ?? translate('THERE_WAS_AN_ERROR'));
    }
  };
  // The sheet closes at once; a second tap meanwhile sends nothing.
  const handler = () => {
    // The braces matter: returning the promise would make the sheet wait for the sending to end.
    sending ??= send();
  };
  return { text: integration, icon, handler };
}
