import { beforeEach, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { setKvApi } from '../../../global/content/content-client';
import { listenFavorites, setFavoritesOrder } from '../../../global/favorites/favorites';
import { showErrorToast } from '../../../global/toast/toast';
import { closeModal, presentModal } from '../../../global/ui/modals';
import type { KvApi } from '../../../packages/kv-api';
import { ActionType } from '../../../reducers/action-types';
import { initialAuthState } from '../../../reducers/auth';
import { appStore } from '../../../stores/app-store';
import { configureAppStore } from '../../../stores/configure-app-store';
import { recentWorkoutLogsStore } from '../../../stores/recent-workout-logs';
import '../kv-edit-favorites-page/kv-edit-favorites-page';
import './kv-favorites-page';

vi.mock('../../../actions/loading', () => ({ whileLoading: async (work: () => unknown) => work() }));
vi.mock('../../../global/favorites/favorites');
vi.mock('../../../global/toast/toast');
vi.mock('../../../global/ui/modals');

const CONTENT: Record<string, object> = {
  core: { name: 'Core' },
  water: { name: 'Water', category: 'nutrition' },
  'first-assessment': { name: 'Check' },
};

const getCustomWorkout = vi.fn();

/** As the cloud tells the store and the page. */
function deliver(...slugs: string[]) {
  const favorites = slugs.map((slug) => ({ slug }));
  appStore.getStore()!.dispatch({ type: ActionType.SET_FAVORITES, favorites });
  vi.mocked(listenFavorites).mock.lastCall?.[0](favorites);
}

beforeEach(async () => {
  vi.resetAllMocks();
  setKvApi({ search: (slug: string) => CONTENT[slug], customWorkout: { get: getCustomWorkout } } as unknown as KvApi);
  recentWorkoutLogsStore.recent = [];
  const store = await configureAppStore();
  store.dispatch({ type: ActionType.SIGN_IN, user: { ...initialAuthState().user, uid: 'ada' }, oAuthInitiated: null });
  appStore.setStore(store);
});

it('shows each favourite on its kind of card, whatever becomes of the others', async () => {
  getCustomWorkout.mockImplementation((id) => {
    if (id === '-slow') return new Promise(() => {});
    return id === '-mine' ? Promise.resolve({ name: 'Mine' }) : Promise.reject(new Error('offline'));
  });
  deliver('-failing', 'core', '-slow', 'withdrawn', 'water', 'first-assessment', '-mine');
  const { root, waitForChanges } = await render(<kv-favorites-page />);
  const cards = () =>
    [...root.querySelectorAll('.workouts-wrapper-grid > *')].map((card) => [card.localName, card.getAttribute('href')]);
  const expected = [
    ['kv-workout-card', '/collections/favorites/core'],
    ['kv-workout-card', null],
    ['kv-learning-library-card', '/collections/favorites/water'],
    ['kv-workout-card', '/assessments/first-assessment'],
    ['kv-workout-card', '/collections/favorites/-mine'],
  ];
  await expect.poll(cards).toEqual(expected);

  // What was loaded once outlasts a look-up that fails.
  getCustomWorkout.mockImplementation((id) => (id === '-slow' ? new Promise(() => {}) : Promise.reject(new Error())));
  window.dispatchEvent(new CustomEvent('kvApiDataRefresh'));
  await waitForChanges();
  expect(cards()).toEqual(expected);
});

it('suggests once, and only when the cloud has said that there are no favourites', async () => {
  await render(<kv-favorites-page />);
  recentWorkoutLogsStore.recent = [{ slug: 'core' }, { slug: null, logType: 'apple-health' }];
  deliver('core');
  expect(presentModal).not.toHaveBeenCalled();

  deliver();
  recentWorkoutLogsStore.recent = [{ slug: 'water' }];
  expect(presentModal).toHaveBeenCalledExactlyOnceWith(
    'kv-suggested-favorites',
    { uniqueRecentWorkouts: [{ slug: 'core' }] },
    expect.anything(),
  );
});

it('a list that the cloud refuses stays in the editor, and the member is told', async () => {
  vi.mocked(setFavoritesOrder).mockRejectedValue(new Error('permission denied'));
  const { root } = await render(<kv-edit-favorites-page favoriteWorkouts={[{ slug: 'core', name: 'Core' }]} />);
  root.querySelector<HTMLElement>('ion-buttons:last-child ion-button')?.click();
  await expect.poll(() => showErrorToast).toHaveBeenCalledOnce();
  expect(closeModal).not.toHaveBeenCalled();
});
