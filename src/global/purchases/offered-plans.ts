/*
 * Brings plans from three origins into the one shape that is shown for sale: the web's fixed
 * prices, the phone store's packages and a promo's own plans. Web and store plans share the yearly
 * and monthly wording, while a promo brings its own text keys. Texts are translated on each call,
 * so they follow the current language.
 */
import type { PurchasesPackage } from '@revenuecat/purchases-capacitor';
import { deployment } from '../deployment/deployment';
import type { PromoPlan } from '../promos/promo';
import { translate } from '../translations/translate';
import type { PaymentPlan } from './payment-plan';

/**
 * The 50 is fixed, not calculated: twelve months at $9.99 come to $119.88, about twice $59.99.
 * Check it when a price changes.
 */
function yearly(hasTrial: boolean) {
  return {
    title: translate('KAVORA_YEARLY'),
    description: translate(hasTrial ? 'BILLED_YEARLY_DESC_TRIAL' : 'BILLED_YEARLY_DESC'),
    badge: translate('SAVE_PERCENT', { percent: 50 }),
    period: 12,
  };
}

function monthly(hasTrial: boolean) {
  return {
    title: translate('KAVORA_MONTHLY'),
    description: translate(hasTrial ? 'BILLED_MONTHLY_DESC_TRIAL' : 'BILLED_MONTHLY_DESC'),
    badge: null,
    period: 1,
  };
}

/**
 * For package types without an entry in TERMS; it takes no notice of a trial.
 */
const other = () => ({ title: 'Kavora', description: '', badge: null, period: 1 });

/** By the store's type of package. */
const TERMS: Record<string, typeof yearly | typeof monthly> = { annual: yearly, monthly };

export const webPlans = (): PaymentPlan[] => [
  { ...yearly(true), price: '$59.99', currency: 'USD', purchaseID: deployment.payments.yearlyPriceId },
  { ...monthly(true), price: '$9.99', currency: 'USD', purchaseID: deployment.payments.monthlyPriceId },
];

/**
 * The type is lowercased to find its terms, so 'ANNUAL' gives the yearly ones. An introductory
 * price selects the wording with a trial.
 */
export const planOfStorePackage = ({ packageType, product }: PurchasesPackage): PaymentPlan => ({
  ...(TERMS[packageType.toLowerCase()] ?? other)(Boolean(product.introPrice)),
  price: product.priceString,
  currency: product.currencyCode,
  purchaseID: product.identifier,
});

/**
 * A promo's plan records no currency, so its price text has to be in dollars.
 */
export const planOfPromo = ({ titleKey, descriptionKey, period, price, purchaseID }: PromoPlan): PaymentPlan => ({
  title: translate(titleKey),
  description: translate(descriptionKey),
  period,
  price,
  purchaseID: purchaseID ?? '',
  currency: 'USD',
  badge: null,
});
