/*
 * Sets what the readers answer online beside what they answer offline, against an in-memory
 * database, and checks that a rejected read can be repeated once the cloud answers. Each test
 * starts from an empty, online database and switches the connection with setOffline.
 */
import { collection, doc, type Firestore } from 'firebase/firestore';
import { beforeEach, expect, it, vi } from 'vitest';
import { UnknownOffline } from './listen-to';
import { readFromCloud, readFromCloudOrDevice, whenBack } from './read';
import { documents, resetFirestore, setOffline } from './testing/fake-firestore';

vi.mock('firebase/firestore', () => import('./testing/fake-firestore'));

const logs = collection({} as Firestore, 'logs');
const stored = { id: 'a', minutes: 5 };

beforeEach(resetFirestore);

it.each([
  ['a part of a query', () => logs, stored, [stored]],
  ['nothing of a query', () => logs, undefined, 'unknown'],
  ['the document', () => doc(logs, 'a'), stored, stored],
  ['no such document', () => doc(logs, 'a'), undefined, 'unknown'],
])('offline, a device that has %s answers only who can do with that', async (_, source, held, answer) => {
  if (held) documents.set('logs/a', held);
  const read = (reader: typeof readFromCloud) =>
    reader(source() as never).catch((error) => (error instanceof UnknownOffline ? 'unknown' : error));
  const online = await read(readFromCloud);
  // Online, finding nothing is a certain answer: [] for the query, undefined for the document.
  expect(online).toEqual(held ? answer : source() === logs ? [] : undefined);

  setOffline(true);
  expect(await read(readFromCloud)).toBe('unknown');
  expect(await read(readFromCloudOrDevice)).toEqual(answer);
});

it('a read that had no network is worth another try when the cloud answers', async () => {
  setOffline(true);
  const error = await readFromCloud(logs).catch((reason) => reason);
  const again = vi.fn();
  whenBack(error, again);
  expect(again).not.toHaveBeenCalled();
  setOffline(false);
  // The listener is still registered here, because its removal waits in a microtask. This second
  // answer reaches it too, and the flag inside whenBack keeps the count at one.
  setOffline(false);
  expect(again).toHaveBeenCalledOnce();
});
