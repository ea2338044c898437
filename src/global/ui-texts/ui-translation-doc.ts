import type { Failed } from '../cloud/listen-to';
import type { ContentDocBase } from '../content-administration/content-doc';
import { type ContentRow, getFirestoreDoc, listenFirestoreCollection } from '../content-administration/content-docs';

/** A UI text, uiTranslations/{key}. Its other languages lie beneath it. */
export interface UiTranslationDoc extends ContentDocBase {
  /** In English. */
  translation?: string;
}

export type UiTranslationRow = ContentRow<UiTranslationDoc>;

/** A key names a document. With a slash it would name one beneath another key, and the database reserves the others. */
export const isStorableKey = (key: string): boolean => !/\/|^\.{0,2}$|^__.*__$/.test(key);

export const listenUiTranslationDocs = (answered: (rows: UiTranslationRow[]) => void, failed?: Failed) =>
  listenFirestoreCollection<UiTranslationDoc>('uiTranslations', answered, failed);

/** A key without a document has nothing but its id; nothing for what can't be a key. */
export const getUiTranslationDoc = async (key: string): Promise<UiTranslationDoc | undefined> =>
  isStorableKey(key) ? getFirestoreDoc<UiTranslationDoc>('uiTranslations', key) : undefined;
