/*
 * Saves a translation into an in-memory Firestore and looks at what was stored beneath the
 * workout.
 */
import { expect, it, vi } from 'vitest';
import { documents } from '../cloud/testing/fake-firestore';
import { saveTranslationDoc } from './content-docs';

vi.mock('firebase/firestore', async () => ({
  ...(await import('../cloud/testing/fake-firestore')),
  // A readable marker in place of the library's sentinel: the blank name must arrive as a
  // deletion, the description as it is.
  deleteField: () => 'taken out',
}));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {} }));

it('takes an emptied translation out, so that the English text shows', async () => {
  await saveTranslationDoc('legs', 'de', { name: ' ', description: 'Neu' }, 'workouts');
  expect(documents.get('workouts/legs/translations/de')).toEqual({ name: 'taken out', description: 'Neu' });
});
