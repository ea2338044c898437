export interface Discount {
  /** Cents. It wins over the percentage. */
  amount_off?: number | null;
  percent_off?: number | null;
}

/** A coupon of the payment service. */
export interface StripeCoupon extends Discount {
  /** False once it can no longer be redeemed. */
  valid: boolean;
  /** "once" for the first payment only. */
  duration?: string;
}

/** What is left to pay: cut to the cent, never rounded up, and never less than nothing. */
export function discountedCents(cents: number, { amount_off, percent_off }: Discount): number {
  const left = amount_off ? cents - amount_off : Math.floor((cents * (100 - (percent_off ?? 0))) / 100);
  return Math.max(0, left);
}
