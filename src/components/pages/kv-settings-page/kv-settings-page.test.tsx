/*
 * Renders the settings page against a test store and checks three behaviours that depend on order
 * or timing: the taps that reload, the end of a connection, and the message after a download.
 * Modules that would reach outside are replaced by mocks, while the store and its reducers take
 * the dispatched actions.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { afterEach, vi } from 'vitest';
import { reloadApp } from '../../../global/environment/new-version';
import { openConnectServiceModal } from '../../../global/integrations/connect-service-modal';
import { showToast } from '../../../global/toast/toast';
import { ActionType } from '../../../reducers/action-types';
import { type StateChanges, startTestStore } from '../../../stores/testing/test-store';
import './kv-settings-page';

// The page dispatches what this returns, so the mock has to return a function as well.
vi.mock('../../../actions/check-for-update', () => ({ checkForUpdate: () => () => {} }));
vi.mock('../../../actions/account', () => ({ signOutToWelcome: vi.fn() }));
vi.mock('../../../global/analytics/analytics', () => ({
  AnalyticsEvent: {},
  logFirebaseEvent: vi.fn(),
  trackEvent: vi.fn(),
}));
vi.mock('../../../global/content/content-client', () => ({ kvApi: { language: 'en' } }));
vi.mock('../../../global/integrations/connect-service-modal');
vi.mock('../../../global/environment/new-version', () => ({ reloadApp: vi.fn() }));
vi.mock('../../../global/toast/toast', () => ({ showToast: vi.fn(), showErrorToast: vi.fn() }));

// The mocks are shared by the whole file, and toHaveBeenCalledOnce would otherwise count calls
// from earlier tests.
afterEach(() => vi.clearAllMocks());

async function open(state?: StateChanges) {
  const store = startTestStore(state);
  const { root } = await render(<kv-settings-page />, { waitForReady: false });
  // The render doesn't wait for readiness, so the version button serves as the sign that the page
  // has drawn.
  const version = await vi.waitUntil(() => root.querySelector('.version button'), 10_000);
  // Rows are looked up anew on each call, so a test sees the current render.
  const row = (label: string) =>
    [...root.querySelectorAll<HTMLElement>('ion-item')].find(({ textContent }) => textContent?.startsWith(label));
  return { store, version, row };
}

it('only three taps in quick succession reload', async () => {
  const { version } = await open();
  // An event's timeStamp is a read-only getter on the prototype, so the test puts an own property
  // over it.
  const tapAt = (value: number) =>
    version.dispatchEvent(Object.defineProperty(new Event('click'), 'timeStamp', { value }));
  // The gaps are 200, 400 and 200 ms. The 400 starts the count again, so the taps count 1, 2, 1,
  // 2, and the one at 2000 is the third.
  [1000, 1200, 1600, 1800].forEach(tapAt);
  expect(reloadApp).not.toHaveBeenCalled();
  tapAt(2000);
  expect(reloadApp).toHaveBeenCalledOnce();
});

it('warns of a lost connection, and ends one when its screen asks for that', async () => {
  // Fitbit has a setting but no token, which is what brings the warning.
  const integrations = { fitbit: { writeWorkoutsTo: true }, strava: { accessToken: 'token' } };
  const { store, row } = await open({ user: { integrations } });
  expect(row('Fitbit')?.querySelector('ion-icon[name="warning"]')).toBeTruthy();
  expect(row('Fitbit')?.querySelector('ion-note')).toBeNull();

  // The order matters: the first pass must leave the token in place for the second to remove.
  for (const [disconnectOnClose, accessToken] of [
    [false, 'token'],
    [true, null],
  ] as const) {
    vi.mocked(openConnectServiceModal).mockResolvedValue({ service: 'strava', disconnectOnClose });
    row('Strava')?.click();
    // The click handler awaits the modal, so its update comes after the click returns.
    await new Promise(requestAnimationFrame);
    expect(store.getState().user.integrations.strava).toEqual({ accessToken });
  }
});

it('a download is announced when it has ended, unless it failed', async () => {
  const { store } = await open();
  store.dispatch({ type: ActionType.SYNC_FILES_STARTED });
  store.dispatch({ type: ActionType.SYNC_FILES_ERROR, error: new Error('disk full') });
  store.dispatch({ type: ActionType.SYNC_FILES_COMPLETED });
  expect(showToast).not.toHaveBeenCalled();
  // The store may still hold the error from before. This second run shows that an old error
  // doesn't silence a later success.
  store.dispatch({ type: ActionType.SYNC_FILES_STARTED });
  store.dispatch({ type: ActionType.SYNC_FILES_COMPLETED });
  expect(showToast).toHaveBeenCalledOnce();
});
