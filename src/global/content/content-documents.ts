import { collection, doc, query, where } from 'firebase/firestore';
import type { ContentDocuments } from '../../packages/kv-api';
import { firestoreDb } from '../cloud/firebase';
import { readFromCloud } from '../cloud/read';

/**
 * Cloud Firestore as the content client reads it; nothing while it hasn't been started. Only the server answers: the
 * local cache may hold a part of a collection and would pass it off as the whole.
 */
export function contentDocuments(): ContentDocuments | undefined {
  const db = firestoreDb;
  if (!db) return undefined;
  return {
    readDocument: (path) => readFromCloud(doc(db, path)),
    findDocuments(name, conditions) {
      const filters = conditions.map(({ field, operator, value }) => where(field, operator, value));
      return readFromCloud(query(collection(db, name), ...filters));
    },
  };
}
