/** The amount in a text such as "$1,234.50"; nothing for "4,99 €" and for whatever else a price may say. */
export const readDollars = (text: string): number | undefined =>
  /^\$(\d+|\d{1,3}(,\d{3})+)(\.\d\d?)?$/.test(text.trim()) ? Number(text.replace(/[$,]/g, '')) : undefined;

export const toCents = (dollars: number): number => Math.round(dollars * 100);

const DOLLARS = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** Such as "$1,234.50", in every language: that is how the web plans are priced. */
export const formatCents = (cents: number): string => DOLLARS.format(Math.round(cents) / 100);
