import { unexplainedFailure } from '../cloud/failure-text';
import { translate } from '../translations/translate';

/** The address belongs to an account of another provider. */
export const ACCOUNT_EXISTS = 'auth/account-exists-with-different-credential';

/** What to say for each code of the authentication service. */
const TEXTS: Record<string, (email?: string) => string> = {
  // One text for all three: which of them it was would tell whether an address has an account.
  'auth/invalid-credential': () => translate('WRONG_EMAIL_OR_PASSWORD'),
  'auth/user-not-found': () => translate('WRONG_EMAIL_OR_PASSWORD'),
  'auth/wrong-password': () => translate('WRONG_EMAIL_OR_PASSWORD'),
  'auth/invalid-email': () => translate('INVALID_EMAIL'),
  'auth/missing-email': () => translate('INVALID_EMAIL'),
  'auth/missing-password': () => translate('PASSWORD_MISSING'),
  'auth/weak-password': () => translate('PASSWORD_TOO_SHORT'),
  'auth/email-already-in-use': () => translate('EMAIL_IN_USE'),
  [ACCOUNT_EXISTS]: (email) => translate('ACCOUNT_EXISTS_SIGN_IN_WITH_PROVIDER', { email }),
  'auth/requires-recent-login': () => translate('SIGN_IN_AGAIN'),
  'auth/user-token-expired': () => translate('SIGN_IN_AGAIN'),
  'auth/too-many-requests': () => translate('TOO_MANY_ATTEMPTS'),
  'auth/user-disabled': () => translate('ACCOUNT_DISABLED'),
  'auth/network-request-failed': () => translate('NO_CONNECTION'),
  'auth/popup-blocked': () => translate('POPUP_BLOCKED'),
};

/** The member closed a provider's window: that is an answer and not an error. */
const SILENT = new Set(['auth/popup-closed-by-user', 'auth/cancelled-popup-request', 'auth/user-cancelled']);

/** The sentence to show for a failed sign-in; empty when there is nothing to say. */
export function signInErrorText(error: unknown): string {
  const { code = '', customData } = (error ?? {}) as { code?: string; customData?: { email?: string } };
  if (SILENT.has(code)) return '';
  return TEXTS[code]?.(customData?.email) ?? unexplainedFailure();
}
