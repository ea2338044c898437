import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { callCloudFunction } from '../global/cloud/call-cloud-function';
import { promptDownloadHealthConnect } from '../global/health/health-connect-prompt';
import { detectHealthIntegrations, syncHealthData } from '../global/health/health-sync';
import {
  authorizeFitbit,
  authorizeMyFitnessPal,
  authorizeStrava,
  deauthorizeStrava,
  revokeMyFitnessPal,
} from '../global/integrations/service-links';
import { KavoraMobile } from '../global/native/kavora-mobile';
import { goTo } from '../global/routing/go-to';
import {
  addHealthIntegration,
  forgetHealthPlatform,
  healthIntegrationsStore,
  isHealthPlatformIntegration,
  removeHealthIntegration,
} from '../stores/health-integrations';
import type { Thunk } from './thunk';
import { updateUserAccount, updateUserIntegrations } from './user';

/** The two ways that workouts go, as Fitbit's record and the device's lists name them. */
const DIRECTIONS = {
  send: { fitbitSwitch: 'writeWorkoutsTo', healthList: 'writeEnabledIntegrations' },
  import: { fitbitSwitch: 'readWorkoutsFrom', healthList: 'readEnabledIntegrations' },
} as const;

export const setStepSource = (stepSource: string | null) => updateUserAccount({ stepSource });

/** Opens the service's page, or asks the phone for its health data. Rejects with what the platform says. */
export const connectIntegration =
  (service: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { uid } = getState().auth.user;
    // A connection belongs to an account.
    if (!uid) return goTo('/login');
    switch (service) {
      case 'fitbit':
        return authorizeFitbit(uid);
      case 'mfp':
        await authorizeMyFitnessPal(uid);
        return void trackEvent(AnalyticsEvent.enabled_integration_mfp);
      case 'strava':
        await authorizeStrava(uid);
        return void trackEvent(AnalyticsEvent.enabled_integration_strava);
      case 'google-fit':
        // Health Connect has taken its place.
        return promptDownloadHealthConnect();
      case 'apple-health':
        return dispatch(connectHealthPlatform(service));
      case 'health-connect':
        // It was there once, or it would not be offered for connecting.
        if (!healthIntegrationsStore.availableIntegrations.includes(service)) return promptDownloadHealthConnect();
        return dispatch(connectHealthPlatform(service));
    }
  };

const connectHealthPlatform =
  (integration: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { success } = await KavoraMobile.requestHealthPermissions({ integration });
    if (success) {
      for (const { healthList } of Object.values(DIRECTIONS)) addHealthIntegration(healthList, integration);
      await dispatch(setStepSource(integration));
    }
    await syncHealthData(getState().user);
  };

/** For Fitbit and the health platforms. */
export const switchWorkoutExchange =
  (service: string, direction: keyof typeof DIRECTIONS, isOn: boolean): Thunk =>
  (dispatch) => {
    const { fitbitSwitch, healthList } = DIRECTIONS[direction];
    // Never with the token: the backend renews it, and a write that is sent late would put the old one back.
    if (service === 'fitbit') void dispatch(updateUserIntegrations({ fitbit: { [fitbitSwitch]: isOn } }));
    else (isOn ? addHealthIntegration : removeHealthIntegration)(healthList, service);
  };

/** Exchanges workouts and steps now, and says whether all went through. */
export const syncIntegration =
  (service: string): Thunk<Promise<boolean>> =>
  async (_dispatch, getState) => {
    try {
      if (service === 'fitbit') await callCloudFunction('fitbitSyncAll');
      if (!isHealthPlatformIntegration(service)) return true;
      await detectHealthIntegrations();
      return await syncHealthData(getState().user);
    } catch (error) {
      console.error(`${service} not synced`, error);
      return false;
    }
  };

/** Forgets the connection, then tells the other side, whose answer changes nothing. */
export const unlinkIntegration =
  (service: string): Thunk =>
  (dispatch, getState) => {
    const { integrations } = getState().user;
    const logFailure = () => console.warn(`${service} was not told of the unlinking`);
    // First: a step source without a connection asks the member to sign in again.
    if (service === 'fitbit' || isHealthPlatformIntegration(service)) void dispatch(setStepSource(null));

    if (service === 'mfp') {
      const token = integrations.myFitnessPal?.refreshToken;
      void dispatch(updateUserIntegrations({ myFitnessPal: { accessToken: null, refreshToken: null } }));
      if (token) revokeMyFitnessPal(token).catch(logFailure);
    } else if (service === 'strava') {
      const token = integrations.strava?.accessToken;
      void dispatch(updateUserIntegrations({ strava: { accessToken: null } }));
      if (token) deauthorizeStrava(token).catch(logFailure);
    } else if (service === 'fitbit') {
      void dispatch(updateUserIntegrations({ fitbit: {} }));
    } else if (isHealthPlatformIntegration(service)) {
      forgetHealthPlatform(service);
      KavoraMobile.disconnectHealth().catch(logFailure);
    }
  };
