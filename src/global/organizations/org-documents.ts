import { collection, doc, getDoc, getDocs, type Query, type QueryConstraint, query, where } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { UnknownOffline } from '../cloud/listen-to';

/** A framed page has no database, and nobody is signed in there who could open the portal. */
export function database() {
  if (!firestoreDb) throw new Error('There is no database in a framed page');
  return firestoreDb;
}

export const documentAt = (collectionName: string, ...path: string[]) => doc(database(), collectionName, ...path);

export const collectionAt = (name: string, ...path: string[]) => collection(database(), name, ...path);

/** An organisation's documents in a collection that all share. The rules refuse a query that names no organisation. */
export const ofOrganization = (collectionName: string, orgId: string, ...conditions: QueryConstraint[]): Query =>
  query(collectionAt(collectionName), where('orgId', '==', orgId), ...conditions);

/** Nothing when there is no such document. */
export const readDocument = async <Fields>(collectionName: string, ...path: string[]) =>
  (await getDoc(documentAt(collectionName, ...path))).data() as Fields | undefined;

/** For a report or a list that must be whole: the few documents that a device without network has would pass for all. */
export async function readAll(documents: Query) {
  const { docs, metadata } = await getDocs(documents);
  if (metadata.fromCache) throw new UnknownOffline('not all on this device');
  return docs;
}

/** Whether the cloud said no, as opposed to not answering. */
export const isPermissionDenied = (error: unknown): boolean =>
  (error as { code?: string } | null | undefined)?.code === 'permission-denied';
