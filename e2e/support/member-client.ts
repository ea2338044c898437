/*
 * Opens the Firebase client libraries against the local emulators, signed in as a member or as
 * nobody. All services hang on one app, so the sign-in on its auth instance decides as whom each
 * of their requests counts. Each is pointed at its emulator before the sign-in sends the first
 * request.
 */
import { deleteApp, initializeApp, setLogLevel } from 'firebase/app';
import { connectAuthEmulator, getAuth, signInWithEmailAndPassword } from 'firebase/auth';
import { connectDatabaseEmulator, getDatabase } from 'firebase/database';
import { connectFirestoreEmulator, getFirestore, terminate } from 'firebase/firestore';
import { connectFunctionsEmulator, getFunctions, httpsCallable } from 'firebase/functions';
import { connectStorageEmulator, getStorage } from 'firebase/storage';
import { ports } from '../../local-cloud/addresses';
import { deployment } from '../../src/global/deployment/deployment';
import type { TestMember } from './members';

// Refusals are what these tests are about; the libraries would log each.
setLogLevel('silent');

/** The client libraries as a member's browser uses them, bound by the access rules. Without a member: a visitor's. */
export async function openClient(member?: TestMember) {
  // The name keeps apps apart, so several members and a visitor can be open in one process. Asking
  // again for the same name yields the same app until `close` has deleted it.
  const app = initializeApp(deployment.firebase, member?.uid ?? 'visitor');
  const auth = getAuth(app);
  connectAuthEmulator(auth, `http://localhost:${ports.authentication}`, { disableWarnings: true });
  const firestore = getFirestore(app);
  connectFirestoreEmulator(firestore, 'localhost', ports.firestore);
  const functions = getFunctions(app);
  connectFunctionsEmulator(functions, 'localhost', ports.functions);
  const database = getDatabase(app);
  connectDatabaseEmulator(database, 'localhost', ports.realtimeDatabase);
  const storage = getStorage(app);
  connectStorageEmulator(storage, 'localhost', ports.storage);
  if (member) await signInWithEmailAndPassword(auth, member.email, member.password);

  return {
    firestore,
    database,
    storage,
    // A refusal by the function rejects here, so a test can expect the error itself.
    call: async (name: string, data: object) => (await httpsCallable(functions, name)(data)).data,
    async close() {
      await terminate(firestore);
      await deleteApp(app);
    },
  };
}
