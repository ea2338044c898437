/*
 * Provides the starting values for promos: a plan still without texts or product, and a complete
 * promo. The promo is built anew on each call, so its plans can be edited without touching the
 * next one's.
 */
import { emptyTranslationsByLanguage } from '../translations/languages';
import type { Promo, PromoPlan } from './promo';

/**
 * This is one shared object, so copy it before changing a field.
 */
export const NEW_PROMO_PLAN: PromoPlan = {
  titleKey: null,
  descriptionKey: null,
  purchaseID: null,
  price: '$59.99',
  period: 12,
};

/** A new promo sells the usual two plans. */
export const getPromoDefaults = (): Promo => ({
  promoId: null,
  expires: null,
  html: emptyTranslationsByLanguage(),
  paymentPlans: [
    {
      purchaseID: 'annualPremiumWithTrial5999',
      titleKey: 'KAVORA_YEARLY',
      period: 12,
      price: '$59.99',
      descriptionKey: 'BILLED_YEARLY_DESC_TRIAL',
    },
    {
      purchaseID: 'monthlyPremium999WithTrial',
      titleKey: 'KAVORA_MONTHLY',
      period: 1,
      price: '$9.99',
      descriptionKey: 'BILLED_MONTHLY_DESC_TRIAL',
    },
  ],
});
