import { collection, doc, getDocFromServer, getDocsFromServer, query, where } from 'firebase/firestore';
import type { ContentDocuments } from '../../packages/kv-api';
import { firestoreDb } from '../cloud/firebase';

/**
 * Cloud Firestore as the content client reads it; nothing while it hasn't been started. Only the server answers: the
 * local cache may hold a part of a collection and would pass it off as the whole.
 */
export function contentDocuments(): ContentDocuments | undefined {
  const db = firestoreDb;
  if (!db) return undefined;
  return {
    async readDocument(path) {
      return (await getDocFromServer(doc(db, path))).data();
    },
    async findDocuments(name, conditions) {
      const filters = conditions.map(({ field, operator, value }) => where(field, operator, value));
      const found = await getDocsFromServer(query(collection(db, name), ...filters));
      return found.docs.map((document) => ({ ...document.data(), id: document.id }));
    },
  };
}
