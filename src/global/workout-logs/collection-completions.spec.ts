/*
 * Runs the ticks of collections against a fake database in memory, as the signed-in member anna.
 * The tests write through the public functions, then look at the stored documents or at what a
 * subscription was last called with. The database is emptied before each test and the clock set
 * back after it, since both are shared.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { documents, resetFirestore, setOffline } from '../cloud/testing/fake-firestore';
import { showErrorToast } from '../toast/toast';
import {
  markCollectionWorkoutCompleted,
  markCollectionWorkoutIncomplete,
  resetCollectionCompletions,
  subscribeCollectionCompletions,
} from './collection-completions';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../toast/toast');
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'anna' } } }));

const ticks = 'users/anna/collectionWorkoutsCompleted';

beforeEach(resetFirestore);
afterEach(() => setClock());

// The third value is a log's id, the fourth its minutes. One minute is still too few and 1.5 is
// enough; a tick by hand has no minutes, so that limit doesn't apply to it.
it.each([
  ['a workout of a minute', ['abs', 'core', 'log-1', 1], 0],
  ['a longer one', ['abs', 'core', 'log-1', 1.5], 1],
  ['a hand', ['abs', 'core'], 1],
  ['a workout outside a collection', [undefined, 'core', 'log-1', 20], 0],
  ['an activity without content', [null, null, 'log-1', 20], 0],
] as const)('%s ticks %s: %i', async (_, [collection, workout, log, minutes], count) => {
  await markCollectionWorkoutCompleted(collection, workout, log, minutes);
  expect(documents.size).toBe(count);
});

it('keeps the log of a workout that is unticked and ticked by hand', async () => {
  await markCollectionWorkoutCompleted('abs', 'core', 'log-1', 20);
  await markCollectionWorkoutIncomplete('abs', 'core');
  // Unticking merges completed: false into the document and leaves its other fields. Ticking by
  // hand then sends no workoutLogId at all, so the merge can't overwrite the old one.
  expect(documents.get(`${ticks}/abs-core`)).toMatchObject({ completed: false, workoutLogId: 'log-1' });
  await markCollectionWorkoutCompleted('abs', 'core');
  expect(documents.get(`${ticks}/abs-core`)).toMatchObject({ completed: true, workoutLogId: 'log-1' });
});

it('starts month challenges afresh every year', async () => {
  // Month 2 is March. The year of this clock goes in front of the slug, in the document's id as
  // well as in the field that the query compares.
  setClock(() => new Date(2025, 2, 9).getTime());
  await markCollectionWorkoutCompleted('march-challenge', 'day-9');
  expect(documents.get(`${ticks}/2025-march-challenge-day-9`)).toMatchObject({ workoutSlug: 'day-9' });

  const callback = vi.fn();
  subscribeCollectionCompletions('march-challenge', callback);
  expect(callback).toHaveBeenLastCalledWith([expect.objectContaining({ completed: true })]);
  await resetCollectionCompletions('march-challenge');
  // A reset unticks the documents and doesn't delete them, so the subscription still gets one.
  expect(callback).toHaveBeenLastCalledWith([expect.objectContaining({ completed: false })]);

  setClock(() => new Date(2026, 2, 1).getTime());
  subscribeCollectionCompletions('march-challenge', callback);
  // The query now asks for 2026-march-challenge, which the tick of 2025 doesn't match.
  expect(callback).toHaveBeenLastCalledWith([]);
});

it('says that a plan can’t start over while its ticks are unknown', async () => {
  setOffline(true);
  // The reset has to read the ticks first to know which workouts to untick, so without that answer
  // it writes nothing.
  expect(await resetCollectionCompletions('leaner-beginner')).toBe('failed');
  expect(showErrorToast).toHaveBeenCalledOnce();
});
