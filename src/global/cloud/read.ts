import {
  type DocumentReference,
  type DocumentSnapshot,
  getDoc,
  getDocFromCache,
  getDocs,
  onSnapshot,
  type Query,
  type QueryDocumentSnapshot,
  type QuerySnapshot,
  type Unsubscribe,
} from 'firebase/firestore';
import { sleep } from '../utils/sleep';
import type { WithId } from './firestore-documents';
import { isOffline } from './is-offline';
import { UnknownOffline, withId } from './listen-to';

type Source = DocumentReference | Query;
type Snapshot = DocumentSnapshot | QuerySnapshot;
type ToItem = (found: QueryDocumentSnapshot) => unknown;

/**
 * Reads a document's fields (nothing when there is no such document) or all of a query's documents, as the cloud holds
 * them now. Where it doesn't answer, this rejects with `UnknownOffline`: for figures, files and decisions, for which
 * the part that a device happens to have would pass for the whole.
 */
export function readFromCloud<Fields>(document: DocumentReference): Promise<Fields | undefined>;
export function readFromCloud<Item>(query: Query): Promise<WithId<Item>[]>;
export function readFromCloud<Item>(query: Query, toItem: (found: QueryDocumentSnapshot) => Item): Promise<Item[]>;
export function readFromCloud(source: Source, toItem?: ToItem): Promise<unknown> {
  return read(source, ({ metadata }) => !metadata.fromCache, toItem);
}

/**
 * Reads the same once where the device's part will do, as in a list whose entries each stand for themselves: offline it
 * answers with what the device has. When that is nothing, this rejects with `UnknownOffline` too.
 */
export function readFromCloudOrDevice<Fields>(document: DocumentReference): Promise<Fields | undefined>;
export function readFromCloudOrDevice<Item>(query: Query): Promise<WithId<Item>[]>;
export function readFromCloudOrDevice<Item>(
  query: Query,
  toItem: (found: QueryDocumentSnapshot) => Item,
): Promise<Item[]>;
export function readFromCloudOrDevice(source: Source, toItem?: ToItem): Promise<unknown> {
  return read(
    source,
    (found) => !found.metadata.fromCache || ('docs' in found ? found.docs.length > 0 : found.exists()),
    toItem,
  );
}

/** Somebody has tapped and waits. */
const PATIENCE_MS = 3000;

/**
 * For what a step decides by: a document as the cloud holds it now, not as a page has read it. Offline, and where the cloud
 * is silent, as the device knows it; when it doesn't, this rejects with `UnknownOffline`.
 */
export async function readForStep<Fields>(document: DocumentReference): Promise<Fields | undefined> {
  const onDevice = async () => {
    const found = await getDocFromCache(document).catch(() => undefined);
    if (!found?.exists()) throw new UnknownOffline(document);
    return found.data() as Fields;
  };
  if (isOffline()) return onDevice();
  return Promise.race([readFromCloudOrDevice<Fields>(document), sleep(PATIENCE_MS).then(onDevice)]);
}

async function read(source: Source, isEnough: (found: Snapshot) => boolean, toItem: ToItem = withId) {
  const found: Snapshot = await (source.type === 'document' ? getDoc(source) : getDocs(source)).catch((error) => {
    // So the library refuses a document that the device doesn't have.
    throw error?.code === 'unavailable' ? new UnknownOffline(source) : error;
  });
  if (!isEnough(found)) throw new UnknownOffline(source);
  return 'docs' in found ? found.docs.map(toItem) : found.data();
}

/** Calls back once, when the cloud can answer what a read couldn't. Returns the function that ends the wait. */
export function whenBack({ source }: UnknownOffline, again: () => unknown): Unsubscribe | undefined {
  if (!source) return undefined;
  let isBack = false;
  // A silent database is no lost network to the browser, so the cloud itself has to answer.
  const stop = onSnapshot(
    source as Query,
    { includeMetadataChanges: true },
    ({ metadata }: Snapshot) => {
      if (isBack || metadata.fromCache) return;
      isBack = true;
      queueMicrotask(() => stop());
      again();
    },
    () => {},
  );
  return stop;
}
