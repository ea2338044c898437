/*
 * Seeds one member per state of subscription, together with the access codes, coupons, promos and
 * store purchase that go with them. The tables are built when the module loads, so every date
 * counts from that moment. Members and documents don't wait for each other and are written at the
 * same time.
 */
import { addDays } from 'date-fns';
import { toDayKey } from '../../src/global/clock/days';
import type { Promo } from '../../src/global/promos/promo';
import type { CurrentAccountStatus } from '../../src/global/purchases/account-status';
import type { StripeCoupon } from '../../src/global/stripe/coupon';
import type { StorePurchase } from '../access/store-purchases';
import type { Cloud } from '../cloud';
import { writeDocuments } from '../documents';
import type { AccessCode } from '../functions/consume-access-code';
import { SAMPLE_PASSWORD } from '../members/sample-members';
import { activeSubscription, seedMember } from '../members/seed-member';

/**
 * In milliseconds; a negative number gives a moment in the past.
 */
const inDays = (days: number) => addDays(Date.now(), days).getTime();

/**
 * Used twice, in the status of the member 'apple' and as the stored purchase, so both show the
 * same expiry. In the status it is spread after activeSubscription() and replaces the source and
 * expiry found there.
 */
const APPLE_PURCHASE: StorePurchase = { source: 'apple', display_source: 'Apple App Store', expires_date: inDays(265) };

/** By uid, which also begins the member's address. */
const MEMBERS: Record<string, { firstName: string; status: Partial<CurrentAccountStatus> }> = {
  unpaid: { firstName: 'Uma', status: {} },
  subscriber: { firstName: 'Sunil', status: activeSubscription() },
  expiring: {
    firstName: 'Elif',
    status: {
      ...activeSubscription(),
      subscription_status: 'expiring',
      auto_renew_status: false,
      expires_date: inDays(10),
    },
  },
  legacy: {
    firstName: 'Leo',
    status: {
      subscription_status: 'forever',
      is_active_subscriber: true,
      source: 'before-paid-only',
      subscription_translation_id: 'KAVORA_PREMIUM',
    },
  },
  apple: { firstName: 'Ada', status: { ...activeSubscription(), ...APPLE_PURCHASE } },
};

/**
 * The days left may be negative: 30 gives a promo that still runs, -30 one that ended a month ago.
 * Expiry is kept as a day key, not in milliseconds. The coupon id has to match a document under
 * paymentCoupons, here the one with 25 percent off, which is also what the text promises.
 */
const promo = (promoId: string, daysLeft: number): Promo => ({
  promoId,
  expires: toDayKey(inDays(daysLeft)),
  couponId: 'SAVE25',
  html: {
    en: '<h1>A fresh start</h1><p>Every workout and every plan, now <strong>a quarter cheaper</strong>.</p>',
    de: '<h1>Ein neuer Anfang</h1><p>Jedes Workout und jeder Plan, jetzt <strong>ein Viertel günstiger</strong>.</p>',
  },
  paymentPlans: [
    {
      titleKey: 'KAVORA_YEARLY',
      descriptionKey: 'BILLED_YEARLY_DESC',
      period: 12,
      price: '$49.99',
      purchaseID: 'promoYearly',
    },
    {
      titleKey: 'KAVORA_MONTHLY',
      descriptionKey: 'BILLED_MONTHLY_DESC',
      period: 1,
      price: '$7.99',
      purchaseID: 'promoMonthly',
    },
  ],
});

/**
 * Keys are full document paths. Each kind has a case that no longer works next to one that does:
 * USED-UP has one seat and one redeemer, BYGONE is not valid, and last-season has expired. An
 * amount_off of 1000 is in the currency's smallest unit, so TENOFF takes off 10.00.
 */
const DOCUMENTS: Record<string, AccessCode | StripeCoupon | Promo | StorePurchase> = {
  'accessCodes/MOVE-FREE': { sponsor: 'Friends of Kavora', months: 12, seats: 1000, redeemedBy: [] },
  'accessCodes/USED-UP': { sponsor: 'Friends of Kavora', months: 12, seats: 1, redeemedBy: ['sam'] },
  'paymentCoupons/SAVE25': { valid: true, percent_off: 25, duration: 'forever' },
  'paymentCoupons/TENOFF': { valid: true, amount_off: 1000, duration: 'once' },
  'paymentCoupons/BYGONE': { valid: false, percent_off: 50, duration: 'forever' },
  'promos/fresh-start': promo('fresh-start', 30),
  'promos/last-season': promo('last-season', -30),
  'storePurchases/apple': APPLE_PURCHASE,
};

/** A member for each kind of subscription, and codes, coupons and promos to get one with. */
export async function seedSubscriptions(cloud: Cloud): Promise<void> {
  const members = Object.entries(MEMBERS).map(([uid, { firstName, status }]) =>
    seedMember(cloud, `${uid}@kavora.example`, SAMPLE_PASSWORD, {
      uid,
      firstName,
      lastName: 'Sample',
      userDoc: { currentAccountStatus: status, account: { freeWorkoutLimit: 0, onboardingChoice: 'build-muscle' } },
    }),
  );
  // Waits for members and documents together, and a failure in any of them rejects the whole call.
  await Promise.all([...members, writeDocuments(cloud.firestore, new Map(Object.entries(DOCUMENTS)))]);
}
