/*
 * Drives the real favourites page and its editor against a real store, with the cloud, the content
 * and the modals replaced. Each test gets a fresh store with a signed-in member, hands over
 * favourites through deliver, and reads the outcome from the rendered cards or from the calls that
 * the mocks recorded. Custom workouts are answered by getCustomWorkout, so a test can let a
 * look-up succeed, fail or hang.
 */
import { beforeEach, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { saveEditedFavorites } from '../../../actions/favorites';
import { allTypes } from '../../../global/catalogue/testing/serve-content';
import { setKvApi } from '../../../global/content/content-client';
import { listenFavorites } from '../../../global/favorites/favorites';
import { translate } from '../../../global/translations/translate';
import { closeModal, presentModal } from '../../../global/ui/modals';
import type { KvApi } from '../../../packages/kv-api';
import { ActionType } from '../../../reducers/action-types';
import { initialAuthState } from '../../../reducers/auth';
import { appStore } from '../../../stores/app-store';
import { configureAppStore } from '../../../stores/configure-app-store';
import { recentWorkoutLogsStore } from '../../../stores/recent-workout-logs';
import '../kv-edit-favorites-page/kv-edit-favorites-page';
import './kv-favorites-page';

// A plain function and not a mock, so the reset before each test leaves it working: the work runs
// at once, without an overlay.
vi.mock('../../../global/ui/loading', () => ({ whileLoading: async (work: () => unknown) => work() }));
// Spied on and not replaced: the page needs the real subscriptions, while the last test swaps
// saveEditedFavorites alone.
vi.mock('../../../actions/favorites', { spy: true });
vi.mock('../../../global/favorites/favorites');
vi.mock('../../../global/toast/toast');
vi.mock('../../../global/ui/modals');

const CONTENT: Record<string, object> = {
  core: { name: 'Core' },
  water: { name: 'Water', category: 'nutrition' },
  'cardio-check': { name: 'Check', dataType: 'assessments' },
};

/**
 * Shared by all tests, so each sets its own answers after the reset.
 */
const getCustomWorkout = vi.fn();

/** As the cloud tells the store and the page. */
function deliver(...slugs: string[]) {
  const favorites = slugs.map((slug) => ({ slug }));
  appStore.getStore()!.dispatch({ type: ActionType.SET_FAVORITES, favorites });
  // The page's own listener is the first recorded call. Before a render there is none, and then
  // only the store gets the list.
  vi.mocked(listenFavorites).mock.calls[0]?.[0](favorites);
}

beforeEach(async () => {
  // Also clears the recorded calls. Without that, deliver would reach the listener of an earlier
  // test's page.
  vi.resetAllMocks();
  // Gives undefined for a slug that isn't in CONTENT, which is how 'withdrawn' stands for content
  // that is gone.
  const search = (slug: string) => CONTENT[slug];
  setKvApi({ ...allTypes, search, customWorkout: { get: getCustomWorkout } } as unknown as KvApi);
  // The recent logs live in a module and outlast a test, unlike the store below.
  recentWorkoutLogsStore.recent = [];
  const store = await configureAppStore();
  // The page starts its cloud reads for a member, so someone has to be signed in before it
  // renders.
  store.dispatch({ type: ActionType.SIGN_IN, user: { ...initialAuthState().user, uid: 'ada' }, oAuthInitiated: null });
  appStore.setStore(store);
});

it('shows each favourite on its kind of card, whatever becomes of the others', async () => {
  getCustomWorkout.mockImplementation((id) => {
    // Never settles, so this favourite stays a placeholder for the whole test.
    if (id === '-slow') return new Promise(() => {});
    return id === '-mine' ? Promise.resolve({ name: 'Mine' }) : Promise.reject(new Error('offline'));
  });
  deliver('-failing', 'core', '-slow', 'withdrawn', 'water', 'cardio-check', '-mine');
  const { root, waitForChanges } = await render(<kv-favorites-page />);
  const cards = () =>
    [...root.querySelectorAll('.workouts-wrapper-grid > *')].map((card) => [card.localName, card.getAttribute('href')]);
  // Seven favourites give five cards: '-failing' and 'withdrawn' end without a name and get none,
  // and '-slow' holds its place with a card that has no link.
  const expected = [
    ['kv-workout-card', '/collections/favorites/core'],
    ['kv-workout-card', null],
    ['kv-learning-library-card', '/collections/favorites/water'],
    ['kv-workout-card', '/assessments/cardio-check'],
    ['kv-workout-card', '/collections/favorites/-mine'],
  ];
  // Polled, because the look-ups answer one by one and the cards fill in over several renders.
  await expect.poll(cards).toEqual(expected);

  // What was loaded once outlasts a look-up that fails.
  getCustomWorkout.mockImplementation((id) => (id === '-slow' ? new Promise(() => {}) : Promise.reject(new Error())));
  // Makes the page look up all its favourites again. '-mine' is refused this time, yet its card
  // has to stay.
  window.dispatchEvent(new CustomEvent('kvApiDataRefresh'));
  await waitForChanges();
  expect(cards()).toEqual(expected);
});

it('follows an own workout that has no name and gets one, and keeps it when it is deleted', async () => {
  const store = appStore.getStore()!;
  const setOwn = (...customWorkouts: object[]) =>
    store.dispatch({ type: ActionType.SET_CUSTOM_EDIT_WORKOUTS, customWorkouts: customWorkouts as never });
  // Answers from the store while the workout is there, and with another name once it is gone, so
  // the label shows which of the two the page has read.
  getCustomWorkout.mockImplementation(async (id) => ({
    ...(store.getState().customWorkouts.customEditWorkoutsById[id] ?? { name: 'As the cloud has it' }),
  }));
  setOwn({ id: '-mine', name: '' });
  deliver('-mine', 'core');
  const { root } = await render(<kv-favorites-page />);
  // The label may have been set as a property or as an attribute, so both are tried.
  const names = () =>
    [...root.querySelectorAll('kv-workout-card')].map((card) => card.lowerLabel ?? card.getAttribute('lowerLabel'));
  await expect.poll(names).toEqual([translate('UNNAMED_WORKOUT'), 'Core']);
  setOwn({ id: '-mine', name: 'Legs' });
  await expect.poll(names).toEqual(['Legs', 'Core']);
  // Empties the member's own workouts. The slug is now only in the previous value that the page's
  // watcher gets, and that has to be enough for a new look-up.
  setOwn();
  await expect.poll(names).toEqual(['As the cloud has it', 'Core']);
});

it('suggests once, and only when the cloud has said that there are no favourites', async () => {
  await render(<kv-favorites-page />);
  recentWorkoutLogsStore.recent = [{ slug: 'core' }, { slug: null, logType: 'apple-health' }];
  // One favourite means that there is nothing to suggest, although there are recent workouts.
  deliver('core');
  expect(presentModal).not.toHaveBeenCalled();

  // An empty list from the cloud opens the suggestions. Of the two logs only 'core' is offered,
  // since the other has no slug.
  deliver();
  recentWorkoutLogsStore.recent = [{ slug: 'water' }];
  expect(presentModal).toHaveBeenCalledExactlyOnceWith(
    'kv-suggested-favorites',
    { uniqueRecentWorkouts: [{ slug: 'core' }] },
    expect.anything(),
  );
});

it('a list that the cloud refuses stays in the editor', async () => {
  // The action gives back a function that the store runs, so the mock has to do the same. Its
  // result 'failed' tells the editor that nothing was saved.
  vi.mocked(saveEditedFavorites).mockReturnValue(async () => 'failed');
  const { root } = await render(<kv-edit-favorites-page favoriteWorkouts={[{ slug: 'core', name: 'Core' }]} />);
  root.querySelector<HTMLElement>('ion-buttons:last-child ion-button')?.click();
  // A tap counts again only when the first one has ended.
  await vi.waitFor(() => {
    // Taps on each retry. Those that come during the first save are ignored, so a second call
    // proves that the first has ended without closing the editor.
    root.querySelector<HTMLElement>('ion-buttons:last-child ion-button')?.click();
    expect(saveEditedFavorites).toHaveBeenCalledTimes(2);
  }, 10_000);
  expect(closeModal).not.toHaveBeenCalled();
});
