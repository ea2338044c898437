import { deployment, isEmulatorPage } from '../deployment/deployment';
import { getRootUrl, isProductionEnvironment } from './environment';

const { cleverClientId, cleverHost, partnerClientId, virginPulseHosts, personifyHosts } = deployment.signIn;

// The partners compare the address of the sign-in with that of the later code exchange, so both use these texts.
const redirectUri = (path: string) => encodeURI(getRootUrl() + path);

export const cleverRedirectUri = redirectUri('/clever');
export const virginPulseRedirectUri = redirectUri('/auth/vp');
export const personifyRedirectUri = redirectUri('/auth/personify');
export const fitbitRedirectUri = redirectUri('/auth/fitbit');

const hosts = isProductionEnvironment() ? 'production' : 'test';

/** In the local cloud one page stands in for every partner. */
const reach = (host: string) => (isEmulatorPage() ? `${deployment.emulators.functionsUrl}/partnerSignIn` : host);

const authorizeUrls = new Map([
  [
    'clever',
    `${reach(cleverHost)}/oauth/authorize?response_type=code&redirect_uri=${cleverRedirectUri}&client_id=${cleverClientId}`,
  ],
  [
    'virgin-pulse',
    `${reach(virginPulseHosts[hosts])}/auth/realms/virginpulse/protocol/openid-connect/auth?response_type=code&redirect_uri=${virginPulseRedirectUri}&client_id=${partnerClientId}&scope=events%20openid`,
  ],
  [
    'personify',
    `${reach(personifyHosts[hosts])}/auth/realms/platform/protocol/openid-connect/auth?response_type=code&redirect_uri=${personifyRedirectUri}&client_id=${partnerClientId}&scope=openid`,
  ],
]);

/** Where a partner signs its members in; "/" for an unknown partner. */
export function getSsoAuthorizeUrl(provider: string): string {
  return authorizeUrls.get(provider) ?? '/';
}
