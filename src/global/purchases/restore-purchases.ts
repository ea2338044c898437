/*
 * Restores what was bought in the phone's store and records it as the member's subscription. The
 * premium entitlement becomes a status, the member is asked if other access would be lost, and
 * only then is the document written. Failures along the way end in one catch, which logs them and
 * shows a general message.
 */
import type { PurchasesEntitlementInfo } from '@revenuecat/purchases-capacitor';
import { translate } from '../translations/translate';
import { showAlert } from '../ui/alert';
import { setCurrentAccountStatus } from '../user-doc/user-doc-writes';
import type { CurrentAccountStatus } from './account-status';
import { PREMIUM, restoreStorePurchases } from './app-stores';
import { mayReplaceAccess } from './replace-access';

/**
 * The keys are lowercase because restoredStatus lowercases the store's name before the lookup. The
 * source is also what mayReplaceAccess compares with the member's present one.
 */
const SOURCES: Record<string, Partial<CurrentAccountStatus>> = {
  app_store: { source: 'apple', display_source: 'Apple App Store' },
  play_store: { source: 'google', display_source: 'Google Play Store' },
  stripe: { source: 'stripe', display_source: 'Kavora + Stripe' },
};

/** The access rules accept these fields and no others. */
const restoredStatus = (premium: PurchasesEntitlementInfo): Partial<CurrentAccountStatus> => ({
  ...(SOURCES[premium.store.toLowerCase()] ?? { source: 'none', display_source: 'None' }),
  is_active_subscriber: premium.isActive,
  is_paying_customer: true,
  expires_date: premium.expirationDateMillis,
  original_purchase_date: premium.originalPurchaseDateMillis,
  subscription_status: 'active',
  subscription_translation_id: 'KAVORA_PREMIUM',
});

/** Brings what was bought in the phone's store into the member's document, or says why not. */
export async function restorePurchases(): Promise<void> {
  try {
    const { activeSubscriptions, entitlements } = await restoreStorePurchases();
    // The await keeps a rejected alert inside this try; a bare return would let it pass the catch.
    if (!activeSubscriptions.length) return await showAlert(translate('NO_ACTIVE_SUBSCRIPTION'));
    const premium = entitlements.active[PREMIUM];
    if (!premium) return;
    const status = restoredStatus(premium);
    // No message is needed on refusal: the member has declined, has left, or was already shown an
    // alert there.
    if (!(await mayReplaceAccess({ source: status.source }))) return;
    // A refused write comes back as the value 'failed', so it is thrown to reach the same message
    // as other errors.
    if ((await setCurrentAccountStatus(status)) === 'failed') throw new Error('the status was refused');
  } catch (error) {
    console.error('purchases not restored', error);
    await showAlert(translate('THERE_WAS_AN_ERROR'));
  }
}
