/** A decimal comma, or a sign of money that isn't the dollar's. */
const NO_DOLLARS = /,(?!\d{3}(\D|$))|(?!\$)\p{Sc}/u;

/** The amount in a text such as "$1,234.50" or "USD 49.99"; nothing for "4,99 €" and for a price without a number. */
export function readDollars(text: string): number | undefined {
  const amount = NO_DOLLARS.test(text) ? Number.NaN : Number.parseFloat(text.replace(/[^\d.-]/g, ''));
  return Number.isNaN(amount) ? undefined : amount;
}

export const toCents = (dollars: number): number => Math.round(dollars * 100);

const DOLLARS = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** Such as "$1,234.50", in every language: that is how the web plans are priced. */
export const formatCents = (cents: number): string => DOLLARS.format(Math.round(cents) / 100);
