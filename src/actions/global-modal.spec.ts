/*
 * Checks when the gate for unconfirmed addresses opens and how long the store's flag for an open
 * modal stays true. The store runs the real reducers and thunks, while presentModal is faked: each
 * call stays pending in `open` until the test closes it. The counters behind the flag belong to
 * the module and outlast a test, so nothing may be left open.
 */
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { afterEach, expect, it, vi } from 'vitest';
import { presentModal } from '../global/ui/modals';
import { rootReducer } from '../reducers';
import { initialAuthState } from '../reducers/auth';
import { initialUserState } from '../reducers/user';
import type { AppStore } from '../stores/app-store';
import { checkEmailVerificationRequired, holdBackPrompts, presentGlobalModal } from './global-modal';

vi.mock('../global/ui/modals', () => ({ presentModal: vi.fn() }));

const GATE = 'ion-nav';
const NEWS = 'kv-feature-modal';

const open: { component: string; close(): void }[] = [];
const components = () => open.map(({ component }) => component);

vi.mocked(presentModal).mockImplementation(
  (...[component]) => new Promise<void>((close) => open.push({ component, close })),
);

/**
 * Waits for setImmediate so that the promise callbacks have run, including the check that may open
 * the gate next.
 */
async function close(component: string) {
  open.splice(components().indexOf(component), 1)[0].close();
  await new Promise(setImmediate);
}

/**
 * By default the gate is due; a test about other modals turns that off, or closing one would open
 * it.
 */
function makeStore({ needs = true, confirmed = false as boolean | null } = {}) {
  const auth = initialAuthState();
  const state = {
    auth: { ...auth, user: { ...auth.user, emailVerified: confirmed } },
    user: { ...initialUserState(), entitlements: { allowPremium: { requireEmailVerification: needs } } },
  };
  const store = createStore(rootReducer, state as never, applyMiddleware(thunk)) as AppStore;
  return { dispatch: store.dispatch, isShown: () => store.getState().ui.globalModalShown };
}

// Loops until the list is empty, because closing one modal can bring up the gate.
afterEach(async () => {
  while (open.length) await close(open[0].component);
});

it('lets others open once the modal is closed, or never came up', async () => {
  const { dispatch, isShown } = makeStore({ needs: false });
  void dispatch(presentGlobalModal({ component: NEWS }));
  expect(isShown()).toBe(true);
  await close(NEWS);
  expect(isShown()).toBe(false);

  vi.mocked(presentModal).mockRejectedValueOnce(new Error('offline'));
  await expect(dispatch(presentGlobalModal({ component: NEWS }))).rejects.toThrow('offline');
  expect(isShown()).toBe(false);
});

it.each([
  [true, false, [GATE]],
  [true, true, []],
  // Before the sign-in the account is not known.
  [true, null, []],
  [false, false, []],
])('access that needs a confirmed address (%s), confirmed: %s, opens %j', (needs, confirmed, shown) => {
  void makeStore({ needs, confirmed }).dispatch(checkEmailVerificationRequired());
  expect(components()).toEqual(shown);
});

// Two modals are counted, and closing the news leaves one, which holds off a second gate and keeps
// the flag true.
it('opens no second gate when the news over the first are closed', async () => {
  const { dispatch, isShown } = makeStore();
  void dispatch(checkEmailVerificationRequired());
  void dispatch(presentGlobalModal({ component: NEWS }));
  await close(NEWS);
  void dispatch(checkEmailVerificationRequired());
  expect([components(), isShown()]).toEqual([[GATE], true]);
});

// The toast counts as a prompt but not as a modal, so only the news delays the gate.
it('opens the gate after a modal that was there first, and at once under a toast', async () => {
  const { dispatch, isShown } = makeStore();
  void dispatch(holdBackPrompts(() => presentModal('x-toast')));
  void dispatch(presentGlobalModal({ component: NEWS }));
  void dispatch(checkEmailVerificationRequired());
  expect(components()).toEqual(['x-toast', NEWS]);
  await close(NEWS);
  expect(components()).toEqual(['x-toast', GATE]);
  await close('x-toast');
  expect(isShown()).toBe(true);
});
