import { Capacitor } from '@capacitor/core';
import { trackEvent, trackPixelAddToCart } from '../global/analytics/analytics';
import { now } from '../global/clock/clock';
import { attempt } from '../global/cloud/attempt';
import type { CurrentAccountStatus } from '../global/purchases/account-status';
import { getStoreOfferings, purchaseStorePackage } from '../global/purchases/app-stores';
import { planOfStorePackage, webPlans } from '../global/purchases/offered-plans';
import type { PaymentPlan } from '../global/purchases/payment-plan';
import { mayReplaceAccess } from '../global/purchases/replace-access';
import { currentAddress } from '../global/routing/history-entries';
import { type Checkout, recordCheckoutSessionPurchase, startStripeCheckout } from '../global/stripe/checkout';
import { getRewardfulReferral } from '../global/stripe/referral';
import { translate } from '../global/translations/translate';
import { type Action, ActionType } from '../reducers/action-types';
import { signInFirst } from './sign-in-first';
import { checkActiveSubscription } from './subscription';
import type { Thunk } from './thunk';

export const setPaymentPlans = (paymentPlans: PaymentPlan[]): Action => ({
  type: ActionType.SET_PAYMENT_PLANS,
  paymentPlans,
});

/** Offers the regular plans of this platform, in place of whatever a promo or a coupon left behind. */
export const getPaymentPlans = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  if (!Capacitor.isNativePlatform()) return void dispatch(setPaymentPlans(webPlans()));
  const none: PaymentPlan[] = [];
  dispatch(setPaymentPlans(none));
  dispatch({ type: ActionType.SET_PAYMENT_PLAN_LOADING_ERROR, message: null });
  try {
    const { current } = await getStoreOfferings();
    // Other plans are another page's by now: that of a promo.
    if (getState().purchase.paymentPlans !== none) return;
    dispatch(setPaymentPlans(current.availablePackages.map(planOfStorePackage)));
  } catch (error) {
    console.error('plans not loaded', error);
    dispatch({ type: ActionType.SET_PAYMENT_PLAN_LOADING_ERROR, message: translate('UNABLE_TO_LOAD_PRODUCTS') });
  }
};

/** By platform, as the member's record names them. */
const SELLERS: Record<string, string> = { ios: 'apple', android: 'google', web: 'stripe' };

let isBuying = false;

/**
 * Buys a plan, in the phone's store or on the web. While one purchase is under way, no other begins. Resolves to whether
 * it is bought: never on the web, where the payment page leads on.
 */
export const selectPaymentPlan =
  (plan: PaymentPlan, coupon?: string, promoId?: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    if (!getState().auth.isAuthenticated) {
      await signInFirst(translate('SIGN_IN_BEFORE_PURCHASE'), currentAddress(), {
        withAccessAt: '/subscribe/success',
      });
      return false;
    }
    if (isBuying) return false;
    isBuying = true;
    try {
      trackPixelAddToCart(plan);
      void trackEvent('subscribe_button_tapped', {
        plan_id: plan.purchaseID,
        coupon,
        referral: getRewardfulReferral(),
        platform: Capacitor.getPlatform(),
        promoId,
      });
      if (!(await mayReplaceAccess({ source: SELLERS[Capacitor.getPlatform()] }))) return false;
      if (Capacitor.isNativePlatform()) return await dispatch(purchaseStorePlan(plan.purchaseID));
      await startStripeCheckout(plan.purchaseID, coupon, promoId);
      return false;
    } finally {
      isBuying = false;
    }
  };

const purchaseStorePlan =
  (productId: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const purchase = await purchaseStorePackage(productId);
    if (!purchase) {
      dispatch({ type: ActionType.SET_PAYMENT_ERROR, message: 'Purchase failed!' });
      return false;
    }
    const plan = getState().purchase.paymentPlans.find(({ purchaseID }) => purchaseID === purchase.productIdentifier);
    await dispatch(completePurchase(plan));
    return true;
  };

/** The backend may not have heard of the purchase yet: what it says comes first, and the store's word counts. */
const completePurchase =
  (purchasedProduct?: PaymentPlan): Thunk<Promise<void>> =>
  async (dispatch) => {
    await attempt('subscription', () => dispatch(checkActiveSubscription()));
    dispatch({ type: ActionType.SET_PAYMENT_SUCCESS, purchasedProduct });
  };

/** The payment page closes after a day, and a device's clock may be some hours off. */
const CHECKOUT_LIFE_MS = 2 * 24 * 60 * 60 * 1000;

/** Whether the member's record tells what has become of a checkout: if there is no access, it has ended since. */
const isOnRecord = ({ openedOn }: Checkout, { purchase_date }: CurrentAccountStatus): boolean =>
  openedOn !== undefined && (purchase_date >= openedOn || now() - openedOn > CHECKOUT_LIFE_MS);

/**
 * For a member who comes back from the payment page. The backend's record of the purchase may take its time. Resolves to
 * whether access may still come of it: not where the backend refuses the session, as somebody else's or none at all, nor
 * where somebody comes back to the address of an old one.
 */
export const completeCheckout =
  (sessionId?: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    if (!sessionId) return false;
    try {
      const checkout = await recordCheckoutSessionPurchase(sessionId);
      if (isOnRecord(checkout, getState().user.currentAccountStatus)) return false;
      if (checkout.isNewlyPaid) dispatch({ type: ActionType.SET_PAYMENT_SUCCESS });
      return true;
    } catch (error) {
      console.error('checkout not read', error);
      return (error as { code?: string }).code !== 'functions/not-found';
    }
  };
