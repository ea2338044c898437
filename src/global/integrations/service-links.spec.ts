/*
 * Checks the addresses that the service links open and the one-time visit behind a Fitbit
 * connection. Browser, sign-on values, cloud call and preferences are replaced, so the query is
 * read from the last opened address. Starting and completing a visit share one in-memory map,
 * which is not emptied between tests.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { deployment } from '../deployment/deployment';
import { authorizeFitbit, authorizeStrava } from './service-links';
import { completeFitbitConnection } from './service-return';

const page = vi.hoisted(() => ({ fitbitRedirectUri: '', open: vi.fn() }));
vi.mock('../environment/environment', () => ({ openInAppBrowser: page.open }));
// The object itself serves as the module, so a redirect address assigned in a test is what the
// code reads at its next call.
vi.mock('../environment/single-sign-on', () => page);

const cloud = vi.hoisted(() => ({ call: vi.fn(async () => ({ success: true })) }));
vi.mock('../cloud/call-cloud-function', () => ({ callCloudFunction: cloud.call }));
const preferences = vi.hoisted(() => new Map<string, string>());
vi.mock('../../stores/preferences', () => ({
  getPreference: async (key: string) => preferences.get(key),
  setPreference: async (key: string, value: string) => void preferences.set(key, value),
  removePreference: async (key: string) => void preferences.delete(key),
}));

const query = () => new URL(page.open.mock.lastCall?.[0]).searchParams;
const { productionClientId, testClientId } = deployment.fitnessServices.fitbit;

beforeEach(() => vi.clearAllMocks());

// The third root merely begins with the production address; the slash in the prefix check turns it
// down.
it.each([
  [deployment.productionAppUrl, productionClientId],
  [deployment.betaAppUrl, testClientId],
  [`${deployment.productionAppUrl}.elsewhere.example`, testClientId],
])('asks Fitbit from %s as %s', async (root, clientId) => {
  page.fitbitRedirectUri = `${root}/auth/fitbit`;
  await authorizeFitbit('anna');
  expect(Object.fromEntries(query())).toMatchObject({
    client_id: clientId,
    redirect_uri: page.fitbitRedirectUri,
  });
});

it('connects Fitbit only for the visit that the same member began here, and once', async () => {
  await authorizeFitbit('anna');
  const state = String(query().get('state'));
  const complete = (answer: string, uid = 'anna') => completeFitbitConnection({ code: 'code', state: answer }, uid);
  // Failed attempts must leave the stored visit in place, or the right answer that follows would
  // fail too.
  expect([await complete('anna'), await complete(state, 'ben'), cloud.call.mock.calls]).toEqual([false, false, []]);
  expect([await complete(state), await complete(state)]).toEqual([true, false]);
});

it('names the member to Strava after the application', async () => {
  await authorizeStrava('anna');
  expect(query().getAll('state')).toEqual(['mobile-app', 'anna']);
});
