import type { CurrentAccountStatus } from '../../src/global/purchases/account-status';
import { callable, Refusal } from './cloud-function';

const PARTNER_ACCESS: Partial<CurrentAccountStatus> = {
  subscription_status: 'active',
  is_active_subscriber: true,
  source: 'personify-health',
  display_source: 'Personify Health',
  subscription_translation_id: 'KAVORA_PREMIUM',
};

/**
 * Gives a member of the partner the access that the partner pays for, and answers a token to sign in with. There is no
 * partner here to ask about the request's token: the account's own providers say whose member it is.
 */
export const personifyEnhanceUser = callable(async (_data, { uid }, { auth, firestore }) => {
  const { providerData } = await auth.getUser(uid);
  if (!providerData.some(({ providerId }) => providerId.startsWith('oidc.personify-'))) {
    throw new Refusal('permission-denied', 'This account has not signed in with the partner.');
  }
  await firestore.doc(`users/${uid}`).set({ currentAccountStatus: { ...PARTNER_ACCESS, uid } }, { merge: true });
  return auth.createCustomToken(uid);
});
