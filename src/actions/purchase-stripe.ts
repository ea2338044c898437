/*
 * Checks a coupon code with Stripe and turns the answer into either an error message or discounted
 * plans in the store. The flow clears the former error, waits for the lookup, then records the
 * coupon with its success message. Prices change only if the plan list is still the same array as
 * before the wait.
 */
import { Capacitor } from '@capacitor/core';
import type { PaymentPlan } from '../global/purchases/payment-plan';
import type { StripeCoupon } from '../global/stripe/coupon';
import { type CouponFailure, validateStripeCoupon } from '../global/stripe/coupon-lookup';
import { applyAmountDiscount, applyPercentDiscount } from '../global/stripe/discounts';
import { translate } from '../global/translations/translate';
import { ActionType } from '../reducers/action-types';
import { setPaymentPlans } from './purchase';
import type { Thunk } from './thunk';

/** Lowers the prices of the plans on offer, so those come first. Phones' stores charge the full price. */
export const applyStripeCouponCode =
  (code: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (Capacitor.isNativePlatform()) return;
    dispatch({ type: ActionType.SET_COUPON_CODE_ERROR, message: null });
    const plans = getState().purchase.paymentPlans;
    const coupon = await validateStripeCoupon(code);
    if (!('valid' in coupon && coupon.valid)) {
      dispatch({ type: ActionType.SET_COUPON_CODE_ERROR, message: translate(refusalKey(coupon), { code }) });
      return;
    }
    dispatch({ type: ActionType.SET_STRIPE_COUPON, code });
    dispatch({ type: ActionType.SET_COUPON_CODE_SUCCESS, message: translate('DISCOUNT_APPLIED') });
    // Other plans are another page's, which sells them without this coupon.
    if (getState().purchase.paymentPlans === plans) dispatch(setPaymentPlans(withCoupon(plans, coupon)));
  };

function refusalKey(answer: StripeCoupon | CouponFailure): string {
  // Without an error field the coupon was found, but its valid flag is false.
  if (!('error' in answer)) return 'CODE_INVALID';
  // These two errors double as translation keys; any other error reads as an unknown code.
  return ['ALREADY_SUBSCRIBED', 'LEGACY_ONLY'].includes(answer.error) ? answer.error : 'CODE_NOT_FOUND';
}

function withCoupon(plans: PaymentPlan[], { amount_off, percent_off, duration }: StripeCoupon): PaymentPlan[] {
  // The amount is in hundredths: 500 takes 5 off. It wins over a percentage, and with neither the
  // plans stay as they are.
  if (amount_off) return applyAmountDiscount(amount_off / 100, plans, duration);
  return percent_off ? applyPercentDiscount(percent_off, plans) : plans;
}
