/*
 * Checks which services are named and in what order, first by their tokens, then with the health
 * platform added through the store.
 */
import { expect, it, vi } from 'vitest';
import { initialUserState } from '../../reducers/user';
import { healthIntegrationsStore } from '../../stores/health-integrations';
import { connectedIntegrationsText } from './connected-integrations';

vi.mock('../environment/device', () => ({ healthPlatformName: () => 'apple-health' }));
vi.mock('../../stores/preferences', () => ({ setPreference: async () => {} }));

it('names the services that logs go to', () => {
  const user = {
    ...initialUserState(),
    integrations: { fitbit: { access_token: 'a' }, myFitnessPal: { accessToken: 'b' }, strava: {} },
  };
  // Strava has an entry but no token, so it is left out. The order is the function's own, not that
  // of the object.
  expect(connectedIntegrationsText({ user })).toBe('mfp, fitbit');
  healthIntegrationsStore.availableIntegrations = ['apple-health'];
  healthIntegrationsStore.writeEnabledIntegrations = ['apple-health'];
  expect(connectedIntegrationsText({ user })).toBe('mfp, fitbit, apple-health');
});
