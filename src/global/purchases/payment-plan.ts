/** A plan that can be bought; the purchase screens know its further fields. */
export interface PaymentPlan {
  id: string;
  title?: string;
  [field: string]: unknown;
}
