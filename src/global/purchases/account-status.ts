export type SubscriptionStatus = 'forever' | 'active' | 'expiring' | 'expired' | 'none';

/** The member's subscription as the backend and the purchase flows record it. Dates in milliseconds. */
export interface CurrentAccountStatus {
  auto_renew_status: boolean;
  is_active_subscriber: boolean;
  is_trial_period: boolean;
  is_paying_customer: boolean;
  expires_date: number | null;
  original_purchase_date: number;
  purchase_date: number;
  product_id: string | null;
  /** Who sold or granted the access, such as "stripe" or "organization". */
  source: string;
  subscription_status: SubscriptionStatus;
  display_source: string;
  subscription_translation_id: string;
  email: string | null;
  email_verified: boolean;
  email_verification_required: boolean;
  uid: string | null;
}

export const DEFAULT_ACCOUNT_STATUS: CurrentAccountStatus = {
  auto_renew_status: false,
  is_active_subscriber: false,
  is_trial_period: false,
  is_paying_customer: false,
  expires_date: 0,
  original_purchase_date: 0,
  purchase_date: 0,
  product_id: null,
  source: 'none',
  subscription_status: 'none',
  display_source: 'Kavora',
  subscription_translation_id: 'NO_SUBSCRIPTION',
  email: null,
  email_verified: false,
  email_verification_required: false,
  uid: null,
};

/** Whether a member with this status may use everything. */
export const givesAccess = (status: SubscriptionStatus): boolean =>
  status === 'forever' || status === 'active' || status === 'expiring';

/** Whether the member is charged again and again. It ends where it was bought, whoever else gives access meanwhile. */
export const isCharged = ({ is_paying_customer, subscription_status }: CurrentAccountStatus): boolean =>
  is_paying_customer && subscription_status === 'active';
