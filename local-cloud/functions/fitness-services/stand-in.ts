/*
 * Plays the consent side of three fitness services with plain web pages and redirects. A GET of a
 * service's authorize address shows a form; its POST turns the answer into a code, which grants.ts
 * keeps in memory, and sends the browser back with it. For Strava and MyFitnessPal the return step
 * here exchanges that code and moves on to the settings page. Fitbit's code goes to the
 * application, which exchanges it through fitbitAuth.
 */
import { deployment } from '../../../src/global/deployment/deployment';
import { integrationName } from '../../../src/global/integrations/integrations';
import { standInServices } from '../../../src/global/integrations/service-addresses';
import { functionsPath, pageUrl } from '../../addresses';
import type { Cloud } from '../../cloud';
import { type CloudRequest, type CloudResponse, json } from '../../server/http';
import { type CloudFunction, Refusal } from '../cloud-function';
import { exchangeCode, isService, issueCode, type Service } from './grants';

const { persistentCacheHost, appPort } = deployment.emulators;

/** Like the real ones, a service only returns to the addresses that are registered with it. */
const RETURN_ADDRESSES: Record<Service, string[]> = {
  fitbit: [`${pageUrl}/auth/fitbit`, `http://${persistentCacheHost}:${appPort}/auth/fitbit`],
  strava: [standInServices.strava.returnUrl],
  mfp: [standInServices.mfp.returnUrl],
};

/** Stands in for Fitbit, Strava and MyFitnessPal, each below its key, and for the return pages of the last two. */
export const fitnessServices: CloudFunction = async (request, cloud) => {
  // The first segment is the name of this function and is skipped. After the prefix,
  // "fitnessServices/strava/oauth/authorize" gives the service "strava" and the steps "oauth" and
  // "authorize", of which the last alone decides.
  const [, service, ...steps] = request.path.slice(functionsPath.length + 1).split('/');
  if (!isService(service)) throw new Refusal('not-found', 'There is no such service.');
  switch (steps.at(-1)) {
    case 'authorize':
      return authorize(service, request, cloud);
    case 'return':
      return completeConnection(service, request, cloud);
    // The answer is an empty object; the tokens in the member's document stay as they are.
    case 'revoke':
    case 'deauthorize':
      return json({});
    default:
      throw new Refusal('not-found', 'The service has no such page.');
  }
};

/** Strava's link names two; the member is the last. */
const stateOf = (query: URLSearchParams) => query.getAll('state').at(-1) ?? '';

/**
 * Status 303 makes the browser follow with a GET, so the posted consent form isn't sent on to the
 * next address.
 */
const redirect = (location: string): CloudResponse => ({ status: 303, headers: { Location: location } });

async function authorize(service: Service, { method, query, readBody }: CloudRequest, { auth }: Cloud) {
  const redirectUri = query.get('redirect_uri') ?? '';
  // Checked for GET and POST alike, before the address is used in a redirect. The whole string
  // must match, so even an added slash is refused.
  if (!RETURN_ADDRESSES[service].includes(redirectUri)) throw new Refusal('invalid-argument', 'Unknown redirect_uri.');
  if (method !== 'POST') return consentPage(integrationName(service));

  const state = stateOf(query);
  // Fitbit's state isn't read as a uid. Its grant stays without one, and exchangeCode then accepts
  // the uid of whoever brings the code.
  const uid = service === 'fitbit' ? undefined : state;
  const isAllowed = new URLSearchParams(String(await readBody())).get('answer') === 'allow';
  // An unknown uid makes getUser reject. Caught as null, it ends as access_denied at the return
  // address instead of as a failed request.
  const isGranted = isAllowed && (uid === undefined || (await auth.getUser(uid).catch(() => null)));
  const answer = isGranted ? `code=${issueCode({ service, uid, redirectUri })}` : 'error=access_denied';
  return redirect(`${redirectUri}?${answer}&state=${encodeURIComponent(state)}`);
}

async function completeConnection(service: Service, { query }: CloudRequest, { firestore }: Cloud) {
  if (service === 'fitbit') throw new Refusal('not-found', 'Fitbit returns to the application.');
  // These must equal what authorize put in the grant, or exchangeCode returns false and the member
  // lands on the error page.
  const grant = { service, uid: stateOf(query), redirectUri: standInServices[service].returnUrl };
  const isConnected = await exchangeCode(firestore, query.get('code') ?? '', grant);
  return redirect(`${pageUrl}/settings/integrations/${service}/${isConnected ? 'success' : 'error'}`);
}

/** The form posts to the page's own address, query and all. */
const consentPage = (name: string): CloudResponse => ({
  headers: { 'Content-Type': 'text/html; charset=utf-8' },
  body: `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="color-scheme" content="light dark">
<title>${name} (local cloud)</title>
<style>
  body { max-width: 24rem; margin: 20vh auto; padding: 0 1.5rem; font: 1rem/1.5 system-ui; text-align: center }
  button { margin: 0.25rem; padding: 0.6rem 1.5rem; font: inherit }
</style>
<h1>${name}</h1>
<p>Kavora would like to use your ${name} account. This page of the local cloud stands in for the real one.</p>
<form method="post">
  <button name="answer" value="allow">Allow</button>
  <button name="answer" value="refuse">Refuse</button>
</form>
</html>`,
});
