import { randomUUID } from 'node:crypto';
import { initializeApp, setLogLevel } from 'firebase/app';
import * as lite from 'firebase/firestore/lite';
import { ports } from '../../local-cloud/addresses';
import { writeDocuments } from '../../local-cloud/documents';
import type { AuthClaims } from '../../src/global/auth/auth-user';
import { deployment } from '../../src/global/deployment/deployment';
import { services } from './members';

// Refusals are what these tests are about; the library would log each.
setLogLevel('silent');

/** Stores documents by their paths, past the rules. */
export const arrange = (documents: Record<string, object>) =>
  writeDocuments(services.firestore, new Map(Object.entries(documents)));

/** What the rules let a visitor do. */
export const asVisitor = () => attempts();

/** What the rules let a new member do, who has a document but needs no account. */
export async function asMember({ orgId = null, ...claims }: Omit<AuthClaims, 'firebase'> = {}) {
  const uid = randomUUID();
  await arrange({ [`users/${uid}`]: { account: { uid, orgId } } });
  return { uid, ...attempts({ sub: uid, orgId, ...claims }) };
}

/** Each really tries, and answers whether it was allowed. Conditions and field values come from `firestore/lite`. */
function attempts(mockUserToken?: { sub: string; [claim: string]: unknown }) {
  const db = lite.getFirestore(initializeApp(deployment.firebase, randomUUID()));
  lite.connectFirestoreEmulator(db, 'localhost', ports.firestore, { mockUserToken });
  const list = (documents: lite.Query, conditions: lite.QueryConstraint[]) =>
    isAllowed(() => lite.getDocs(lite.query(documents, ...conditions)));
  return {
    canGet: (path: string) => isAllowed(() => lite.getDoc(lite.doc(db, path))),
    canList: (path: string, ...conditions: lite.QueryConstraint[]) => list(lite.collection(db, path), conditions),
    canListGroup: (name: string, ...conditions: lite.QueryConstraint[]) =>
      list(lite.collectionGroup(db, name), conditions),
    /** Makes the document, or merges the fields into it. */
    canWrite: (path: string, fields: object) =>
      isAllowed(() => lite.setDoc(lite.doc(db, path), fields, { merge: true })),
    /** The same for several documents in one batch. */
    canWriteAll: (documents: Record<string, object>) => {
      return isAllowed(() => {
        const batch = lite.writeBatch(db);
        for (const [path, fields] of Object.entries(documents)) batch.set(lite.doc(db, path), fields, { merge: true });
        return batch.commit();
      });
    },
    canDelete: (path: string) => isAllowed(() => lite.deleteDoc(lite.doc(db, path))),
  };
}

async function isAllowed(attempt: () => Promise<unknown>): Promise<boolean> {
  try {
    await attempt();
    return true;
  } catch (error) {
    const { code } = error as lite.FirestoreError;
    if (code === 'permission-denied') return false;
    // The cloud was just counting in that document. The application's own client tries again by itself.
    if (code === 'aborted') return isAllowed(attempt);
    throw error;
  }
}
