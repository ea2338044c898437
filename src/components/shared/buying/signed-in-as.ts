import type { AuthUser } from '../../../global/auth/auth-user';
import { signInProviderLabel } from '../../../global/auth/provider-name';
import { translate } from '../../../global/translations/translate';

/** Tells members which of their accounts gets the access. A partner's account may have no address. */
export const signedInAs = (user: AuthUser, email = user.email): string =>
  translate('SIGNED_IN_AS', { email: email ?? '?', provider: signInProviderLabel(user) });
