/*
 * Runs the thunks for favourites and custom workouts against a fake Firestore, with a new store in
 * each test. The tests put documents into the fake, subscribe, and then read either the store or
 * the documents again. Who is signed in is decided by auth.currentUser, and cloud.isSlow gives
 * listeners that never report. The subscriptions live outside the store, so a new store alone is
 * no clean start, and the setup has to end them as well.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { trackEvent } from '../global/analytics/analytics';
import {
  documents,
  refusal,
  refuseListeners,
  resetFirestore,
  setOffline,
} from '../global/cloud/testing/fake-firestore';
import { showErrorToast, showToast } from '../global/toast/toast';
import { initialUserState } from '../reducers/user';
import { configureAppStore } from '../stores/configure-app-store';
import { subscribeToCustomEditWorkouts } from './custom-workouts';
import { saveEditedFavorites, subscribeFavorites, toggleFavorite } from './favorites';

/**
 * Hoisted together with the mocks: vi.mock is lifted above the imports, and its factories would
 * otherwise reach these objects before they exist.
 */
const auth = vi.hoisted(() => ({ currentUser: { uid: 'anna' } }));
const cloud = vi.hoisted(() => ({ isSlow: false }));

vi.mock('firebase/firestore', async () => {
  const fake = await import('../global/cloud/testing/fake-firestore');
  // The flag is read at each call, so a test can change it after the mock is in place. A slow
  // cloud returns an unsubscribe function that does nothing and never calls back.
  const onSnapshot: typeof fake.onSnapshot = (found, ...rest) =>
    cloud.isSlow ? () => {} : fake.onSnapshot(found, ...rest);
  return { ...fake, onSnapshot };
});
vi.mock('../global/cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: auth }));
vi.mock('../global/analytics/analytics', () => ({ AnalyticsEvent: {}, trackEvent: vi.fn() }));
vi.mock('../global/toast/toast', () => ({ showToast: vi.fn(), showErrorToast: vi.fn() }));
vi.mock('../stores/preferences', () => ({ getPreference: async () => undefined, setPreference: vi.fn() }));

beforeEach(async () => {
  resetFirestore();
  vi.clearAllMocks();
  // Has to come before the loop below, which subscribes as whoever is signed in and with the cloud
  // as it is set here.
  auth.currentUser = { uid: 'anna' };
  cloud.isSlow = false;
  // The listeners outlive a test: each begins with stopped ones that were Anna's.
  const { dispatch } = await configureAppStore();
  for (const subscribe of [subscribeFavorites, subscribeToCustomEditWorkouts]) {
    await dispatch(subscribe(true));
    await dispatch(subscribe(false));
  }
});

it('a favourite is added with a word to the member, and removed without', async () => {
  const { dispatch, getState } = await configureAppStore();
  await dispatch(subscribeFavorites(true));
  await dispatch(toggleFavorite('home', 'core', true));
  expect(getState().user.favorites).toEqual([{ slug: 'core' }]);
  await dispatch(toggleFavorite('home', 'core', true));
  expect(getState().user.favorites).toEqual([]);
  // Both taps asked for the word with their last argument, but only the one that added is
  // announced and tracked.
  expect(showToast).toHaveBeenCalledOnce();
  expect(trackEvent).toHaveBeenCalledOnce();
});

it('a visitor’s heart adds nothing and says nothing', async () => {
  auth.currentUser = null as never;
  const { dispatch, getState } = await configureAppStore();
  await dispatch(toggleFavorite('home', 'core', true));
  expect(getState().user.favorites).toEqual([]);
  expect(showToast).not.toHaveBeenCalled();
});

const listOf = (...slugs: string[]) => slugs.map((slug) => ({ slug }));

it('after an offline start a heart joins the list that the device kept, and leaves it when it is refused', async () => {
  setOffline(true);
  const { dispatch, getState } = await configureAppStore({
    user: { ...initialUserState(), favorites: listOf('a', 'b') },
  });
  // Subscribing offline must leave a and b in place, because the heart that follows is added to
  // them.
  await dispatch(subscribeFavorites(true));
  await dispatch(toggleFavorite('home', 'c'));
  expect(getState().user.favorites).toEqual(listOf('a', 'b', 'c'));

  vi.spyOn(console, 'error').mockImplementation(() => {});
  refusal.error = new Error('permission denied');
  await dispatch(toggleFavorite('home', 'd'));
  // The refusal may be handled after the dispatch has settled, so the toast is awaited before the
  // list is read. Only d is taken back; c was accepted earlier.
  await vi.waitFor(() => expect(showErrorToast).toHaveBeenCalledOnce());
  expect(getState().user.favorites).toEqual(listOf('a', 'b', 'c'));
});

// The editor opened with a, b, c and is left with b, a, so c was removed and the order turned. The
// cloud also holds an unseen favourite. If the listener has delivered it, it follows the edited
// ones; if the cloud is slow, the store lacks it and it ends up in front. It is kept in both
// cases.
it.each([
  ['came while it was open', false, ['b', 'a', 'unseen']],
  ['the device has never heard of', true, ['unseen', 'b', 'a']],
])('the editor keeps a favourite that %s', async (_, isSlow, saved) => {
  documents.set('users/anna/collections/favorites', { workouts: listOf('a', 'b', 'c', 'unseen') });
  cloud.isSlow = isSlow;
  const { dispatch } = await configureAppStore({ user: { ...initialUserState(), favorites: listOf('a', 'b', 'c') } });
  await dispatch(subscribeFavorites(true));
  await dispatch(saveEditedFavorites(['a', 'b', 'c'], ['b', 'a']));
  expect(documents.get('users/anna/collections/favorites')).toEqual({ workouts: listOf(...saved) });
});

it('a favourite that was taken away while the editor was open stays away', async () => {
  documents.set('users/anna/collections/favorites', { workouts: listOf('a', 'b') });
  const { dispatch } = await configureAppStore();
  await dispatch(subscribeFavorites(true));
  // The member only reordered, so c is in both arguments. The cloud no longer has it, and saving
  // must not bring it back, while the new order of b and a still counts.
  await dispatch(saveEditedFavorites(['a', 'b', 'c'], ['c', 'b', 'a']));
  expect(documents.get('users/anna/collections/favorites')).toEqual({ workouts: listOf('b', 'a') });
});

it('a listener that the cloud has ended is started anew', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { dispatch, getState } = await configureAppStore();
  await dispatch(subscribeFavorites(true));
  refuseListeners(new Error('permission denied'));
  // Written only after the listener has ended, so it takes a new listener to bring this favourite
  // into the store.
  documents.set('users/anna/collections/favorites', { workouts: listOf('core') });
  await dispatch(subscribeFavorites(true));
  expect(getState().user.favorites).toEqual(listOf('core'));
});

it('the next member sees none of the former one’s lists while waiting for the cloud', async () => {
  documents.set('users/anna/collections/favorites', { workouts: [{ slug: 'core' }] });
  documents.set('users/anna/customWorkouts/own', { name: 'Mine' });
  documents.set('users/anna/customWorkouts/gone', { name: 'Gone', deleted: true });
  const { dispatch, getState } = await configureAppStore();
  const subscribedLists = async () => {
    await dispatch(subscribeFavorites(true));
    await dispatch(subscribeToCustomEditWorkouts(true));
    return [getState().user.favorites, getState().customWorkouts.sortedCustomWorkoutIds];
  };
  // The workout that is marked as deleted doesn't appear among the ids.
  expect(await subscribedLists()).toEqual([[{ slug: 'core' }], ['own']]);

  // Only the custom workouts are unsubscribed. The favourites pass from Anna to Ben directly,
  // which covers both ways of changing the member.
  await dispatch(subscribeToCustomEditWorkouts(false));
  auth.currentUser = { uid: 'ben' };
  // No snapshot arrives from here on, so whatever remained in the lists would be Anna's.
  cloud.isSlow = true;
  expect(await subscribedLists()).toEqual([[], []]);
});

// Anna is signed in for both rows; the uid is the one stored beside the list. If it is Ben's, his
// favourite must not be shown to her.
it.each([
  ['anna', 1],
  ['ben', 0],
])('of the favourites that the device stored for %s, Anna sees %i offline', async (uid, count) => {
  const user = { ...initialUserState(), favorites: [{ slug: 'core' }] };
  setOffline(true);
  const { dispatch, getState } = await configureAppStore({ user: { ...user, account: { ...user.account, uid } } });
  await dispatch(subscribeFavorites(true));
  expect(getState().user.favorites).toHaveLength(count);
});
