import { LANGUAGE_NAMES_EN } from '../translations/languages';

/** The texts of one content document in one language, under the names that the document gives them. */
export interface ContentTranslationDoc {
  /** The language's code, like `language`. */
  id?: string;
  language?: string;
  /** Who wrote or checked each text; without an entry it was the machine. */
  translationSource?: Record<string, 'ai' | 'human'>;
  [field: string]: unknown;
}

export type TranslationsByLanguage = Partial<Record<string, ContentTranslationDoc>>;

/** By code, in the order in which staff see them. */
export const TRANSLATION_LANGUAGES: Record<string, string> = {
  ...LANGUAGE_NAMES_EN,
  en_simplified: 'Simplified English',
};

/** The known languages, then any other that has a document. */
export const languagesOf = (translations: TranslationsByLanguage): string[] => [
  ...new Set([...Object.keys(TRANSLATION_LANGUAGES), ...Object.keys(translations)]),
];

/** The machine writes no kind of English. */
export const isMachineLanguage = (language: string): boolean => !language.startsWith('en');

/** The texts without what the record says about itself. Those of English are what there is to translate. */
export function textsOf(translation: ContentTranslationDoc = {}): Record<string, string> {
  const { id, language, ...fields } = translation;
  return Object.fromEntries(
    Object.entries(fields).filter((field): field is [string, string] => typeof field[1] === 'string'),
  );
}

export const isWrittenByHuman = (translation: ContentTranslationDoc | undefined, field: string): boolean =>
  translation?.translationSource?.[field] === 'human';
