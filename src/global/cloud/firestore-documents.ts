import { collection, deleteDoc, doc, setDoc } from 'firebase/firestore';
import { removeUndefinedDeep } from '../utils/records';
import { firestoreDb } from './firebase';
import { settleWrite } from './settle-write';

export type WithId<Item> = Item & { id: string };

/** An id for a document to come. Nothing is written. */
export function newDocId(collectionPath: string): string | undefined {
  return firestoreDb && doc(collection(firestoreDb, collectionPath)).id;
}

/**
 * Merges the record into its document. A new record gets its id at once, so a second save makes no second document, and
 * unset values leave the caller's record too. Rejects when the cloud refuses.
 */
export async function saveFirestoreDoc<Item extends { id?: string | null }>(
  collectionName: string,
  record: Item | undefined,
): Promise<WithId<Item> | undefined> {
  if (!firestoreDb || !record) return undefined;
  record.id ||= newDocId(collectionName);
  const saved = removeUndefinedDeep(record) as WithId<Item>;
  await setDoc(doc(firestoreDb, collectionName, saved.id), saved, { merge: true });
  return saved;
}

/** The same for a screen that goes on without an answer. Nothing when it failed, which the member has been told. */
export async function saveDocMerged<Item extends { id?: string | null }>(
  collectionPath: string,
  record: Item,
): Promise<WithId<Item> | undefined> {
  if (!firestoreDb) return undefined;
  const outcome = await settleWrite(saveFirestoreDoc(collectionPath, record));
  return outcome === 'failed' ? undefined : (record as WithId<Item>);
}

/** What lies beneath the document stays there. */
export async function deleteFirestoreDoc<Item extends { id?: string | null }>(
  collectionName: string,
  record: Item,
): Promise<Item | undefined> {
  if (!firestoreDb || !record.id) return undefined;
  await deleteDoc(doc(firestoreDb, collectionName, record.id));
  return record;
}
