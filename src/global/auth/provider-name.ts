import { getSignInProvider } from '../cloud/device-services';
import { translate } from '../translations/translate';
import type { AuthUser } from './auth-user';

/** Providers go by their own names, in every language. An address with a password has none. */
export function signInProviderLabel(user: AuthUser): string {
  const provider = getSignInProvider(user);
  return provider === 'email' ? translate('PROVIDER_EMAIL') : provider;
}

/** Who vouches for the member, to be read: "saml.acme-health" becomes "Acme Health". */
export function providerName(authType: string | null | undefined, user: AuthUser): string {
  if (!authType) return signInProviderLabel(user);
  const words = authType.replace('saml.', '').split('-');
  return words.map((word) => word.charAt(0).toLocaleUpperCase() + word.slice(1)).join(' ');
}
