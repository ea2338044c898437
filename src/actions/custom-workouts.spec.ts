/*
 * Exercises saving, deleting, listing and opening of custom workouts through the real store and
 * thunks, on a fake Firestore whose documents the tests read and write directly. All tests but the
 * last begin with start, which fills the documents, makes a new store and puts a draft into the
 * editor; list then turns the listener on and returns what the store holds. Until list has run,
 * the store counts the workouts as not loaded, which several cases rely on.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { trackEvent } from '../global/analytics/analytics';
import { documents, refusal, resetFirestore } from '../global/cloud/testing/fake-firestore';
import { withExerciseTiming } from '../global/custom-workouts/custom-workout';
import { initialEditWorkoutState } from '../reducers/edit-workout';
import { configureAppStore } from '../stores/configure-app-store';
import { deleteCustomWorkout, saveCustomWorkout, subscribeToCustomEditWorkouts } from './custom-workouts';
import { editOwnWorkout, editWorkoutAddExercises } from './edit-workout';
import { searchExercises } from './library';
import { cancelWorkout } from './workout-player';

const auth = vi.hoisted(() => ({ currentUser: undefined as { uid: string } | undefined }));
const cloud = vi.hoisted(() => ({ isOffline: false }));

vi.mock('firebase/firestore', async () => {
  const fake = await import('../global/cloud/testing/fake-firestore');
  // The write reaches the documents first and its promise then never settles, as with Firestore
  // offline, where the local copy changes at once and the promise waits for the server.
  const setDoc: typeof fake.setDoc = async (...write) => {
    await fake.setDoc(...write);
    if (cloud.isOffline) await new Promise(() => {});
  };
  return { ...fake, setDoc };
});
vi.mock('../global/cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: auth }));
vi.mock('../global/analytics/analytics', () => ({ AnalyticsEvent: {}, trackEvent: vi.fn() }));
vi.mock('../global/toast/toast', () => ({ showErrorToast: vi.fn(), showToast: vi.fn() }));
vi.mock('../stores/preferences', () => ({ getPreference: async () => undefined }));
vi.mock('./workout-player', () => ({ cancelWorkout: vi.fn(() => async () => {}) }));

const path = (id: string) => `users/anna/customWorkouts/${id}`;

/** Anna has these workouts and is in the middle of another. */
async function start(stored: Record<string, object> = {}) {
  for (const [id, fields] of Object.entries(stored)) documents.set(path(id), { ...fields });
  const { dispatch, getState } = await configureAppStore();
  // The listener belongs to the module and not to the store, so one left on by an earlier test is
  // switched off here.
  await dispatch(subscribeToCustomEditWorkouts(false));
  dispatch(editWorkoutAddExercises(['squat', 'break']));
  // Gives the exercise filters something to lose, so a cleared search term can be noticed.
  dispatch(searchExercises('squat'));
  const list = async () => {
    await dispatch(subscribeToCustomEditWorkouts(true));
    const { sortedCustomWorkoutIds, customEditWorkoutsById } = getState().customWorkouts;
    return sortedCustomWorkoutIds.map((id) => customEditWorkoutsById[id]);
  };
  return { dispatch, getState, list, draft: getState().editWorkout };
}

beforeEach(() => {
  resetFirestore();
  vi.clearAllMocks();
  auth.currentUser = { uid: 'anna' };
  cloud.isOffline = false;
});

afterEach(() => void vi.useRealTimers());

describe('saving', () => {
  it.each([
    ['the first', [], 0],
    ['after a reordering', [1, 2, 3], -3],
    ['after deletions', [-7, -2], -8],
    ['among old ones without an order', [undefined, undefined], -2],
  ])('puts a new workout on top: %s', async (_, orders, order) => {
    // The order comes from the loaded list in one pass and from a direct read of the documents in
    // the other, and both must agree. Orders of -7 and -2 give -8, one below the lowest; 1, 2 and
    // 3 give -3.
    for (const isListed of [true, false]) {
      resetFirestore();
      const { dispatch, list, draft } = await start(Object.fromEntries(orders.map((order, i) => [`-${i}`, { order }])));
      if (isListed) await list();
      await dispatch(saveCustomWorkout(draft));
      expect((await list())[0]).toEqual({ ...draft, order, id: expect.stringMatching(/^-.{19}$/) });
    }
  });

  it('clears the editor, counts only new workouts, and takes a changed one from the player', async () => {
    const stored = { id: '-a', order: 4, workout: ['plank'], deleted: false };
    const { dispatch, getState, draft } = await start({ '-a': stored });
    await dispatch(saveCustomWorkout(draft, '-a'));
    // Order 4 survives, since an order is worked out only for a workout that is created.
    expect(documents.get(path('-a'))).toEqual({ ...draft, id: '-a', order: 4 });
    expect(getState()).toMatchObject({ editWorkout: initialEditWorkoutState(), exercises: { searchTerm: null } });
    expect(trackEvent).not.toHaveBeenCalled();

    await dispatch(saveCustomWorkout(draft));
    expect(trackEvent).toHaveBeenCalledOnce();
    // The one call is from the first save; creating a workout leaves the player alone.
    expect(cancelWorkout).toHaveBeenCalledOnce();
  });

  it('leaves to another device what it has changed since the editor was opened', async () => {
    const stored = { id: '-a', name: 'Legs', workout: ['plank'], exercisesWithOptions: [{ slug: 'plank' }] };
    const { dispatch, draft } = await start({ '-a': stored });
    const opened = { ...draft, name: 'Legs' };
    const theirs = { workout: ['lunge'], exercisesWithOptions: [{ slug: 'lunge' }] };
    documents.set(path('-a'), { ...stored, ...theirs });
    // Only the name differs from what was opened, so only the name is written, trimmed to Arms,
    // and the other device's lunge stays.
    await dispatch(saveCustomWorkout({ ...opened, name: ' Arms ' }, '-a', opened));
    expect(documents.get(path('-a'))).toEqual({ id: '-a', name: 'Arms', ...theirs });
    // Draft and opened are equal here, so Legs is no change and does not overwrite Arms.
    await dispatch(saveCustomWorkout(opened, '-a', opened));
    expect(documents.get(path('-a'))?.name).toBe('Arms');
  });

  it('makes a new workout of one that was deleted elsewhere, and leaves that deleted', async () => {
    const { dispatch, list, draft } = await start({ '-a': { id: '-a', deleted: true } });
    // Before the list is there, nobody knows.
    await dispatch(saveCustomWorkout(draft, '-a'));
    expect(await list()).toEqual([]);
    // The list is loaded now and lacks -a, so the same call creates a document instead of changing
    // the deleted one.
    await dispatch(saveCustomWorkout(draft, '-a'));
    expect(await list()).toMatchObject([{ workout: ['squat', 'break'] }]);
    expect(documents.get(path('-a'))).toMatchObject({ deleted: true });
  });

  it('goes on when the cloud does not answer', async () => {
    const { dispatch, list, draft } = await start();
    vi.useFakeTimers();
    cloud.isOffline = true;
    // The clock has to move while the save is pending; awaiting the save first would never get
    // past the stuck write.
    await Promise.all([dispatch(saveCustomWorkout(draft)), vi.advanceTimersByTimeAsync(10_000)]);
    expect(await list()).toHaveLength(1);
  });

  it.each([
    ['a refusal', () => Object.assign(refusal, { error: new Error('denied') })],
    ['nobody signed in', () => Object.assign(auth, { currentUser: undefined })],
  ])('fails and keeps the draft with %s', async (_, arrange) => {
    const { dispatch, getState, draft } = await start();
    // Comes after the start so that only the save and the deletion meet the failure.
    arrange();
    expect(await dispatch(saveCustomWorkout(draft))).toMatchObject({ outcome: 'failed' });
    expect(await dispatch(deleteCustomWorkout('-a'))).toBe('failed');
    expect(getState().editWorkout).toEqual({ ...draft, workout: ['squat', 'break'] });
    expect(trackEvent).not.toHaveBeenCalled();
  });
});

it('opens an old record, which has a number for its category, by that name', async () => {
  const { dispatch, getState, list } = await start({ '-old': { id: '-old', category: 3, workout: ['cobra'] } });
  dispatch(editOwnWorkout((await list())[0]));
  expect(getState().editWorkout).toMatchObject({ category: 'yoga', workout: ['cobra'] });
});

it('completes old records and repairs their ids, without bringing deleted ones back', async () => {
  const { list } = await start({
    '-old': { category: 'yoga', workout: ['cobra'], allowShuffle: true },
    '-gone': { id: 'wrong', deleted: true },
  });
  expect(await list()).toMatchObject([
    {
      id: '-old',
      exercisesWithOptions: [{ slug: 'cobra', timing: 'default' }],
      allowShuffle: true,
      allowWarmup: false,
    },
  ]);
  // Listing writes the repaired fields back to the documents, so the id and the deleted flag are
  // checked there too.
  expect(documents.get(path('-old'))).toMatchObject({ id: '-old', deleted: false });
  expect(documents.get(path('-gone'))).toEqual({ id: '-gone', deleted: true });
});

it('switches an entry between timed and default, and leaves its other fields', () => {
  const entry = { slug: 'squat', timing: 'rep', repCount: 12 };
  // The entry had no length, so 30 is filled in; repCount stays 12 in both directions.
  expect(withExerciseTiming(entry, true)).toEqual({ ...entry, timing: 'time', exerciseLength: 30 });
  expect(withExerciseTiming(entry, false)).toEqual({ ...entry, timing: 'default', exerciseLength: null });
});
