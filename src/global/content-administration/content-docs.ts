/**
 * Content documents as staff read and write them. Reads and writes reject when the cloud refuses: an editor saves
 * through its `ContentEditor`, anything else wraps the write in `settleWrite`. A framed page has no database, and gets
 * nothing.
 */
import {
  collection,
  deleteField,
  doc,
  limit,
  query,
  setDoc,
  type WhereFilterOp,
  where,
  writeBatch,
} from 'firebase/firestore';
import { CONTENT_DATA_TYPES } from '../../packages/kv-api';
import { firestoreDb } from '../cloud/firebase';
import type { WithId } from '../cloud/firestore-documents';
import { type Failed, listenToEach } from '../cloud/listen-to';
import { readFromCloudOrDevice } from '../cloud/read';
import { removeUndefinedDeep } from '../utils/records';
import type { ContentDocBase } from './content-doc';

export { saveFirestoreDoc } from '../cloud/firestore-documents';

/** A document with its id and the name of its collection. */
export type ContentRow<Doc = ContentDocBase> = Doc & { id: string; dataType: string };

export type Condition = [field: string, operator: WhereFilterOp, value: unknown];

/** Merges fields into a document, and is refused when that has been deleted: they would bring a fragment of it back. */
export async function updateFirestoreDoc(collectionName: string, id: string, fields: object): Promise<void> {
  if (!firestoreDb) return;
  const target = doc(firestoreDb, collectionName, id);
  await writeBatch(firestoreDb)
    .update(target, { id })
    .set(target, removeUndefinedDeep(fields), { merge: true })
    .commit();
}

/** A document that doesn't exist has nothing but its id. */
export async function getFirestoreDoc<Doc = ContentDocBase>(
  collectionName: string,
  id: string | undefined,
): Promise<WithId<Partial<Doc>> | undefined> {
  if (!firestoreDb || !id) return undefined;
  return { ...((await readFromCloudOrDevice<Partial<Doc>>(doc(firestoreDb, collectionName, id))) as Partial<Doc>), id };
}

/** The first document, by id, that meets all conditions. Offline, finding none says nothing, so it rejects. */
export async function queryFirstFirestoreDoc<Doc = ContentDocBase>(
  collectionName: string,
  conditions: Condition[] = [],
): Promise<ContentRow<Doc> | undefined> {
  if (!firestoreDb || !collectionName) return undefined;
  const filters = conditions.map((condition) => where(...condition));
  const matches = query(collection(firestoreDb, collectionName), ...filters, limit(1));
  const [first] = await readFromCloudOrDevice<Doc>(matches);
  return first && { ...first, dataType: collectionName };
}

export const getContentDocBySlug = <Doc = ContentDocBase>(dataType: string, slug: string) =>
  queryFirstFirestoreDoc<Doc>(dataType, [['slug', '==', slug]]);

/** Looks through the content types in their order. One that can't be read holds no match. */
export async function findContentDocWhere(condition: Condition): Promise<ContentRow | null> {
  for (const dataType of CONTENT_DATA_TYPES) {
    const found = await queryFirstFirestoreDoc(dataType, [condition]).catch((error) => console.error(dataType, error));
    if (found) return found;
  }
  return null;
}

/** Answers with all documents, now and on every change. */
export const listenFirestoreCollection = <Doc = ContentDocBase>(
  collectionName: string,
  answered: (rows: ContentRow<Doc>[]) => void,
  failed?: Failed,
) =>
  listenToEach(firestoreDb && collection(firestoreDb, collectionName), answered, failed, (found) => ({
    ...(found.data() as Doc),
    id: found.id,
    dataType: collectionName,
  }));

/**
 * Merges the texts of one language into the translation beneath a document. An empty one would stand in for the English
 * text, so it is deleted.
 */
export async function saveTranslationDoc<Texts extends object>(
  id: string,
  language: string,
  record: Texts | undefined,
  collectionName: string,
): Promise<Texts | undefined> {
  if (!firestoreDb || !record) return undefined;
  const target = doc(firestoreDb, collectionName, id, 'translations', language);
  const texts = Object.entries(removeUndefinedDeep(record)).map(([field, text]) => [
    field,
    typeof text === 'string' && !text.trim() ? deleteField() : text,
  ]);
  await setDoc(target, Object.fromEntries(texts), { merge: true });
  return record;
}

export const saveLearningLibraryTranslation = <Texts extends object>(id: string, language: string, record?: Texts) =>
  saveTranslationDoc(id, language, record, 'learningLibrary');
