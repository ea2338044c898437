/*
 * Checks which providers each platform offers and in which order a sign-in in a window takes its
 * steps. Firebase's popup, the backend call and the restart are mocks in one shared object, which
 * the tests inspect and steer. The last test counts restarts, so no test before it may cause one.
 */
import { expect, it, vi } from 'vitest';
import { GOOGLE, PERSONIFY_HEALTH, signInInWindow, signInProviders } from './sign-in-providers';

/**
 * Vitest moves the vi.mock calls above the imports, so what their factories use has to be hoisted
 * as well.
 */
const service = vi.hoisted(() => ({
  signInWithPopup: vi.fn(async () => ({
    user: { uid: 'anna' },
    _tokenResponse: { providerId: 'oidc.partner', oauthAccessToken: 'partner-token' },
  })),
  callCloudFunction: vi.fn(async () => {}),
  reloadApp: vi.fn(),
}));

vi.mock('firebase/auth', async (original) => ({ ...(await original()), signInWithPopup: service.signInWithPopup }));
vi.mock('../analytics/analytics', () => ({ trackEvent: vi.fn() }));
vi.mock('../cloud/call-cloud-function', () => ({ callCloudFunction: service.callCloudFunction }));
vi.mock('../cloud/firebase', () => ({ firebaseAuth: {} }));
vi.mock('../deployment/deployment', () => ({ isEmulatorPage: () => false }));
// PERSONIFY_HEALTH takes its id from this when its module loads: false gives
// "oidc.personify-pilot", hence the environment "pilot" expected below.
vi.mock('../environment/environment', () => ({ isProductionEnvironment: () => false }));
vi.mock('../environment/new-version', () => ({ reloadApp: service.reloadApp }));

it.each([
  ['web', false, 'Apple, Google, Facebook, Personify Health™'],
  ['web', true, 'Apple, Google, Facebook'],
  ['ios', true, 'Apple, Google, Facebook, Personify Health™'],
  ['android', false, 'Google, Facebook, Personify Health™'],
])('offers on %s (with an earlier account: %s) %s', (platform, isMerging, names) => {
  expect(signInProviders(platform, isMerging).map(({ name }) => name)).toEqual(names.split(', '));
});

it('opens the window before it waits for anything', async () => {
  const signingIn = signInInWindow(GOOGLE);
  // Nothing is awaited before this check, so a single await ahead of the popup in signInInWindow
  // would fail it.
  expect(service.signInWithPopup).toHaveBeenCalled();
  await signingIn;
});

it('restarts once the backend has answered about the partner’s access, even with a refusal', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  let refuse = () => {};
  // The call stays pending until refuse is called, which leaves time to see that no restart has
  // happened yet.
  service.callCloudFunction.mockReturnValueOnce(new Promise((_, reject) => (refuse = reject)));
  const signingIn = signInInWindow(PERSONIFY_HEALTH);
  await vi.waitFor(() =>
    expect(service.callCloudFunction).toHaveBeenCalledWith('personifyEnhanceUser', {
      token: 'partner-token',
      preassignedUid: 'anna',
      environment: 'pilot',
    }),
  );
  expect(service.reloadApp).not.toHaveBeenCalled();
  refuse();
  await signingIn;
  expect(service.reloadApp).toHaveBeenCalledOnce();
});
