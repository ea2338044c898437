import { IDBFactory } from 'fake-indexeddb';
import { clearIndexedDbPersistence } from 'firebase/firestore';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { clearDeviceCopy } from './unsent-writes';

vi.mock('firebase/firestore', () => ({ clearIndexedDbPersistence: vi.fn(), terminate: vi.fn() }));
vi.mock('../deployment/deployment', () => ({ hasPersistentCache: () => true }));
vi.mock('./firebase', () => ({ firestoreDb: {} }));

const COPY = 'firestore/[DEFAULT]/kavora/main';

beforeEach(() => {
  vi.clearAllMocks();
  vi.stubGlobal('indexedDB', new IDBFactory());
});
afterEach(() => vi.unstubAllGlobals());

const makeCopy = (writes: string[]) =>
  new Promise<void>((resolve) => {
    const opening = indexedDB.open(COPY, 18);
    opening.onupgradeneeded = () => {
      const mutations = opening.result.createObjectStore('mutations');
      for (const write of writes) mutations.add(write, write);
    };
    opening.onsuccess = () => {
      opening.result.close();
      resolve();
    };
  });

it.each([
  [[], 1],
  [['a note'], 0],
])('removes the copy that holds the unsent writes %j: %i times', async (writes, removals) => {
  await makeCopy(writes);
  await clearDeviceCopy();
  expect(clearIndexedDbPersistence).toHaveBeenCalledTimes(removals);
});

it('makes no empty copy where another tab has just removed it', async () => {
  vi.spyOn(indexedDB, 'databases').mockResolvedValueOnce([{ name: COPY, version: 18 }]);
  await expect(clearDeviceCopy()).rejects.toThrow();
  expect(await indexedDB.databases()).toEqual([]);
});
