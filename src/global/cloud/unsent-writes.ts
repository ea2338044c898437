import { clearIndexedDbPersistence, terminate, waitForPendingWrites } from 'firebase/firestore';
import { hasPersistentCache, keepsDocuments } from '../deployment/deployment';
import { sleep } from '../utils/sleep';
import { getCurrentUid } from './current-uid';
import { firestoreDb } from './firebase';
import { isOffline } from './is-offline';

/** For the answers that are on their way. Without a network there are none. */
const patience = () => (isOffline() ? 1000 : 10_000);

/** By then a write that was just made is in the device's storage. */
const STORED_MS = 500;

/** Whether the signed-in member has changes that only this device knows. */
export async function hasUnsentWrites(): Promise<boolean> {
  if (!firestoreDb) return false;
  const sent = waitForPendingWrites(firestoreDb).then(
    () => false,
    () => false,
  );
  return Promise.race([sent, isStillUnsent()]);
}

/** The library also waits for what members before this one left unsent, which would take until they come back. */
async function isStillUnsent(): Promise<boolean> {
  const uid = getCurrentUid();
  for (const wait of [STORED_MS, patience()]) {
    await sleep(wait);
    if (hasPersistentCache() && !(await holdsUnsentWrites(uid).catch(() => true))) return false;
  }
  return true;
}

/**
 * Removes the database's copy from the device, unless it holds what somebody has yet to send: those who signed out
 * earlier count too. It may wait for other tabs, and the page must be loaded anew afterwards.
 */
export async function clearDeviceCopy(): Promise<void> {
  if (!firestoreDb || !keepsDocuments()) return;
  await terminate(firestoreDb);
  if (!(await holdsUnsentWrites())) await clearIndexedDbPersistence(firestoreDb);
}

/** Looks into the library's storage, which tells whose they are: anybody's, or one member's. What can't be read stays. */
async function holdsUnsentWrites(uid?: string): Promise<boolean> {
  const copies = (await indexedDB.databases()).filter(({ name }) => name?.startsWith('firestore/'));
  const counts = await Promise.all(copies.map(({ name }) => countUnsentWrites(name as string, uid)));
  return counts.some((count) => count > 0);
}

function countUnsentWrites(databaseName: string, uid?: string): Promise<number> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open(databaseName);
    // Another tab has removed it meanwhile. An empty one in its place would keep the library from starting.
    opening.onupgradeneeded = () => opening.transaction?.abort();
    opening.onerror = () => reject(opening.error);
    opening.onsuccess = () => {
      const database = opening.result;
      try {
        const writes = database.transaction('mutations').objectStore('mutations').index('userMutationsIndex');
        const counting = writes.count(uid && IDBKeyRange.bound([uid], [uid, []]));
        counting.onsuccess = () => resolve(counting.result);
        counting.onerror = () => reject(counting.error);
      } catch (error) {
        reject(error);
      } finally {
        // Closes once the count is there.
        database.close();
      }
    };
  });
}
