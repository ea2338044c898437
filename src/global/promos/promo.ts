import { deepEqual } from '../utils/records';

export interface PromoPlan {
  titleKey: string | null;
  descriptionKey: string | null;
  /** Months for each payment. */
  period: number;
  /** Such as "$59.99". */
  price: string;
  /** The payment service's price. */
  purchaseID: string | null;
}

/** A sales page with plans of its own, promos/{promoId}. */
export interface Promo {
  promoId?: string | null;
  /** The last day, "yyyy-MM-dd"; null for no end. */
  expires: string | null;
  couponId?: string;
  /** The page's content by language. */
  html: Record<string, string>;
  paymentPlans?: PromoPlan[];
}

export const promoHasEnded = ({ expires }: Promo, todayKey: string): boolean => Boolean(expires && todayKey > expires);

/** Whether both sell the same on the same terms, whatever their pages say. */
export const isSameOffer = (promo?: Promo, other?: Promo): boolean => deepEqual(termsOf(promo), termsOf(other));

const termsOf = ({ expires, couponId, paymentPlans }: Partial<Promo> = {}) => ({ expires, couponId, paymentPlans });
