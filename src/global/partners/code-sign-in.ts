import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';
import { signInWithCustomToken } from 'firebase/auth';
import { getPreference, setPreference } from '../../stores/preferences';
import { restoredUser } from '../auth/prepared-accounts';
import { now } from '../clock/clock';
import { attempt } from '../cloud/attempt';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { firebaseAuth } from '../cloud/firebase';
import { openInAppBrowser } from '../environment/environment';
import { getSsoAuthorizeUrl } from '../environment/single-sign-on';
import { whileLoading } from '../ui/loading';
import { isVirginPulseOnlyUser } from '../user-doc/user-doc-writes';
import { stateAfter, stepAfterArrival } from './arrival';
import type { CodePartner } from './code-partners';
import { takeQueryParam } from './link-secrets';

const ARRIVED_BY = 'arrived-by-partner';

const stateKey = ({ id }: CodePartner) => `oauth-state-${id}`;

const getSentState = (partner: CodePartner) => sessionStorage.getItem(stateKey(partner)) ?? '';

const isRemembered = ({ provider }: CodePartner) => Boolean(provider) && !Capacitor.isNativePlatform();

/** The address of a new sign-in. The partner sends its state back, which tells our sign-in from a planted one. */
function beginSignIn(partner: CodePartner): string {
  const state = stateAfter(getSentState(partner), now());
  sessionStorage.setItem(stateKey(partner), state);
  return `${getSsoAuthorizeUrl(partner.id)}&state=${state}`;
}

/** Sends the member to sign in at the partner. "replace" lets "back" lead past the present page, which would do so again. */
export async function goToPartner(partner: CodePartner, move: 'assign' | 'replace' = 'assign'): Promise<void> {
  if (Capacitor.isNativePlatform()) await openInAppBrowser(beginSignIn(partner));
  else location[move](beginSignIn(partner));
}

/**
 * Signs in with the code in the address, or sends the member to the partner. Resolves to whether either is under way; a
 * code that is refused rejects.
 */
export async function receiveFromPartner(partner: CodePartner): Promise<boolean> {
  const answer = { code: takeQueryParam('code'), state: takeQueryParam('state'), error: takeQueryParam('error') };
  const sentState = getSentState(partner);
  const user = await restoredUser();
  const isReturning = isRemembered(partner) && (await getPreference('oauth-login')) === partner.id && !user;
  const isSignedIn = Boolean(user && !isVirginPulseOnlyUser(user));

  const step = stepAfterArrival({ ...answer, sentState, isSignedIn, isReturning, now: now() });
  if (step !== 'start') sessionStorage.removeItem(stateKey(partner));
  if (answer.code && Capacitor.isNativePlatform()) await attempt('in-app browser', () => Browser.close());
  if (step === 'refuse') throw new Error('The code belongs to a sign-in that was not begun here.');
  const exchange = () => exchangeCode(partner, answer.code);
  // The page of the member before is there until the next one is signed in, and is nobody's to tap.
  if (step === 'exchange') await (isSignedIn ? whileLoading(exchange) : exchange());
  if (step === 'start') await goToPartner(partner, 'replace');
  return step !== 'wait';
}

async function exchangeCode(partner: CodePartner, code: string) {
  const customToken = await callCloudFunction<string>(partner.exchange, { code, redirectUri: partner.redirectUri });
  if (isRemembered(partner)) sessionStorage.setItem(ARRIVED_BY, partner.id);
  try {
    await signInWithCustomToken(firebaseAuth!, customToken!);
  } catch (error) {
    // Whoever signs in next, by another road, didn't come by the partner.
    sessionStorage.removeItem(ARRIVED_BY);
    throw error;
  }
}

/** For the sign-in sequence: until then the device's preferences may be those of the member before. */
export async function rememberPartner(): Promise<void> {
  const partner = sessionStorage.getItem(ARRIVED_BY);
  if (partner) await setPreference('oauth-login', partner);
  sessionStorage.removeItem(ARRIVED_BY);
}
