import { ENV_FLAGS } from '../../src/packages/kv-api/option-tables';
import type { ContentDataType, ContentEnvironment } from '../../src/packages/kv-api/records';

/** A content document with its translations by language, as Firestore held them when a build was made. */
export interface StoredContentItem {
  document: { id: string; [field: string]: unknown };
  translations: Record<string, Record<string, unknown>>;
}

/** Who a list is for. */
export interface ContentAudience {
  customer: string;
  environment: string;
}

/** What the translators' records say about themselves, not about the content. */
const TRANSLATION_NOTES = new Set(['id', 'language', 'translationSource']);

/** The documents that are released for the audience. */
export function selectContent(items: StoredContentItem[], { customer, environment }: ContentAudience) {
  const flag = ENV_FLAGS[environment as ContentEnvironment];
  return items.filter(({ document }) => {
    const customers = document.customKeys;
    return document[flag] === true && Array.isArray(customers) && customers.includes(customer);
  });
}

/**
 * The items in one language; what has no translation stays English. The English texts are the documents' own: their
 * English translation only tells the translators what there is to translate.
 */
export function translateContent(
  items: StoredContentItem[],
  dataType: ContentDataType,
  language: string,
): StoredContentItem['document'][] {
  return items.map(({ document, translations }) => {
    const texts = Object.entries((language !== 'en' && translations[language]) || {}).filter(
      ([field, text]) => !TRANSLATION_NOTES.has(field) && text !== '' && text !== null,
    );
    return { ...document, ...Object.fromEntries(texts), dataType };
  });
}
