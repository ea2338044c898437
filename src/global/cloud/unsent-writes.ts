import { clearIndexedDbPersistence, terminate, waitForPendingWrites } from 'firebase/firestore';
import { within } from '../../packages/kv-api';
import { keepsDocuments } from '../deployment/deployment';
import { firestoreDb } from './firebase';
import { isOffline } from './is-offline';

/** For the answers that are on their way. Without a network there are none. */
const patience = () => (isOffline() ? 1000 : 10_000);

/** Whether the member has changes that the cloud doesn't confirm in time. */
export async function hasUnsentWrites(patienceMs = patience()): Promise<boolean> {
  if (!firestoreDb) return false;
  const isSent = waitForPendingWrites(firestoreDb).then(
    () => true,
    () => true,
  );
  return !(await within(patienceMs, isSent));
}

/**
 * Removes the database's copy from the device, with all that has yet to be sent. It may wait for other tabs, and the page
 * must be loaded anew afterwards.
 */
export async function clearDeviceCopy(): Promise<void> {
  if (!firestoreDb || !keepsDocuments()) return;
  await terminate(firestoreDb);
  await clearIndexedDbPersistence(firestoreDb);
}
