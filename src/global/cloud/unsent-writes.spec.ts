/*
 * Tries the functions for unsent writes on a hand-made IndexedDB database that is laid out like
 * the one the Firestore library keeps on the device. A test fills the copy through makeCopy with
 * queued writes and their authors, then asks about them or has the copy removed. Ada is signed in
 * throughout, and bob is somebody else whose writes may lie in the same copy. Waiting for pending
 * writes never ends here, and a sleep ends at once.
 */
import { IDBFactory, IDBKeyRange } from 'fake-indexeddb';
import { clearIndexedDbPersistence, onSnapshot } from 'firebase/firestore';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { clearDeviceCopy, hasUnsentWrites, sentDocument, unsentDocuments } from './unsent-writes';

vi.mock('firebase/firestore', () => ({
  clearIndexedDbPersistence: vi.fn(),
  doc: vi.fn(),
  getDocFromCache: vi.fn().mockRejectedValue(new Error('unavailable')),
  onSnapshot: vi.fn(),
  terminate: vi.fn(),
  // Nothing gets through.
  waitForPendingWrites: () => new Promise(() => {}),
}));
vi.mock('../deployment/deployment', () => ({ hasPersistentCache: () => true, keepsDocuments: () => true }));
vi.mock('../utils/sleep', () => ({ sleep: async () => {} }));
vi.mock('./current-uid', () => ({ getCurrentUid: () => 'ada' }));
vi.mock('./firebase', () => ({ firestoreDb: {} }));

const COPY = 'firestore/[DEFAULT]/kavora/main';

beforeEach(() => {
  vi.clearAllMocks();
  // A new factory holds no databases, so a copy that one test makes can't reach the next.
  vi.stubGlobal('indexedDB', new IDBFactory());
  vi.stubGlobal('IDBKeyRange', IDBKeyRange);
});
afterEach(() => vi.unstubAllGlobals());

/** As the library lays it out: one write for each name, who made it. */
const makeCopy = (authors: string[], mutations: object[] = []) =>
  new Promise<void>((resolve) => {
    const opening = indexedDB.open(COPY, 18);
    opening.onupgradeneeded = () => {
      const writes = opening.result.createObjectStore('mutations', { keyPath: 'batchId', autoIncrement: true });
      writes.createIndex('userMutationsIndex', ['userId', 'batchId'], { unique: true });
      // Added within the upgrade, so the records are in place before onsuccess fires. The store
      // numbers them itself: for bob and ada the index holds [bob, 1] and [ada, 2].
      for (const userId of authors) writes.add({ userId, mutations });
    };
    opening.onsuccess = () => {
      // A connection left open would block a later deletion or upgrade of this database.
      opening.result.close();
      resolve();
    };
  });

it.each([
  [[], 1],
  [['bob'], 0],
])('removes the copy that holds unsent writes of %j: %i times', async (authors, removals) => {
  await makeCopy(authors);
  await clearDeviceCopy();
  expect(clearIndexedDbPersistence).toHaveBeenCalledTimes(removals);
});

it.each([
  [['bob'], false],
  [['bob', 'ada'], true],
])("knows the signed-in member's among unsent writes of %j: %s", async (authors, expected) => {
  await makeCopy(authors);
  expect(await hasUnsentWrites()).toBe(expected);
});

const name = (id: string) => `projects/kavora/databases/(default)/documents/users/ada/workoutLogs/${id}`;

// The second write demands that its document exists, so it is a change, and the fourth undoes the
// third. Only the first one makes a document that remains.
it('names the documents that a member’s unsent writes make, not those that they change or remove', async () => {
  await makeCopy(
    ['ada'],
    [
      { update: { name: name('new') } },
      { update: { name: name('with-a-note') }, currentDocument: { exists: true } },
      { update: { name: name('deleted-again') } },
      { delete: name('deleted-again') },
    ],
  );
  expect(await unsentDocuments('ada')).toEqual(['users/ada/workoutLogs/new']);
  expect(await unsentDocuments('bob')).toEqual([]);
});

// Each row gives the writes still queued at the start, what the cloud holds in the end, and the
// answer. A queued delete means that nothing is wanted any more, hence no answer at all.
it.each([
  ['refused', [], undefined, { wanted: { note: 'later' }, stored: undefined }],
  ['deleted by the member before it was sent', [{ delete: name('run') }], undefined, undefined],
  [
    'sent by another tab, and missing until then',
    [{ update: { name: name('run') } }],
    { note: 'later' },
    { wanted: { note: 'later' }, stored: { note: 'later' } },
  ],
])('tells of a document that was %s', async (_, unsent, stored, expected) => {
  await makeCopy(['ada'], unsent);
  vi.mocked(onSnapshot).mockImplementationOnce(((...[, , receive]: [unknown, unknown, (found: object) => void]) => {
    const show = (fields: object | undefined, fromCache: boolean, hasPendingWrites = false) =>
      receive({ exists: () => !!fields, data: () => fields, metadata: { fromCache, hasPendingWrites } });
    show({ note: 'later' }, true, true);
    show(undefined, false);
    // The queue is emptied before the last snapshot arrives, as when another tab has sent the
    // write. In the third row the cloud's first "missing" comes while the write is still queued,
    // so it must not pass for a refusal.
    setTimeout(() => {
      vi.stubGlobal('indexedDB', new IDBFactory());
      show(stored, false);
    }, 50);
    return () => {};
  }) as never);
  expect(await sentDocument('users/ada/workoutLogs/run')).toEqual(expected);
});

it('makes no empty copy where another tab has just removed it', async () => {
  // The listing names a copy that the factory doesn't hold. Opening a missing database creates it,
  // so the test also looks at the real listing afterwards, which the mock leaves alone after one
  // call.
  vi.spyOn(indexedDB, 'databases').mockResolvedValueOnce([{ name: COPY, version: 18 }]);
  await expect(clearDeviceCopy()).rejects.toThrow();
  expect(await indexedDB.databases()).toEqual([]);
});
