/*
 * Checks how edits made from an opened record combine with what a colleague has stored meanwhile.
 * The changes come from a comparison with the opened state; they are written to a fake store and
 * also laid over the colleague's record in memory, and both ways must agree. The second table does
 * the same for two edits in a row that are merged into one write.
 */
import { doc, type Firestore, getDoc } from 'firebase/firestore';
import { beforeEach, expect, it, vi } from 'vitest';
import { changesSince, mergeChanges, saveChanges, withChanges } from './changes';
import { documents, resetFirestore } from './testing/fake-firestore';

vi.mock('firebase/firestore', () => import('./testing/fake-firestore'));
// Without a database `saveChanges` makes no batch, so there has to be an object here, if an empty
// one.
vi.mock('./firebase', () => ({ firestoreDb: {} }));

const note = doc({} as Firestore, 'notes', 'a');
const opened = {
  title: 'Soup',
  due: 10 as number | undefined,
  titles: { en: 'Soup', 'de.AT': 'Suppe' } as Record<string, string>,
  owners: ['olga', 'anna'],
  steps: ['boil', 'eat'],
};
const colleague = {
  title: 'Broth',
  due: 10,
  titles: { en: 'Soup', 'de.AT': 'Suppe', fr: 'Soupe' },
  owners: ['olga', 'anna', 'ben'],
  steps: ['boil', 'eat'],
};

beforeEach(resetFirestore);

// Emptying `titles` replaces the whole record, so the colleague's `fr` goes too, while taking out
// `de.AT` alone leaves it.
it.each([
  ['nothing', {}, {}],
  ['a value', { title: 'Stew' }, { title: 'Stew' }],
  ['a field that is gone', { due: undefined }, { due: undefined }],
  [
    'a key with a dot',
    { titles: { en: 'Soup', 'de.AT': 'Brühe' } },
    { titles: { ...colleague.titles, 'de.AT': 'Brühe' } },
  ],
  ['a key that is gone', { titles: { en: 'Soup' } }, { titles: { en: 'Soup', fr: 'Soupe' } }],
  ['an emptied record', { titles: {} }, { titles: {} }],
  ['members of a set', { owners: ['anna', 'carl'] }, { owners: ['anna', 'ben', 'carl'] }],
  ['a set without members', { tags: [] }, { tags: [] }],
  ['an ordered list', { steps: ['eat', 'boil'] }, { steps: ['eat', 'boil'] }],
])('saves %s and keeps what a colleague has changed beside it', async (_, edit, merged) => {
  documents.set(note.path, colleague);
  const changes = changesSince(opened, { ...opened, ...edit }, ['owners', 'tags']);
  await saveChanges(note, changes);
  // JSON drops keys whose value is undefined, which is how a removed field looks in the store.
  const expected = JSON.parse(JSON.stringify({ ...colleague, ...merged }));
  expect((await getDoc(note)).data()).toEqual(expected);
  expect(withChanges(colleague, changes)).toEqual(expected);
});

it.each([
  ['the same value again', { title: 'Stew' }, { title: 'Goulash' }],
  ['keys of one record', { titles: { ...opened.titles, en: 'Stew' } }, { titles: { en: 'Stew', 'de.AT': 'Eintopf' } }],
  ['within a record that was begun here', { notes: { en: 'a' } }, { notes: { en: 'b', de: 'c' } }],
  ['a record that is emptied after all', { titles: { en: 'Stew' } }, { titles: {} }],
  ['a set twice', { owners: ['anna', 'carl'] }, { owners: ['anna', 'dora'] }],
])('merges two edits into one write: %s', async (_, first, second) => {
  documents.set(note.path, colleague);
  const once = { ...opened, ...first };
  // The second edit is compared with the result of the first, not with what was opened, as
  // `mergeChanges` expects.
  const [earlier, later] = [
    changesSince(opened, once, ['owners', 'tags']),
    changesSince(once, { ...once, ...second }, ['owners', 'tags']),
  ];
  const merged = mergeChanges(earlier, later);
  const places = merged.map(({ path }) => path.join('/'));
  // Firestore refuses an update that names one field twice, so each path may occur once.
  expect(new Set(places).size).toBe(places.length);
  await saveChanges(note, merged);
  expect((await getDoc(note)).data()).toEqual(withChanges(withChanges(colleague, earlier), later));
});
