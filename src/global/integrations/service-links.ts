/*
 * Builds the addresses at which a member grants access to a fitness service, and sends the
 * requests that take it back. Granting opens the in-app browser and ends there; the answer arrives
 * at the return address. For Fitbit, a visit is stored on the way, which the return step later
 * compares.
 */
import { deployment } from '../deployment/deployment';
import { openInAppBrowser } from '../environment/environment';
import { fitbitRedirectUri } from '../environment/single-sign-on';
import { fitnessServices } from './service-addresses';
import { beginFitbitVisit } from './service-return';

const { mfp, strava, fitbit } = fitnessServices;

// The uid travels as `state` to the services that return to a page of the backend.

export const authorizeMyFitnessPal = (uid: string): Promise<void> =>
  openInAppBrowser(
    `${mfp.host}/oauth2/authorize?client_id=${mfp.clientId}&scope=diary&access_type=offline&response_type=code&state=${uid}&redirect_uri=${mfp.returnUrl}`,
  );

/** The return page expects `state` twice: who asks, then for whom. */
export const authorizeStrava = (uid: string): Promise<void> =>
  openInAppBrowser(
    `${strava.host}/oauth/authorize?client_id=${strava.clientId}&scope=write&redirect_uri=${strava.returnUrl}&approval_prompt=force&state=mobile-app&response_type=code&state=${uid}`,
  );

/** Fitbit ties a client id to its return address. */
export function authorizeFitbit(uid: string): Promise<void> {
  // The slash ends the host name: without it, a longer host that begins with the production
  // address would pass as production.
  const returnsToProduction = fitbitRedirectUri.startsWith(`${deployment.productionAppUrl}/`);
  const clientId = returnsToProduction ? fitbit.productionClientId : fitbit.testClientId;
  // Building this address also stores the visit, replacing an earlier one, so only the latest
  // opened page can be completed.
  return openInAppBrowser(
    `${fitbit.host}/oauth2/authorize?response_type=code&client_id=${clientId}&redirect_uri=${fitbitRedirectUri}&scope=activity&state=${beginFitbitVisit(uid)}&expires_in=604800`,
  );
}

/**
 * Resolves for an HTTP error status too, and rejects only when no response comes: callers must
 * look at the response to know whether access was revoked.
 */
const revoke = (address: string, query: Record<string, string>) =>
  fetch(`${address}?${new URLSearchParams(query)}`, {
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
  });

export const revokeMyFitnessPal = (refreshToken: string): Promise<Response> =>
  revoke(`${mfp.host}/oauth2/revoke`, { client_id: mfp.clientId, refresh_token: refreshToken });

export const deauthorizeStrava = (accessToken: string): Promise<Response> =>
  revoke(`${strava.host}/oauth/deauthorize`, { access_token: accessToken });
