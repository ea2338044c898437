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
    const unit = { 12: 'year', 1: 'month' }[period];
    const later = unit ? `each ${unit} after that` : 'each payment following';
    return `Billed ${billed} for your first ${unit ?? 'payment'}, starting today. Then billed ${price} ${later}.`;
  }
  const rhythm = { 0: 'one-time payment for lifetime access!', 1: 'every month', 12: 'every year' }[period];
  const perMonth = period > 1 ? `That's about ${formatCents(centsOf(billed) / period)} per month!` : '';
  return `Billed ${billed} ${rhythm ?? `every ${period} months`}, starting today. ${perMonth}`;
}

export const applyPercentDiscount = (percent: number, plans: PaymentPlan[]): PaymentPlan[] =>
  plans.map((plan) => discounted(plan, { percent_off: percent }, `${percent}% ${translate('DISCOUNT_APPLIED')}`));

/** `amount` in dollars. */
export function applyAmountDiscount(amount: number, plans: PaymentPlan[], duration?: string): PaymentPlan[] {
  const cents = toCents(amount);
  const text = `Code applied a ${duration === 'once' ? 'one-time ' : ''}${formatCents(cents)} discount!`;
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
