import { clearIndexedDbPersistence, terminate, waitForPendingWrites } from 'firebase/firestore';
import { hasPersistentCache } from '../deployment/deployment';
import { sleep } from '../utils/sleep';
import { firestoreDb } from './firebase';
import { isOffline } from './is-offline';

/** For the answers that are on their way. Without a network there are none. */
const patience = () => (isOffline() ? 1000 : 10_000);

/** Whether the signed-in member has changes that only this device knows. */
export async function hasUnsentWrites(): Promise<boolean> {
  if (!firestoreDb) return false;
  const sent = waitForPendingWrites(firestoreDb).then(
    () => false,
    () => false,
  );
  return Promise.race([sent, sleep(patience()).then(() => true)]);
}

/**
 * Removes the database's copy from the device, unless it holds what somebody has yet to send: those who signed out
 * earlier count too. It may wait for other tabs, and the page must be loaded anew afterwards.
 */
export async function clearDeviceCopy(): Promise<void> {
  if (!firestoreDb || !hasPersistentCache()) return;
  await terminate(firestoreDb);
  if (!(await holdsUnsentWrites())) await clearIndexedDbPersistence(firestoreDb);
}

/** The library tells of the signed-in member's writes alone, so this looks into its storage. What can't be read stays. */
async function holdsUnsentWrites(): Promise<boolean> {
  const copies = (await indexedDB.databases()).filter(({ name }) => name?.startsWith('firestore/'));
  const counts = await Promise.all(copies.map(({ name }) => countEntries(name as string, 'mutations')));
  return counts.some((count) => count > 0);
}

function countEntries(databaseName: string, storeName: string): Promise<number> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open(databaseName);
    // Another tab has removed it meanwhile. An empty one in its place would keep the library from starting.
    opening.onupgradeneeded = () => opening.transaction?.abort();
    opening.onerror = () => reject(opening.error);
    opening.onsuccess = () => {
      const database = opening.result;
      try {
        const counting = database.transaction(storeName).objectStore(storeName).count();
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
