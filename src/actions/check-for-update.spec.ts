/*
 * Runs the real check against a fresh store for pairs of host and account. The alert, the offer
 * and the update notice are replaced by functions that push into one list, so a row's expectation
 * covers both which message appeared and that no second one did.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { deployment } from '../global/deployment/deployment';
import { ActionType } from '../reducers/action-types';
import { configureAppStore } from '../stores/configure-app-store';
import { checkForUpdate } from './check-for-update';

/**
 * Mock factories are lifted above the imports, so what they use must be hoisted with them.
 */
const shown = vi.hoisted((): string[] => []);
const kvApi = vi.hoisted(() => ({ env: 'prod' }));

vi.mock('../global/ui/alert', () => ({
  presentAlert: ({ subHeader }: { subHeader: string }) => shown.push(subHeader),
}));
vi.mock('../global/toast/toast', () => ({
  showOffer: ({ message }: { message: string }) => shown.push(message),
}));
vi.mock('../global/environment/new-version', () => ({ showUpdateAvailableToast: () => shown.push('update') }));
vi.mock('../global/content/content-client', () => ({ kvApi }));
vi.mock('../stores/preferences', () => ({ getPreference: async () => undefined }));
vi.mock('./user', () => ({}));

afterEach(() => vi.unstubAllGlobals());

it.each([
  ['productionAppUrl', 'prod', 'prod', []],
  ['productionAppUrl', 'beta', 'prod', ['ON_PROD_GO_TO_BETA']],
  ['productionAppUrl', 'alpha', 'prod', ['update']],
  ['betaAppUrl', 'prod', 'beta', ['ON_BETA_JOIN_BETA']],
  ['betaAppUrl', 'beta', 'beta', []],
] as const)('at the %s, an account of %s with the content of %s is told %j', async (host, env, running, told) => {
  vi.stubGlobal('location', new URL(deployment[host]));
  kvApi.env = running;
  const { dispatch, getState } = await configureAppStore();
  dispatch({ type: ActionType.SET_USER_ACCOUNT, account: { env } });
  await dispatch(checkForUpdate());
  // Taking everything out with splice leaves the list empty for the next row.
  expect(shown.splice(0)).toEqual(told);
  expect(getState().deployUpdate.updateAvailable).toBe(told[0] === 'update');
});
