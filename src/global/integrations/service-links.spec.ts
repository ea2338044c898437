import { beforeEach, expect, it, vi } from 'vitest';
import { deployment } from '../deployment/deployment';
import { authorizeFitbit, authorizeStrava } from './service-links';

const page = vi.hoisted(() => ({ fitbitRedirectUri: '', open: vi.fn() }));
vi.mock('../environment/environment', () => ({ openInAppBrowser: page.open }));
vi.mock('../environment/single-sign-on', () => page);

const query = () => new URL(page.open.mock.lastCall?.[0]).searchParams;
const { productionClientId, testClientId } = deployment.fitnessServices.fitbit;

beforeEach(() => vi.clearAllMocks());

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
    state: 'anna',
  });
});

it('names the member to Strava after the application', async () => {
  await authorizeStrava('anna');
  expect(query().getAll('state')).toEqual(['mobile-app', 'anna']);
});
