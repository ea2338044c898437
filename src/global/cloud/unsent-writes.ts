import {
  clearIndexedDbPersistence,
  type DocumentData,
  type DocumentSnapshot,
  doc,
  getDocFromCache,
  onSnapshot,
  terminate,
  waitForPendingWrites,
} from 'firebase/firestore';
import { hasPersistentCache, keepsDocuments } from '../deployment/deployment';
import { sleep } from '../utils/sleep';
import { getCurrentUid } from './current-uid';
import { firestoreDb } from './firebase';
import { isOffline } from './is-offline';

/** For the answers that are on their way. Without a network there are none. */
const patience = () => (isOffline() ? 1000 : 10_000);

/** By then a write that was just made is in the device's storage. */
const STORED_MS = 500;

/** By then every tab knows what one of them has sent. */
const HEARD_MS = 2000;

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

/** A write as the library keeps it. One that only changes a document has a condition: that it exists. */
interface UnsentWrites {
  mutations: { update?: { name: string }; delete?: string; currentDocument?: object }[];
}

/**
 * The documents that the member's unsent writes make, by their paths. What an earlier visit has left is sent at the next
 * one without a word of how it ended.
 */
export async function unsentDocuments(uid: string): Promise<string[]> {
  if (!hasPersistentCache()) return [];
  const paths = new Set<string>();
  for (const { update, delete: deleted, currentDocument } of await unsentMutations(uid)) {
    if (deleted) paths.delete(pathOf(deleted));
    else if (update && !currentDocument) paths.add(pathOf(update.name));
  }
  return [...paths];
}

async function unsentMutations(uid?: string) {
  const writes = await readUnsentWrites(
    (ofMembers) => ofMembers.getAll(uid && writesBy(uid)) as IDBRequest<UnsentWrites[]>,
  );
  return writes.flat().flatMap(({ mutations }) => mutations);
}

const pathOf = (name: string) => name.slice(name.indexOf('/documents/') + '/documents/'.length);

interface SentDocument {
  wanted?: DocumentData;
  stored?: DocumentData;
}

/**
 * An unsent document as this device wants it, and as the cloud has it as soon as nothing of it waits any more. Until then
 * the member may go on changing it. Nothing once they have deleted it.
 */
export async function sentDocument(path: string): Promise<SentDocument | undefined> {
  if (!firestoreDb) throw new Error('no database');
  const document = doc(firestoreDb, path);
  let wanted = (await getDocFromCache(document).catch(() => undefined))?.data();
  return new Promise((resolve, reject) => {
    const end = (sent?: SentDocument) => {
      queueMicrotask(() => stop());
      resolve(sent);
    };
    let latest: DocumentSnapshot;
    const receive = async (found: DocumentSnapshot) => {
      latest = found;
      const { fromCache, hasPendingWrites } = found.metadata;
      if (hasPendingWrites) {
        wanted = found.data();
        return;
      }
      // A tab that leaves the sending to another one is shown the cloud's document without what waits. The queue knows.
      const waiting = (await unsentMutations()).filter(
        (write) => !write.currentDocument && pathOf(write.delete ?? write.update?.name ?? '') === path,
      );
      if (waiting.some((write) => write.delete)) return end();
      if (fromCache || waiting.length) return;
      // It hears a moment later of what has just been sent.
      await sleep(HEARD_MS);
      if (latest === found) end({ wanted, stored: found.data() });
    };
    const stop = onSnapshot(
      document,
      { includeMetadataChanges: true },
      (found) => void receive(found).catch(reject),
      reject,
    );
  });
}

/** Whether there are any: anybody's, or one member's. */
async function holdsUnsentWrites(uid?: string): Promise<boolean> {
  const counts = await readUnsentWrites((ofMembers) => ofMembers.count(uid && writesBy(uid)));
  return counts.some((count) => count > 0);
}

const writesBy = (uid: string) => IDBKeyRange.bound([uid], [uid, []]);

type Read<Answer> = (ofMembers: IDBIndex) => IDBRequest<Answer>;

/** Looks into the library's storage, which tells whose they are. What can't be read stays. */
async function readUnsentWrites<Answer>(read: Read<Answer>): Promise<Answer[]> {
  const copies = (await indexedDB.databases()).filter(({ name }) => name?.startsWith('firestore/'));
  return Promise.all(copies.map(({ name }) => readCopy(name as string, read)));
}

function readCopy<Answer>(databaseName: string, read: Read<Answer>): Promise<Answer> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open(databaseName);
    // Another tab has removed it meanwhile. An empty one in its place would keep the library from starting.
    opening.onupgradeneeded = () => opening.transaction?.abort();
    opening.onerror = () => reject(opening.error);
    opening.onsuccess = () => {
      const database = opening.result;
      try {
        const reading = read(database.transaction('mutations').objectStore('mutations').index('userMutationsIndex'));
        reading.onsuccess = () => resolve(reading.result);
        reading.onerror = () => reject(reading.error);
      } catch (error) {
        reject(error);
      } finally {
        // Closes once the answer is there.
        database.close();
      }
    };
  });
}
