import { Capacitor } from '@capacitor/core';
import type { RootState } from '../../reducers/root-state';
import { healthIntegrationsStore } from '../../stores/health-integrations';
import { getPreference, setPreference } from '../../stores/preferences';
import type { AuthUser } from '../auth/auth-user';
import { firebaseAnalytics } from '../cloud/firebase';
import { platform } from '../environment/environment';
import { KavoraMobile, phoneOffers } from '../native/kavora-mobile';
import { removeUndefinedDeep } from '../utils/records';
import type { AnalyticsEvent as EventName } from './analytics-events';
import { productAnalytics, withoutSecrets } from './product-analytics';

export * from './ad-pixel';
export { AnalyticsEvent } from './analytics-events';
export { initAmplitude } from './product-analytics';

type Properties = Record<string, unknown>;

/** Product analytics: what members do. The result is the service's and rarely matters. */
export async function trackEvent(event: EventName, properties?: Properties): Promise<unknown> {
  return (await productAnalytics).track(event, properties);
}

/** Sets the member's properties for product analytics. */
export async function identifyUserProperties(properties: Properties): Promise<unknown> {
  return (await productAnalytics).identify(properties);
}

/** Tells product analytics who is signed in. */
export async function identifySignedInUser(
  user: Pick<AuthUser, 'uid' | 'emailVerified'>,
  creationTime: string | number | null | undefined,
  state: Pick<RootState, 'notifications'>,
): Promise<unknown> {
  if (user.uid) (await productAnalytics).setUserId(user.uid);
  const { writeEnabledIntegrations, readEnabledIntegrations } = healthIntegrationsStore;
  return identifyUserProperties(
    removeUndefinedDeep({
      sign_up_date: creationTime ? new Date(creationTime).toISOString() : undefined,
      platform,
      email_verified: user.emailVerified ?? undefined,
      integration_health: writeEnabledIntegrations.length > 0 || undefined,
      integration_health_read: readEnabledIntegrations.length > 0 || undefined,
      push_notification_granted: state.notifications.notificationsPermission === 'granted' || undefined,
    }),
  );
}

/** Counts that the application was opened, on the phone with the ids that its advertisements are counted by. */
export async function trackAppOpened(): Promise<unknown> {
  if (!Capacitor.isNativePlatform()) return trackEvent('opened_kavora', {});
  const { idfa, idfv, adid, android_id } = await KavoraMobile.getAdvertisingId();
  return trackEvent('opened_kavora', { idfa, idfv, adid, android_id });
}

/** Cloud analytics, for the events whose names begin with "kv_fa_". False when no channel took the event. */
export function logFirebaseEvent(name: string, parameters: Properties = {}): boolean {
  const report = (error: unknown) => console.debug('cloud analytics did not take', name, error);
  if (Capacitor.isNativePlatform()) {
    if (phoneOffers('logEvent')) {
      KavoraMobile.logEvent({ name, parameters: withoutSecrets(parameters) }).catch(report);
      return true;
    }
  } else if (firebaseAnalytics) {
    Promise.all([import('firebase/analytics'), firebaseAnalytics()])
      .then(([{ logEvent, setDefaultEventParameters }, analytics]) => {
        // Else the service reads these itself, also for the events that it sends of its own accord, and a title may be an
        // employee's name.
        setDefaultEventParameters({
          ...withoutSecrets({ page_location: location.href, page_referrer: document.referrer }),
          page_title: 'Kavora',
        });
        logEvent(analytics, name, withoutSecrets(parameters));
      })
      .catch(report);
    return true;
  }
  // An older app, a framed page or the local cloud.
  console.debug('cloud analytics', name, parameters);
  return false;
}

/** The same, once for each device. */
export async function logFirebaseEventOnce(name: string, parameters?: Properties): Promise<void> {
  if (await getPreference(name)) {
    console.debug('sent before', name);
  } else if (logFirebaseEvent(name, parameters)) {
    await setPreference(name, 'true');
  }
}
