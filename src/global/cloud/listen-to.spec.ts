/*
 * Checks when listeners answer, stay silent or report a failure as the network comes and goes,
 * against a fake Firestore and fake timers. Tests arrange documents, switch the connection, and
 * let time pass where a waiting period or a promise has to end before calls are counted. The order
 * of steps is the scenario itself: what can be answered offline depends on what was listened to
 * while online.
 */
import { collection, doc, type Firestore, setDoc } from 'firebase/firestore';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { listenTo, listenToAll, listenToEach, UnknownOffline } from './listen-to';
import {
  answerBeforeWrites,
  documents,
  refuseListeners,
  resetFirestore,
  setOffline,
  setSilent,
} from './testing/fake-firestore';

/**
 * `vi.mock` calls are lifted above the imports, so the map that a factory closes over has to be
 * created up there as well.
 */
const preferences = vi.hoisted(() => new Map<string, string>());

vi.mock('firebase/firestore', () => import('./testing/fake-firestore'));
vi.mock('./firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'anna' } } }));
vi.mock('../../stores/preferences', () => ({
  getPreference: async (key: string) => preferences.get(key),
  setPreference: async (key: string, value: string) => preferences.set(key, value),
  removePreferencesBelow: async (prefix: string) => {
    for (const key of preferences.keys()) if (key.startsWith(prefix)) preferences.delete(key);
  },
}));

const notes = collection({} as Firestore, 'notes');
const note = doc(notes, 'a');
const answered = vi.fn();
const failed = vi.fn();

// Fake timers have to be in place before a listener starts, since it sets its first timeout at
// once. Left-over preferences would let one test's reads count as known in the next.
beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  resetFirestore();
  preferences.clear();
});
afterEach(() => vi.useRealTimers());

it.each([
  ['document', () => listenTo(note, answered, failed), undefined],
  ['query', () => listenToEach(notes, answered, failed), []],
])('offline, a %s that the cache lacks is unknown until the cloud has answered', async (_, listen, nothing) => {
  setOffline(true);
  listen();
  await vi.runAllTimersAsync();
  expect(answered).not.toHaveBeenCalled();
  expect(failed).toHaveBeenCalledExactlyOnceWith(expect.any(UnknownOffline));

  // Going online twice still gives one answer, because an answer deeply equal to the last one is
  // dropped.
  for (const offline of [false, true, false]) setOffline(offline);
  expect(answered).toHaveBeenCalledExactlyOnceWith(nothing);
});

it('reports no failure when the cloud answers in time, or after it was stopped', async () => {
  setOffline(true);
  // Stopping clears the timeout, so this listener can't report later; the next one is answered
  // before its time is up.
  listenTo(note, answered, failed)?.();
  listenToEach(notes, answered, failed);
  setOffline(false);
  await vi.runAllTimersAsync();
  expect(failed).not.toHaveBeenCalled();
});

it('takes what was written before the first answer for no whole document, also when that has come', async () => {
  setOffline(true);
  listenTo(note, answered, failed);
  await setDoc(note, { text: 'Hi' }, { merge: true });
  // After a cached snapshot with an unsent write, only one that is neither cached nor pending
  // makes the document known.
  answerBeforeWrites();
  expect(answered).not.toHaveBeenCalled();
  documents.set(note.path, { text: 'Hi', author: 'Ada' });
  setOffline(false);
  expect(answered).toHaveBeenCalledExactlyOnceWith({ text: 'Hi', author: 'Ada' });
});

it('reports a database that says nothing at all, once, and answers when it speaks', async () => {
  documents.set(note.path, { text: 'Hi' });
  setSilent(true);
  listenTo(note, answered, failed);
  // 25 seconds exceed the 20 that a listener allows for total silence. The shorter wait of 3
  // seconds starts only with a withheld snapshot, and none comes here.
  await vi.advanceTimersByTimeAsync(25_000);
  expect(failed).toHaveBeenCalledExactlyOnceWith(expect.any(UnknownOffline));
  setOffline(false);
  await vi.runAllTimersAsync();
  expect([answered.mock.calls, failed.mock.calls.length]).toEqual([[[{ text: 'Hi' }]], 1]);
});

it('shows a query’s unsent documents offline, and tells of a refusal', async () => {
  setOffline(true);
  listenToEach(notes, answered, failed);
  await setDoc(note, { text: 'Hi' });
  // One cached document is enough for a query to answer, even unsent; an empty cached result would
  // be withheld.
  expect(answered).toHaveBeenCalledExactlyOnceWith([{ id: 'a', text: 'Hi' }]);

  const error = new Error('permission denied');
  refuseListeners(error);
  await vi.runAllTimersAsync();
  expect(failed).toHaveBeenCalledExactlyOnceWith(error);
});

it.each([
  ['the device has never seen', { wasSeen: false, isCached: false }, []],
  ['the cache has lost', { wasSeen: true, isCached: false }, []],
  ['the cache holds', { wasSeen: true, isCached: true }, [[{ title: 'Old', text: 'Hi' }]]],
])('a later listener, and an unsent write to a document that %s', async (_, { wasSeen, isCached }, answers) => {
  documents.set(note.path, { title: 'Old' });
  // Answered before it is stopped, this listener leaves the path remembered as read in full, which
  // the last case relies on.
  if (wasSeen) listenTo(note, vi.fn())?.();
  if (!isCached) documents.clear();
  setOffline(true);
  listenTo(note, vi.fn());
  await setDoc(note, { text: 'Hi' }, { merge: true });
  await vi.runAllTimersAsync();

  listenTo(note, answered);
  await vi.runAllTimersAsync();
  expect(answered.mock.calls).toEqual(answers);
});

it('has all or nothing of a query for figures: offline what the cloud once gave in full, be it nothing', async () => {
  const member = doc({} as Firestore, 'users', 'anna');
  documents.set(member.path, {});
  listenTo(member, vi.fn());
  documents.set(note.path, { text: 'Hi' });
  setOffline(true);
  // Running all timers lets both the look-up of what is remembered and the 3 second wait finish
  // before the caller counts.
  const listen = async () => {
    const stop = listenToAll('notes', notes, answered, failed);
    await vi.runAllTimersAsync();
    return stop;
  };
  const stop = await listen();
  expect(answered).not.toHaveBeenCalled();
  expect(failed).toHaveBeenCalledExactlyOnceWith(expect.any(UnknownOffline));

  setOffline(false);
  expect(answered).toHaveBeenCalledExactlyOnceWith([{ id: 'a', text: 'Hi' }]);
  stop?.();
  setOffline(true);
  (await listen())?.();
  documents.delete(note.path);
  (await listen())?.();
  // The first answer came online; the two after it came from the device, the second being an empty
  // list that counts as known.
  expect(answered.mock.calls.slice(1)).toEqual([[[{ id: 'a', text: 'Hi' }]], [[]]]);
  expect(failed).toHaveBeenCalledOnce();

  // The device has emptied its cache.
  documents.clear();
  (await listen())?.();
  // What comes first from the cloud then says nothing of the rest.
  setOffline(false);
  documents.set(member.path, {});
  listenTo(member, vi.fn());
  await vi.runAllTimersAsync();
  setOffline(true);
  await listen();
  // Neither listener since the cache was emptied was answered: answers stay at three, while
  // failures rise from one to three.
  expect(answered).toHaveBeenCalledTimes(3);
  expect(failed).toHaveBeenCalledTimes(3);
});
