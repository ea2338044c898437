/*
 * Checks how plan prices are described and discounted, with prices going in and coming out as
 * text. The app's phrases are loaded first, since the expected sentences are compared word for
 * word.
 */
import { expect, it } from 'vitest';
import texts from '../../../local-cloud/content/uiTranslations.json';
import type { PaymentPlan } from '../purchases/payment-plan';
import { phraseStore } from '../translations/translate';
import { applyAmountDiscount, applyPercentDiscount, describePlanPrice } from './discounts';

phraseStore.extend(texts);

const plan = (price: string, period: number): PaymentPlan => ({
  title: '',
  description: '',
  currency: 'USD',
  purchaseID: 'id',
  price,
  period,
});

// $59.99 / 12 is 4.999, hence $5.00 a month; a period of 1 or 0 has no monthly part, and its
// sentence ends in a space.
it.each([
  [plan('$59.99', 12), "Billed $59.99 every year, starting today. That's about $5.00 per month!"],
  [plan('$9.99', 1), 'Billed $9.99 every month, starting today. '],
  [plan('$1,234.50', 3), "Billed $1,234.50 every 3 months, starting today. That's about $411.50 per month!"],
  [plan('$199.00', 0), 'Billed $199.00 one-time payment for lifetime access!, starting today. '],
])('describes what is billed when: %#', (offered, sentence) => {
  expect(describePlanPrice(offered)).toBe(sentence);
});

// Parts of a cent are dropped: 5999 cents less 25 percent is 4499.25, which gives $44.99.
it.each([
  ['$59.99', 25, '$44.99'],
  ['$9.99', 25, '$7.49'],
  ['$9.99', 1, '$9.89'],
  // In floating point this one comes to 1.1499…
  ['$2.30', 50, '$1.15'],
  ['49.99', 25, '$37.49'],
  ['USD 1,049.99', 0, '$1,049.99'],
])('cuts %s less %d percent to %s', (price, percent, discountedPrice) => {
  expect(applyPercentDiscount(percent, [plan(price, 1)])[0]).toMatchObject({ price, discountedPrice });
});

// A dollar sign alone isn't enough: the comma in $1,23 doesn't part off three digits, so the plan
// comes back without a discount.
it.each(['4,99 €', '€ 4.99', '$1,23', 'Free'])('leaves the price "%s" as it was typed', (price) => {
  const plans = [plan(price, 12)];
  expect(applyPercentDiscount(25, plans)).toEqual(plans);
});

it('takes a sum off the full price, whatever coupon came before, and never more than the price', () => {
  const [yearly, monthly] = applyAmountDiscount(
    10,
    applyPercentDiscount(25, [plan('$59.99', 12), plan('$9.99', 1)]),
    'once',
  );
  // 59.99 - 10 = 49.99; the $44.99 left by the percentage plays no part.
  expect(yearly).toMatchObject({
    discountAppliedText: 'Code applied a one-time $10.00 discount!',
    description: 'Billed $49.99 for your first year, starting today. Then billed $59.99 each year after that.',
  });
  // 9.99 - 10 would fall below zero, and stops there.
  expect(monthly.discountedPrice).toBe('$0.00');
});
