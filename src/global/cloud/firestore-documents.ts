import { collection, doc, setDoc } from 'firebase/firestore';
import { removeUndefinedDeep } from '../utils/records';
import { callCloudFunction } from './call-cloud-function';
import { firestoreDb } from './firebase';
import { settleWrite } from './settle-write';

export type WithId<Item> = Item & { id: string };

/** Display names of the content types on staff screens, which are English. */
export const CONTENT_TYPE_LABELS = {
  workout: 'Workouts',
  workouts: 'Workouts',
  learningLibrary: 'Learning Library',
  studioWorkouts: 'Studio Workouts',
  assessments: 'Assessments',
  meditations: 'Meditations',
  collections: 'Collections',
  collectionCategories: 'Collection Categories',
  superCategories: 'Super Categories',
};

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

/** The two forms in which content documents keep their release date. */
export function toReleaseDateFields(value: Date | number | string) {
  if (!(value instanceof Date) && typeof value !== 'number' && typeof value !== 'string') {
    throw new Error('Invalid input. Please provide a Date, number (milliseconds), or date string.');
  }
  const date = new Date(value);
  if (Number.isNaN(date.getTime())) throw new Error('Invalid date.');
  return { releaseDate: date.toISOString(), releaseTimestamp: date.getTime() };
}

/**
 * Moves what an earlier account of the member holds to the signed-in one. Its ID token, taken before the new sign-in,
 * proves that it is theirs.
 */
export async function mergePreviousAccount(mergeUid: string, mergeIdToken: string): Promise<void> {
  await callCloudFunction('mergeUidToAuthUser', { mergeUid, mergeIdToken });
}
