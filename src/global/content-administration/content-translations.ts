import { collection } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenToEach } from '../cloud/listen-to';
import { findContentDocWhere, getContentDocBySlug, getFirestoreDoc } from './content-docs';
import type { ContentTranslationDoc, TranslationsByLanguage } from './translation-doc';

/** The content document that translations lie beneath. */
export interface TranslatedDocument {
  dataType: string;
  docId: string;
}

/** What an address names. A UI text has its key in place of a slug, and goes before any content. */
export async function findTranslatedDocument(slug: string): Promise<TranslatedDocument | undefined> {
  const uiText = slug.includes('/') ? undefined : await getFirestoreDoc('uiTranslations', slug);
  if (uiText && Object.keys(uiText).length > 1) return { dataType: 'uiTranslations', docId: slug };
  const found = (await findContentDocWhere(['slug', '==', slug])) ?? (await getContentDocBySlug('aiAudio', slug));
  return found && { dataType: found.dataType, docId: found.id };
}

export const listenTranslationDocs = (
  { dataType, docId }: TranslatedDocument,
  answered: (translations: TranslationsByLanguage) => void,
  failed?: Failed,
) =>
  listenToEach<ContentTranslationDoc>(
    firestoreDb && collection(firestoreDb, dataType, docId, 'translations'),
    (docs) => answered(Object.fromEntries(docs.map((translation) => [translation.id, translation]))),
    failed,
  );
