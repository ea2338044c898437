/**
 * The languages of the application in the order of the language picker; "esla" is Latin-American Spanish. A new one also
 * needs its plurals (`translate.ts`), its name at the authentication service (`sign-in-language.ts`), and the trainers'
 * recordings in the asset bucket: without them no workout loads.
 */
export const SUPPORTED_LANGUAGES = [
  'en',
  'de',
  'es',
  'esla',
  'fr',
  'it',
  'pt',
  'ru',
  'tr',
  'hi',
  'ja',
  'zh',
  'ko',
  'hu',
  'th',
] as const;

export type Language = (typeof SUPPORTED_LANGUAGES)[number];

export type TextByLanguage = Record<Language, string>;

export function emptyTranslationsByLanguage(): TextByLanguage {
  return Object.fromEntries(SUPPORTED_LANGUAGES.map((language) => [language, ''])) as TextByLanguage;
}

export const LANGUAGE_NAMES_EN: TextByLanguage = {
  en: 'English',
  de: 'German',
  es: 'Spanish (Spain)',
  esla: 'Spanish (America)',
  fr: 'French',
  hi: 'Hindi',
  it: 'Italian',
  ja: 'Japanese',
  ko: 'Korean',
  pt: 'Portuguese',
  ru: 'Russian',
  tr: 'Turkish',
  zh: 'Chinese',
  hu: 'Hungarian',
  th: 'Thai',
};

/** What each language calls itself. */
export const LANGUAGE_SELF_NAMES: TextByLanguage = {
  de: 'Deutsch',
  en: 'English',
  es: 'Español (España)',
  esla: 'Español (América Latina)',
  fr: 'Français',
  it: 'Italiano',
  pt: 'Português',
  ru: 'Русский',
  tr: 'Türkçe',
  hi: 'हिंदी',
  ja: '日本語',
  zh: '简体中文',
  ko: '한국어 [韓國語]',
  hu: 'Magyar',
  th: 'ไทย',
};

export function isSupportedLanguage(code: unknown): code is Language {
  return SUPPORTED_LANGUAGES.includes(code as Language);
}

export function getLanguageEnglishName(code: string): string | undefined {
  return isSupportedLanguage(code) ? LANGUAGE_NAMES_EN[code] : undefined;
}
