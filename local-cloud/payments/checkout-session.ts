import type { Firestore } from 'firebase-admin/firestore';
import { todayDayKey } from '../../src/global/clock/days';
import { deployment } from '../../src/global/deployment/deployment';
import { type Promo, promoHasEnded } from '../../src/global/promos/promo';
import type { StripeCoupon } from '../../src/global/stripe/coupon';
import { readDollars, toCents } from '../../src/global/stripe/money';
import { readById } from '../read-by-id';

interface Price {
  id: string;
  cents: number;
  months: number;
}

/** One visit to the checkout page, checkoutSessions/{id}. */
export interface CheckoutSession {
  uid: string;
  price: Price;
  /** Cents, after the coupon. */
  firstPayment: number;
  laterPayments: number;
  isPaid: boolean;
  /** When it was opened, in seconds. */
  created: number;
}

export const YEARLY_PRICE: Price = { id: deployment.payments.yearlyPriceId, cents: 5999, months: 12 };
const MONTHLY_PRICE: Price = { id: deployment.payments.monthlyPriceId, cents: 999, months: 1 };

/** One of the regular prices, or one that the promo sells while it runs. */
export async function findPrice(firestore: Firestore, priceId: unknown, promoId: unknown): Promise<Price | undefined> {
  if (!promoId) return [YEARLY_PRICE, MONTHLY_PRICE].find(({ id }) => id === priceId);
  const promo = await readById<Promo>(firestore, 'promos', promoId);
  if (!promo || promoHasEnded(promo, todayDayKey())) return undefined;
  const plan = promo.paymentPlans?.find(({ purchaseID }) => purchaseID === priceId);
  if (!plan?.purchaseID) return undefined;
  // The real service knows its own price. Here one that was typed in another currency costs what is usual.
  const dollars = readDollars(plan.price);
  const usual = plan.period === 12 ? YEARLY_PRICE : MONTHLY_PRICE;
  return { id: plan.purchaseID, cents: dollars === undefined ? usual.cents : toCents(dollars), months: plan.period };
}

export const findCoupon = (firestore: Firestore, couponId: unknown) =>
  readById<StripeCoupon>(firestore, 'paymentCoupons', couponId);
