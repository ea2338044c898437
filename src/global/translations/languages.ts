/** The languages of the application in the order of the language picker; "esla" is Latin-American Spanish. */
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
