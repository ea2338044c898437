/*
 * Turns a coupon's percentage or dollar amount into changed copies of the payment plans. Both ways
 * in prepare a discount and a ready text and hand them to one helper, which reads the plan's
 * price, reckons in cents and writes the discounted price. The description comes last, because it
 * is built from the copy that already carries the discount.
 */
import type { PaymentPlan } from '../purchases/payment-plan';
import { translate } from '../translations/translate';
import { type Discount, discountedCents } from './coupon';
import { formatCents, readDollars, toCents } from './money';

/** What is billed when. With the duration "once" only the first payment is the discounted one. */
export function describePlanPrice(plan: PaymentPlan, duration?: string): string {
  const { period, price } = plan;
  // The full price stands in when no discount is flagged or the discounted price is missing or
  // empty.
  const billed = (plan.discountApplied && plan.discountedPrice) || price;
  if (duration === 'once') {
    // Periods without an entry, such as 3, find nothing here and get the general text.
    const first = { 1: 'BILLED_FIRST_MONTH', 12: 'BILLED_FIRST_YEAR' }[period];
    return translate(first ?? 'BILLED_FIRST_PAYMENT', { billed, price });
  }
  const rhythm = { 0: 'BILLED_FOR_LIFETIME', 1: 'BILLED_EVERY_MONTH', 12: 'BILLED_EVERY_YEAR' }[period];
  const dollars = readDollars(billed);
  // A yearly "$120.00" gives 12000 / 12 = 1000 cents, so "$10.00". Period 0 is left out, which
  // also keeps the division from running into zero.
  const perMonth =
    dollars !== undefined && period > 1
      ? translate('ABOUT_PER_MONTH', { price: formatCents(toCents(dollars) / period) })
      : '';
  return `${translate(rhythm ?? 'BILLED_EVERY_FEW_MONTHS', { billed, period })} ${perMonth}`;
}

export const applyPercentDiscount = (percent: number, plans: PaymentPlan[]): PaymentPlan[] =>
  plans.map((plan) => discounted(plan, { percent_off: percent }, `${percent}% ${translate('DISCOUNT_APPLIED')}`));

/** `amount` in dollars. */
export function applyAmountDiscount(amount: number, plans: PaymentPlan[], duration?: string): PaymentPlan[] {
  const cents = toCents(amount);
  const text = translate(duration === 'once' ? 'AMOUNT_DISCOUNT_APPLIED_ONCE' : 'AMOUNT_DISCOUNT_APPLIED', {
    amount: formatCents(cents),
  });
  return plans.map((plan) => discounted(plan, { amount_off: cents }, text, duration));
}

/** Always from the full price, so that coupons never add up. A price that isn't in dollars stays as it was typed. */
function discounted(plan: PaymentPlan, discount: Discount, text: string, duration?: string): PaymentPlan {
  const dollars = readDollars(plan.price);
  // The very same object goes back, without a discount flag or a new description.
  if (dollars === undefined) return plan;
  const cheaper = {
    ...plan,
    discountApplied: true,
    discountedPrice: formatCents(discountedCents(toCents(dollars), discount)),
    discountAppliedText: text,
  };
  return { ...cheaper, description: describePlanPrice(cheaper, duration) };
}
