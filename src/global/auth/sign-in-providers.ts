import { _castAuth, _getInstance, type PopupRedirectResolverInternal } from '@firebase/auth/internal';
import {
  browserPopupRedirectResolver,
  FacebookAuthProvider,
  GoogleAuthProvider,
  OAuthProvider,
  SAMLAuthProvider,
  signInWithPopup,
  type UserCredential,
} from 'firebase/auth';
import { trackEvent } from '../analytics/analytics';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { firebaseAuth } from '../cloud/firebase';
import { isEmulatorPage } from '../deployment/deployment';
import { isProductionEnvironment } from '../environment/environment';
import { reloadApp } from '../environment/new-version';

/** Another service whose account members can sign in with. */
export interface SignInProvider {
  /** As the authentication service calls it. */
  id: string;
  name: string;
  icon: string;
}

export const APPLE: SignInProvider = { id: 'apple.com', name: 'Apple', icon: 'logo-apple' };
export const GOOGLE: SignInProvider = { id: 'google.com', name: 'Google', icon: 'logo-google' };
export const FACEBOOK: SignInProvider = { id: 'facebook.com', name: 'Facebook', icon: 'logo-facebook' };

/** A partner whose members come with access that somebody else pays for. */
export const PERSONIFY_HEALTH: SignInProvider = {
  id: isProductionEnvironment() ? 'oidc.personify-health' : 'oidc.personify-pilot',
  name: 'Personify Health™',
  icon: 'pulse',
};

/** Personify Health's former name. Only its own page offers it. */
export const VIRGIN_PULSE: SignInProvider = { id: 'oidc.virgin-pulse', name: 'Virgin Pulse', icon: 'pulse' };

/** Apple signs in on its own phones and in browsers. */
export function signInProviders(platform: string, isMerging: boolean): SignInProvider[] {
  return [
    ...(platform === 'android' ? [] : [APPLE]),
    GOOGLE,
    FACEBOOK,
    ...(platform === 'web' && isMerging ? [] : [PERSONIFY_HEALTH]),
  ];
}

/** Loads what the providers' windows need, so that `signInInWindow` can open one within the tap. */
export function prepareSignInWindows() {
  if (!firebaseAuth || isEmulatorPage()) return;
  // The SDK itself does this with the first window, after the tap, where some browsers block it.
  _getInstance<PopupRedirectResolverInternal>(browserPopupRedirectResolver)
    ._initialize(_castAuth(firebaseAuth))
    .catch((error) => console.debug('sign-in windows not prepared', error));
}

let partnerSignIns = 0;

/** The member is in, but the page is about to be loaded anew: whatever begins now would be cut off. */
export const isRestartDue = () => partnerSignIns > 0;

/** Signs in in a window of the provider. Call it in the tap itself. */
export async function signInInWindow(provider: SignInProvider): Promise<void> {
  const isPartner = provider === PERSONIFY_HEALTH || provider === VIRGIN_PULSE;
  if (isPartner) partnerSignIns += 1;
  try {
    const result = await (isEmulatorPage()
      ? import('./emulated-provider').then(({ signInWithEmulatedProvider }) => signInWithEmulatedProvider(provider))
      : signInWithPopup(firebaseAuth!, windowOf(provider), browserPopupRedirectResolver));
    void trackEvent('sign_in');
    if (isPartner) await takeOverPartnerAccess(provider, result);
  } catch (error) {
    if (isPartner) partnerSignIns -= 1;
    throw error;
  }
}

function windowOf({ id }: SignInProvider) {
  if (id.startsWith('saml.')) return new SAMLAuthProvider(id);
  // Unlike a plain provider it asks for the member's name.
  if (id === GOOGLE.id) return new GoogleAuthProvider();
  if (id !== FACEBOOK.id) return new OAuthProvider(id);
  const facebook = new FacebookAuthProvider();
  facebook.addScope('public_profile');
  facebook.addScope('email');
  return facebook;
}

/** The partner's access becomes the member's. The restart waits for that: it would cut the call off. */
async function takeOverPartnerAccess(partner: SignInProvider, result: UserCredential) {
  const environment = partner.id.includes('pilot') ? 'pilot' : 'prod';
  try {
    const member = { token: OAuthProvider.credentialFromResult(result)?.accessToken, preassignedUid: result.user.uid };
    if (partner === VIRGIN_PULSE) await callCloudFunction('virginPulseEnhanceUser', member);
    else await callCloudFunction('personifyEnhanceUser', { ...member, environment });
  } catch (error) {
    console.error('partner access not taken over', error);
  }
  await reloadApp();
}
