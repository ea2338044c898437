import { phraseStore } from './translate';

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
  const locale = numberLocale();
  const key = JSON.stringify([locale, options]);
  const format = formats.get(key) ?? new Intl.NumberFormat(locale, options);
  formats.set(key, format);
  return format.format(value);
}
