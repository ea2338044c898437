import type { Firestore } from 'firebase-admin/firestore';
import type { ContentDataType } from '../../src/packages/kv-api/records';
import { writeDocuments } from '../documents';
import type { StoredContentItem } from './content-list';

const TRANSLATIONS = 'translations';

/** Reads the documents of a data type as staff have left them. */
export async function readContentDocuments(
  firestore: Firestore,
  dataType: ContentDataType,
): Promise<StoredContentItem[]> {
  const [documents, translations] = await Promise.all([
    firestore.collection(dataType).get(),
    firestore.collectionGroup(TRANSLATIONS).get(),
  ]);
  const items = new Map<string, StoredContentItem>(
    documents.docs.map((document) => [
      document.id,
      { document: { ...document.data(), id: document.id }, translations: {} },
    ]),
  );
  for (const translation of translations.docs) {
    const owner = translation.ref.parent.parent;
    const item = owner?.parent.id === dataType ? items.get(owner.id) : undefined;
    if (item) item.translations[translation.id] = translation.data();
  }
  return [...items.values()];
}

/** Writes the items of a data type, and deletes the documents and translations that only the previous ones had. */
export async function replaceContentDocuments(
  firestore: Firestore,
  dataType: ContentDataType,
  items: StoredContentItem[],
  previous: StoredContentItem[],
): Promise<void> {
  const documents = documentsByPath(dataType, items);
  await writeDocuments(firestore, documents);
  const removed = [...documentsByPath(dataType, previous).keys()].filter((path) => !documents.has(path));
  await Promise.all(removed.map((path) => firestore.doc(path).delete()));
}

function documentsByPath(dataType: ContentDataType, items: StoredContentItem[]): Map<string, object> {
  const documents = new Map<string, object>();
  for (const { document, translations } of items) {
    documents.set(`${dataType}/${document.id}`, document);
    for (const [language, fields] of Object.entries(translations)) {
      documents.set(`${dataType}/${document.id}/${TRANSLATIONS}/${language}`, fields);
    }
  }
  return documents;
}
