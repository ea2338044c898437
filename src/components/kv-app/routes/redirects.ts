import type { RedirectRecord, RouteInputs } from './route-record';

const redirects = (sources: string[], to: string): RedirectRecord[] => sources.map((from) => ({ from, to }));

/** The partner sign-ins that end in one of our SAML providers. */
const SAML_PROVIDERS = ['quellmark-physicians', 'brenmoor-county', 'tvs'];

/** Where members of a partner sign in; nothing for a partner that we don't know (any longer). */
function providerSignInPath(provider: string): string | undefined {
  if (provider === 'virgin-pulse') return '/virgin-pulse';
  if (provider === 'personify') return '/auth/personify';
  return SAML_PROVIDERS.includes(provider) ? `/saml/${provider}` : undefined;
}

/** Who is signed in has no business on the ways to sign in. */
export const signedInRedirects = (isBeforePaidOnly: boolean | null): RedirectRecord[] => [
  ...redirects(
    [
      '/clever',
      '/saml',
      '/quellmark-physicians',
      '/brenmoor-county',
      '/auth/vp',
      '/auth/personify',
      '/vp',
      '/virgin-pulse',
      '/welcome',
    ],
    '/',
  ),
  // The access is known a moment after the sign-in. Until then both pages show that they wait.
  ...(isBeforePaidOnly === true ? redirects(['/login'], '/legacy') : []),
  ...(isBeforePaidOnly === false ? redirects(['/login', '/legacy'], '/') : []),
];

export const signedOutRedirects = (target: string): RedirectRecord[] => [
  ...redirects(
    [
      '/',
      '/collections',
      '/discover',
      '/goals',
      '/goals/*',
      '/custom',
      '/collections/custom',
      '/settings',
      '/my-kavora',
      '/my-kavora/*',
      '/legacy',
    ],
    target,
  ),
  ...(target === '/welcome' ? [] : redirects(['/login'], target)),
];

/** The redirects that depend on whether somebody is signed in; none before that is known. */
export function authRedirects(
  inputs: Pick<RouteInputs, 'authLoaded' | 'isAuthenticated' | 'isBeforePaidOnly' | 'oAuthInitiated'>,
  isNativePlatform: boolean,
): RedirectRecord[] {
  if (!inputs.authLoaded) return [];
  if (inputs.isAuthenticated) return signedInRedirects(inputs.isBeforePaidOnly);

  const signInPath = !isNativePlatform && inputs.oAuthInitiated && providerSignInPath(inputs.oAuthInitiated);
  return signedOutRedirects(signInPath ? `${signInPath}?redirected_from_login=true` : '/welcome');
}

/** Addresses of earlier versions lead to the start. The router doesn't look up a target among the redirects again. */
export const legacyRedirects = (others: RedirectRecord[]): RedirectRecord[] =>
  redirects(['/workout/*', '/workouts', '/premium', '/plans'], others.find(({ from }) => from === '/')?.to ?? '/');
