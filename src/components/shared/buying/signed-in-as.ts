import type { AuthUser } from '../../../global/auth/auth-user';
import { signInProviderLabel } from '../../../global/auth/provider-name';
import { translate } from '../../../global/translations/translate';
import type { RootState } from '../../../reducers/root-state';

/** The signed-in member; nothing for a visitor. */
export const signedInUser = ({ auth }: RootState): AuthUser | undefined =>
  auth.isAuthenticated ? auth.user : undefined;

/**
 * Tells members which of their accounts gets the access. A partner's account may have no address; then its subscription
 * often knows one.
 */
export function signedInAs(
  { auth, user }: RootState,
  email = auth.user.email || user.currentAccountStatus.email,
): string {
  return translate('SIGNED_IN_AS', { email: email || '?', provider: signInProviderLabel(auth.user) });
}
