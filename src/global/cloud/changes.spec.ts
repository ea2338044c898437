import { doc, type Firestore, getDoc } from 'firebase/firestore';
import { beforeEach, expect, it, vi } from 'vitest';
import { changesSince, saveChanges, withChanges } from './changes';
import { documents, resetFirestore } from './testing/fake-firestore';

vi.mock('firebase/firestore', () => import('./testing/fake-firestore'));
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
  ['an ordered list', { steps: ['eat', 'boil'] }, { steps: ['eat', 'boil'] }],
])('saves %s and keeps what a colleague has changed beside it', async (_, edit, merged) => {
  documents.set(note.path, colleague);
  const changes = changesSince(opened, { ...opened, ...edit }, ['owners']);
  await saveChanges(note, changes);
  const expected = JSON.parse(JSON.stringify({ ...colleague, ...merged }));
  expect((await getDoc(note)).data()).toEqual(expected);
  expect(withChanges(colleague, changes)).toEqual(expected);
});
