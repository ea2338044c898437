import { Capacitor } from '@capacitor/core';
import type { PaymentPlan } from '../global/purchases/payment-plan';
import type { StripeCoupon } from '../global/stripe/coupon';
import { type CouponFailure, validateStripeCoupon } from '../global/stripe/coupon-lookup';
import { applyAmountDiscount, applyPercentDiscount } from '../global/stripe/discounts';
import { translate } from '../global/translations/translate';
import { sleep } from '../global/utils/sleep';
import { ActionType } from '../reducers/action-types';
import { setPaymentPlans } from './purchase';
import type { Thunk } from './thunk';

/**
 * Lowers the prices of the plans on offer, so those come first. False for a coupon that is refused and must not go to
 * the checkout, as every coupon is on phones: their stores charge the full price. Rejects when nobody answers.
 */
export const applyStripeCouponCode =
  (code: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    if (Capacitor.isNativePlatform()) return false;
    dispatch({ type: ActionType.SET_COUPON_CODE_ERROR, message: null });
    const plans = getState().purchase.paymentPlans;
    const coupon = await validateStripeCoupon(code);
    if (!('valid' in coupon && coupon.valid)) {
      dispatch({ type: ActionType.SET_COUPON_CODE_ERROR, message: translate(refusalKey(coupon), { code }) });
      return false;
    }
    dispatch({ type: ActionType.SET_STRIPE_COUPON, code });
    dispatch({ type: ActionType.SET_COUPON_CODE_SUCCESS, message: translate('DISCOUNT_APPLIED') });
    // Other plans are another page's, which sells them without this coupon.
    if (getState().purchase.paymentPlans === plans) dispatch(setPaymentPlans(withCoupon(plans, coupon)));
    return true;
  };

/** Resolves to the coupon that the checkout is to get, if any. */
export type CouponChoice = () => Promise<string | undefined>;

/** How long somebody who has chosen a plan waits for the look-up of a coupon. */
const LOOK_UP_PATIENCE_MS = 4000;

/**
 * Lowers the prices of the plans on offer as soon as the coupon is looked up. To be asked once a plan is chosen: without
 * an answer, or in time, the checkout decides about the coupon.
 */
export const offerCoupon =
  (code?: string): Thunk<CouponChoice> =>
  (dispatch) => {
    if (!code) return async () => undefined;
    const undecided = (error: unknown) => {
      console.error('coupon not looked up', error);
      return true;
    };
    const isForCheckout = dispatch(applyStripeCouponCode(code)).catch(undecided);
    return async () =>
      (await Promise.race([isForCheckout, sleep(LOOK_UP_PATIENCE_MS).then(() => true)])) ? code : undefined;
  };

function refusalKey(answer: StripeCoupon | CouponFailure): string {
  if (!('error' in answer)) return 'CODE_INVALID';
  return ['ALREADY_SUBSCRIBED', 'LEGACY_ONLY'].includes(answer.error) ? answer.error : 'CODE_NOT_FOUND';
}

function withCoupon(plans: PaymentPlan[], { amount_off, percent_off, duration }: StripeCoupon): PaymentPlan[] {
  if (amount_off) return applyAmountDiscount(amount_off / 100, plans, duration);
  return percent_off ? applyPercentDiscount(percent_off, plans) : plans;
}
