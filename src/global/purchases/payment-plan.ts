/** One plan that is offered for sale, in the words in which it is shown. */
export interface PaymentPlan {
  title: string;
  /** Such as "$59.99"; on phones the store's own text. A coupon leaves it as it is. */
  price: string;
  currency: string;
  /** The sentence about billing. */
  description: string;
  badge?: string | null;
  /** The store's product on phones, the payment service's price on the web. */
  purchaseID: string;
  /** Months for each payment; 0 is once and for all. */
  period: number;
  discountApplied?: boolean;
  discountedPrice?: string;
  discountAppliedText?: string;
}
