import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';
import { getPreference, removePreference, setPreference } from '../../stores/preferences';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { fitbitRedirectUri } from '../environment/single-sign-on';

/** On a phone the service's pages stand in the in-app browser, over the application. */
export function closeServicePages(): void {
  if (Capacitor.isNativePlatform()) Browser.close().catch((error) => console.debug('no browser to close', error));
}

/** What Fitbit puts into the address that it returns to. */
interface FitbitAnswer {
  code: string;
  state: string;
}

/** Kept on the device: Fitbit's pages may stand in another tab. */
const VISIT_KEY = 'fitbit-visit';

const visitOf = (uid: string, state: string) => `${uid} ${state}`;

/** The state of a new visit. Fitbit sends it back, which tells the member's own visit from a link that was planted. */
export function beginFitbitVisit(uid: string): string {
  const state = crypto.randomUUID();
  // Not waited for: the browser opens Fitbit's page only in the tap itself.
  void setPreference(VISIT_KEY, visitOf(uid, state));
  return state;
}

/**
 * Has the backend exchange the code for a token, and says whether the member is connected now. Anybody can write such an
 * address with a code of their own: it counts only for the visit that the signed-in member began on this device.
 */
export async function completeFitbitConnection({ code, state }: FitbitAnswer, uid: string | null): Promise<boolean> {
  const visit = await getPreference(VISIT_KEY);
  if (!code || !uid || visit !== visitOf(uid, state)) return false;
  await removePreference(VISIT_KEY);
  try {
    const request = { code, redirectUri: fitbitRedirectUri, uid };
    return (await callCloudFunction<{ success?: boolean } | null>('fitbitAuth', request))?.success === true;
  } catch (error) {
    console.error('Fitbit not connected', error);
    return false;
  }
}
