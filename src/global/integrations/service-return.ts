import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { fitbitRedirectUri } from '../environment/single-sign-on';

/** On a phone the service's pages stand in the in-app browser, over the application. */
export function closeServicePages(): void {
  if (Capacitor.isNativePlatform()) Browser.close().catch((error) => console.debug('no browser to close', error));
}

/** What Fitbit puts into the address that it returns to. */
export interface FitbitAnswer {
  code: string;
  state: string;
}

/**
 * Has the backend exchange the code for a token, and says whether the member is connected now. Anybody can write such
 * an address, so it counts only for the signed-in member who asked.
 */
export async function completeFitbitConnection({ code, state }: FitbitAnswer, uid: string | null): Promise<boolean> {
  if (!code || state !== uid) return false;
  try {
    const request = { code, redirectUri: fitbitRedirectUri, uid };
    return (await callCloudFunction<{ success?: boolean } | null>('fitbitAuth', request))?.success === true;
  } catch (error) {
    console.error('Fitbit not connected', error);
    return false;
  }
}
