import { getSignInProvider } from '../cloud/device-services';
import type { AuthUser } from './auth-user';

/** Who vouches for the member, to be read: "saml.acme-health" becomes "Acme Health". */
export function providerName(authType: string | null | undefined, user: AuthUser): string {
  if (!authType) return getSignInProvider(user);
  const words = authType.replace('saml.', '').split('-');
  return words.map((word) => word.charAt(0).toLocaleUpperCase() + word.slice(1)).join(' ');
}
