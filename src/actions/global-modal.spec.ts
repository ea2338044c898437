import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { beforeEach, expect, it, vi } from 'vitest';
import { rootReducer } from '../reducers';
import { initialAuthState } from '../reducers/auth';
import { initialUserState } from '../reducers/user';
import type { AppStore } from '../stores/app-store';
import { checkEmailVerificationRequired, presentGlobalModal } from './global-modal';

const modals = vi.hoisted(() => ({ create: vi.fn() }));
vi.mock('@ionic/core', () => ({ modalController: modals }));

const isShown = (store: AppStore) => store.getState().ui.globalModalShown;
const makeStore = (state = {}) => createStore(rootReducer, state, applyMiddleware(thunk)) as AppStore;

beforeEach(() => {
  modals.create.mockReset();
});

it('lets others open once the modal is closed, or never came up', async () => {
  const store = makeStore();
  let close = () => {};
  const dismissal = new Promise<void>((resolve) => {
    close = resolve;
  });
  modals.create.mockResolvedValueOnce({ present: async () => {}, onDidDismiss: () => dismissal });
  const closed = store.dispatch(presentGlobalModal({ component: 'kv-milestone-modal' }));
  await vi.waitFor(() => expect(modals.create).toHaveBeenCalled());
  expect(isShown(store)).toBe(true);
  close();
  await closed;
  expect(isShown(store)).toBe(false);

  modals.create.mockRejectedValueOnce(new Error('offline'));
  await expect(store.dispatch(presentGlobalModal({ component: 'kv-milestone-modal' }))).rejects.toThrow('offline');
  expect(isShown(store)).toBe(false);

  modals.create.mockResolvedValueOnce({
    present: () => Promise.reject(new Error('code not loaded')),
    onDidDismiss: () => new Promise(() => {}),
  });
  await expect(store.dispatch(presentGlobalModal({ component: 'kv-milestone-modal' }))).rejects.toThrow('not loaded');
  expect(isShown(store)).toBe(false);
});

it.each([
  [true, false, 1],
  [true, true, 0],
  // Before the sign-in the account is not known.
  [true, null, 0],
  [false, false, 0],
])(
  'access that needs a confirmed address (%s), confirmed: %s, opens the gate %i times',
  async (needs, confirmed, times) => {
    modals.create.mockResolvedValue({ present: async () => {}, onDidDismiss: async () => {} });
    const auth = initialAuthState();
    const store = makeStore({
      auth: { ...auth, user: { ...auth.user, emailVerified: confirmed } },
      user: { ...initialUserState(), entitlements: { allowPremium: { requireEmailVerification: needs } } },
    });
    await store.dispatch(checkEmailVerificationRequired());
    expect(modals.create).toHaveBeenCalledTimes(times);
  },
);
