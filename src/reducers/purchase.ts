/*
 * Holds the payment plans and the messages about paying, coupons and referral codes. An action
 * replaces one field and copies the rest, so a message stands until another action of its own type
 * overwrites it. Signing out has no case here, so what is held outlasts the session.
 */
import type { PaymentPlan } from '../global/purchases/payment-plan';
import { type Action, ActionType } from './action-types';

export interface PurchaseState {
  paymentPlans: PaymentPlan[];
  paymentError: string | null;
  paymentPlanLoadingError: string | null;
  stripeCoupon: string | null;
  /**
   * The error and success texts are independent: setting one leaves the other standing, so both
   * can be filled at the same time.
   */
  couponCodeErrorText: string | null;
  couponCodeSuccessText: string | null;
  referralCodeErrorText: string | null;
  referralCodeSuccessText: string | null;
}

export const initialPurchaseState = (): PurchaseState => ({
  paymentPlans: [],
  paymentError: null,
  paymentPlanLoadingError: null,
  stripeCoupon: null,
  couponCodeErrorText: null,
  couponCodeSuccessText: null,
  referralCodeErrorText: null,
  referralCodeSuccessText: null,
});

export function purchaseReducer(state = initialPurchaseState(), action: Action): PurchaseState {
  switch (action.type) {
    case ActionType.SET_PAYMENT_PLANS:
      return { ...state, paymentPlans: action.paymentPlans };
    case ActionType.SET_PAYMENT_ERROR:
      return { ...state, paymentError: action.message };
    case ActionType.SET_PAYMENT_PLAN_LOADING_ERROR:
      return { ...state, paymentPlanLoadingError: action.message };
    case ActionType.SET_STRIPE_COUPON:
      return { ...state, stripeCoupon: action.code };
    case ActionType.SET_COUPON_CODE_ERROR:
      return { ...state, couponCodeErrorText: action.message };
    case ActionType.SET_COUPON_CODE_SUCCESS:
      return { ...state, couponCodeSuccessText: action.message };
    case ActionType.SET_REFERRAL_CODE_ERROR:
      return { ...state, referralCodeErrorText: action.message };
    case ActionType.SET_REFERRAL_CODE_SUCCESS:
      return { ...state, referralCodeSuccessText: action.message };
    default:
      // Actions meant for other slices come through here too; handing back the same object tells
      // by identity that nothing changed.
      return state;
  }
}
