import type { AuthUser } from '../../../global/auth/auth-user';
import { signInProviderLabel } from '../../../global/auth/provider-name';
import type { CurrentAccountStatus } from '../../../global/purchases/account-status';
import { translate } from '../../../global/translations/translate';
import type { RootState } from '../../../reducers/root-state';

/** The signed-in member; nothing for a visitor. */
export const signedInUser = ({ auth }: RootState): AuthUser | undefined =>
  auth.isAuthenticated ? auth.user : undefined;

/**
 * Tells members which of their accounts gets the access. A partner's account may have no address; then its subscription
 * often knows one. That of the subscription may be an old one.
 */
export const signedInAs = (
  member: AuthUser,
  status: CurrentAccountStatus,
  provider = signInProviderLabel(member),
  name = '?',
): string => translate('SIGNED_IN_AS', { email: member.email || status.email || name, provider });
