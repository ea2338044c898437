import { phraseStore } from './phrase-store';

/** A device may call itself "en-US@posix", which is no locale. */
const LANGUAGE_AND_REGION = /^([a-z]+)-[A-Z0-9]+$/;

/** The member's language, with the device's region where the device speaks it too: "de-CH" groups digits its own way. */
export function numberLocale(): string {
  const language = phraseStore.locale() === 'esla' ? 'es' : phraseStore.locale();
  const [device, deviceLanguage] = globalThis.navigator?.language?.match(LANGUAGE_AND_REGION) ?? [];
  return device && deviceLanguage === language ? device : language;
}

/** Making a format takes many times as long as using it, and a report has hundreds of figures. */
const formats = new Map<string, Intl.NumberFormat>();

/** Such as "12,500.5" in English and "12.500,5" in German. */
export function formatNumber(value: number, options?: Intl.NumberFormatOptions): string {
  // Written alike in every language of ours, and the first screen has no others: a browser's first format takes longer
  // than all that is drawn there.
  if (!options && Number.isInteger(value) && value >= 0 && value < 1000) return String(value);
  const locale = numberLocale();
  const key = JSON.stringify([locale, options]);
  const format = formats.get(key) ?? new Intl.NumberFormat(locale, options);
  formats.set(key, format);
  return format.format(value);
}

/** A number as it stands in a field, where groups of digits would be in the way of whoever changes it. */
export const numberToEdit = (value?: number | null): string =>
  Number.isFinite(value) ? formatNumber(value as number, { useGrouping: false, maximumFractionDigits: 10 }) : '';

/** Such as "1,200" or "1.200.000"; in India the first groups have two digits. */
const GROUPED = /^[1-9]\d{0,2}([.,])(?:\d{2,3}\1)*\d{3}$/;

/** Spaces and apostrophes only ever group digits. */
const SILENT_GROUPING = /(?<=\d)[\s'’](?=\d{3}(?!\d))/g;

/**
 * A number that was typed in the member's notation: "8.000" is eight thousand in German and eight in English. A comma or
 * point that can only be a decimal sign is one in every language, since many keyboards have just one of them. Nothing for
 * what is no number, which the field then has to say.
 */
export function readNumber(text: string): number | undefined {
  // Japanese keyboards write wide digits.
  const plain = text.normalize('NFKC').trim().replace(SILENT_GROUPING, '');
  const [, minus, digits] = plain.match(/^([-−]?)([\d.,]*\d[.,]?)$/) ?? [];
  if (!digits) return undefined;

  const at = Math.max(digits.lastIndexOf('.'), digits.lastIndexOf(','));
  const isOnlySign = digits.search(/[.,]/) === at;
  const isGrouped = GROUPED.test(digits) && !(isOnlySign && digits[at] === decimalSign());
  const [whole, fraction] = at < 0 || isGrouped ? [digits, ''] : [digits.slice(0, at), digits.slice(at + 1)];
  const isWhole = /^\d*$/.test(whole) || isGrouped || (GROUPED.test(whole) && !whole.includes(digits[at]));
  return isWhole ? Number(`${minus && '-'}${whole.replace(/[.,]/g, '')}.${fraction}`) : undefined;
}

const decimalSign = () => formatNumber(0.5).charAt(1);
