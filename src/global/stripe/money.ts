/** The amount in a text such as "$1,234.50". */
export const readDollars = (text: string): number => Number(text.replace(/[^\d.-]/g, ''));

export const toCents = (dollars: number): number => Math.round(dollars * 100);

const DOLLARS = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** Such as "$1,234.50", in every language: that is how the web plans are priced. */
export const formatCents = (cents: number): string => DOLLARS.format(Math.round(cents) / 100);
