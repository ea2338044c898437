import type { Firestore } from 'firebase-admin/firestore';
import type { CurrentAccountStatus } from '../../src/global/purchases/account-status';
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

/** Whether an access goes on. What renews by itself has a date too, and so may what has ended. */
export const isRunning = (status: Partial<CurrentAccountStatus>): boolean =>
  status.is_active_subscriber === true &&
  (!status.expires_date || status.auto_renew_status === true || status.expires_date > Date.now());
