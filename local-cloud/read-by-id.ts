import type { Firestore } from 'firebase-admin/firestore';

/** Whether what a request sent names one document. With a slash it would lead to another collection. */
export const isDocumentId = (id: unknown): id is string =>
  typeof id === 'string' && /^[^/]{1,200}$/.test(id) && !/^(\.\.?|__.*__)$/.test(id);

/** The document that a request names; nothing when there is none or the name is no id. */
export async function readById<Fields>(firestore: Firestore, collection: string, id: unknown) {
  if (!isDocumentId(id)) return undefined;
  return (await firestore.collection(collection).doc(id).get()).data() as Fields | undefined;
}
