import type { Firestore } from 'firebase-admin/firestore';
import type { CurrentAccountStatus } from '../../src/global/purchases/account-status';
import { readById } from '../read-by-id';

/** What the store service knows of a member, storePurchases/{uid}: this stands in for it. */
export type StorePurchase = Pick<CurrentAccountStatus, 'source' | 'display_source'> & { expires_date: number };

/**
 * What the rules let members write themselves; no sale or grant of the backend looks like it.
 * Running or not: cancelling it on the billing page before it was checked must not save it. One that has ended stays so.
 */
export const looksRestored = (status?: Partial<CurrentAccountStatus>): boolean =>
  status?.subscription_translation_id === 'KAVORA_PREMIUM' &&
  status.is_paying_customer === true &&
  status.subscription_status !== 'expired';

/** A restored purchase on the store's own terms; nothing for one that the store doesn't know, or no longer. */
export async function confirmedPurchase(
  firestore: Firestore,
  uid: string,
  claimed: Partial<CurrentAccountStatus>,
): Promise<Partial<CurrentAccountStatus> | undefined> {
  const purchase = await readById<StorePurchase>(firestore, 'storePurchases', uid);
  // Nothing here renews it, whatever the record said of a former one.
  return purchase && purchase.expires_date > Date.now()
    ? { ...claimed, ...purchase, auto_renew_status: false }
    : undefined;
}
