import type { PaymentPlan } from '../global/purchases/payment-plan';

export interface PurchaseState {
  paymentPlans: PaymentPlan[];
  paymentError: string | null;
  paymentPlanLoadingError: string | null;
  stripeCoupon: string | null;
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
