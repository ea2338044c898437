import type { Firestore } from 'firebase-admin/firestore';
import { type CurrentAccountStatus, DEFAULT_ACCOUNT_STATUS } from '../../src/global/purchases/account-status';
import { readById } from '../read-by-id';

/**
 * Who has subscribed on the web, paymentCustomers/{uid}. The payments go on until they are cancelled, whoever gives the
 * member access meanwhile.
 */
export interface PaymentCustomer {
  /** In cents. */
  nextPayment: number;
  /** The access that was bought. */
  status: CurrentAccountStatus;
}

export const readCustomer = (firestore: Firestore, uid: string) =>
  readById<PaymentCustomer>(firestore, 'paymentCustomers', uid);

/** What a member has without a sponsor: their own subscription while it runs, or nothing. */
export async function ownStatus(firestore: Firestore, uid: string, email: string | null = null) {
  const status = (await readCustomer(firestore, uid))?.status;
  const isRunning = status?.is_active_subscriber && (status.expires_date ?? 0) > Date.now();
  return isRunning ? status : { ...DEFAULT_ACCOUNT_STATUS, uid, email };
}
