import type { PaymentPlan } from '../purchases/payment-plan';
import { translate } from '../translations/translate';
import { type Discount, discountedCents } from './coupon';
import { formatCents, readDollars, toCents } from './money';

const centsOf = (price: string): number => toCents(readDollars(price));

/** What is billed when. With the duration "once" only the first payment is the discounted one. */
export function describePlanPrice(plan: PaymentPlan, duration?: string): string {
  const { period, price } = plan;
  const billed = (plan.discountApplied && plan.discountedPrice) || price;
  if (duration === 'once') {
    const first = { 1: 'BILLED_FIRST_MONTH', 12: 'BILLED_FIRST_YEAR' }[period];
    return translate(first ?? 'BILLED_FIRST_PAYMENT', { billed, price });
  }
  const rhythm = { 0: 'BILLED_FOR_LIFETIME', 1: 'BILLED_EVERY_MONTH', 12: 'BILLED_EVERY_YEAR' }[period];
  const perMonth = period > 1 ? translate('ABOUT_PER_MONTH', { price: formatCents(centsOf(billed) / period) }) : '';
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

/** Always from the full price, so that coupons never add up. */
function discounted(plan: PaymentPlan, discount: Discount, text: string, duration?: string): PaymentPlan {
  const cheaper = {
    ...plan,
    discountApplied: true,
    discountedPrice: formatCents(discountedCents(centsOf(plan.price), discount)),
    discountAppliedText: text,
  };
  return { ...cheaper, description: describePlanPrice(cheaper, duration) };
}
