import type { Firestore } from 'firebase-admin/firestore';
import type { ContentDataType } from '../../src/packages/kv-api/records';
import type { StoredContentItem } from './content-list';

const TRANSLATIONS = 'translations';
const WRITES_A_BATCH = 500;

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

/** Makes the documents of a data type those of the list. */
export async function replaceContentDocuments(
  firestore: Firestore,
  dataType: ContentDataType,
  items: StoredContentItem[],
  previous: StoredContentItem[],
): Promise<void> {
  const documents = new Map<string, object>();
  for (const { document, translations } of items) {
    documents.set(`${dataType}/${document.id}`, document);
    for (const [language, fields] of Object.entries(translations)) {
      documents.set(`${dataType}/${document.id}/${TRANSLATIONS}/${language}`, fields);
    }
  }
  await writeDocuments(firestore, documents);

  const kept = new Set(items.map(({ document }) => document.id));
  const removed = previous.filter(({ document }) => !kept.has(document.id));
  await Promise.all(
    removed.map(({ document }) => firestore.recursiveDelete(firestore.doc(`${dataType}/${document.id}`))),
  );
}

/** Writes documents by their path, many at once. */
export async function writeDocuments(firestore: Firestore, documents: Map<string, object>): Promise<void> {
  const entries = [...documents];
  const batches = Array.from({ length: Math.ceil(entries.length / WRITES_A_BATCH) }, (_, index) => {
    const batch = firestore.batch();
    for (const [path, fields] of entries.slice(index * WRITES_A_BATCH, (index + 1) * WRITES_A_BATCH)) {
      batch.set(firestore.doc(path), fields);
    }
    return batch.commit();
  });
  await Promise.all(batches);
}
