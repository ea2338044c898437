import {
  collection,
  doc,
  type Query,
  type QueryConstraint,
  type QueryDocumentSnapshot,
  query,
  where,
} from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';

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

/** For people, whose documents are named by their uid. */
export const withUid = <Row>(found: QueryDocumentSnapshot) => ({ ...found.data(), uid: found.id }) as Row;
