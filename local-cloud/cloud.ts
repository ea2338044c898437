import { deleteApp, getApps, initializeApp } from 'firebase-admin/app';
import { type Auth, getAuth } from 'firebase-admin/auth';
import { type Firestore, getFirestore } from 'firebase-admin/firestore';
import { ports, projectId } from './addresses';
import type { ContentPublisher } from './published-content/publisher';
import type { AssetBucket } from './storage/bucket';

/** Accounts and documents, reached past the access rules, as the backend reaches them. */
export interface CloudServices {
  auth: Auth;
  firestore: Firestore;
}

/** What the functions work with. */
export interface Cloud extends CloudServices {
  content: ContentPublisher;
  bucket: AssetBucket;
}

/** Joins the running emulators; from the local cloud itself or from a test. */
export function connectServices(): CloudServices {
  // Otherwise the library looks for a cloud machine's own account, which takes seconds.
  process.env.METADATA_SERVER_DETECTION = 'none';
  process.env.FIRESTORE_EMULATOR_HOST = `localhost:${ports.firestore}`;
  process.env.FIREBASE_AUTH_EMULATOR_HOST = `localhost:${ports.authentication}`;
  const app = getApps()[0] ?? initializeApp({ projectId });
  return { auth: getAuth(app), firestore: getFirestore(app) };
}

/** Closes the connections, which would keep the process alive. */
export async function disconnectServices(): Promise<void> {
  for (const app of getApps()) {
    await getFirestore(app).terminate();
    await deleteApp(app);
  }
}
