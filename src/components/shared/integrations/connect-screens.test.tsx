/*
 * Exercises the connect modal and the page of devices with the phone, the services, the toasts and
 * the dialogs mocked. Each test first describes the member with `signIn` and the device with
 * `setHealth`, then renders, taps by visible text and checks the store, the mocks or the text on
 * screen. `beforeEach` provides the defaults: questions are confirmed, loading runs its work, and
 * nothing is available or connected. A test that needs another start calls the two helpers again
 * before it renders.
 */
import { Capacitor } from '@capacitor/core';
import { beforeEach, describe, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { detectHealthIntegrations, syncHealthData } from '../../../global/health/health-sync';
import { deauthorizeStrava } from '../../../global/integrations/service-links';
import { reportAnswer } from '../../../global/onboarding/flow';
import { showErrorToast, showToast } from '../../../global/toast/toast';
import { confirmAction } from '../../../global/ui/alert';
import { whileLoading } from '../../../global/ui/loading';
import { closeModal } from '../../../global/ui/modals';
import type { UserIntegrations } from '../../../global/user-doc/user-doc';
import { saveUserIntegrations } from '../../../global/user-doc/user-doc-writes';
import { initialAuthState } from '../../../reducers/auth';
import { initialUserState } from '../../../reducers/user';
import { appStore } from '../../../stores/app-store';
import { healthIntegrationsStore } from '../../../stores/health-integrations';
import { startTestStore } from '../../../stores/testing/test-store';
import '../../pages/kv-connect-devices-page/kv-connect-devices-page';
import '../recommendations/kv-question/kv-question';
import './kv-connect-service-modal/kv-connect-service-modal';

/**
 * Vitest moves `vi.mock` above the imports, so what a factory uses has to be created by
 * `vi.hoisted` to exist in time.
 */
const phone = vi.hoisted(() => ({ requestHealthPermissions: vi.fn(), disconnectHealth: vi.fn(async () => {}) }));
vi.mock('../../../global/native/kavora-mobile', () => ({ KavoraMobile: phone, phoneOffers: () => true }));
// Without a factory every exported function becomes a mock that returns undefined. Tests that need
// an answer from one set it themselves.
vi.mock('../../../global/onboarding/flow');
vi.mock('../../../global/health/health-sync');
vi.mock('../../../global/integrations/service-links');
vi.mock('../../../global/routing/go-to');
vi.mock('../../../global/toast/toast');
vi.mock('../../../global/ui/alert');
vi.mock('../../../global/ui/loading');
vi.mock('../../../global/ui/modals');
vi.mock('../../../global/user-doc/user-doc-writes');

/**
 * The account is spread from the initial state, so only the step source differs from that of a new
 * member.
 */
function signIn(integrations: UserIntegrations = {}, stepSource: string | null = null) {
  startTestStore({
    auth: { user: { ...initialAuthState().user, uid: 'anna' } },
    user: { integrations, account: { ...initialUserState().account, stepSource } },
  });
}

/**
 * A function, because a value taken once would still show the state before an action.
 */
const member = () => appStore.getState()!.user;

/**
 * Part of the text is enough, and the first match wins: 'IMPORT_WORKOUTS' finds the switch whose
 * label goes on with '_FROM_HEALTH'.
 */
const labelled = (root: Element, tag: string, text: string) =>
  [...root.querySelectorAll<HTMLElement>(tag)].find((part) => part.textContent?.includes(text));

async function openScreen(service: string) {
  // With `displayManualSync` the import and step switches are rendered too, which the tests turn.
  const { root, waitForChanges } = await render(<kv-connect-service-modal service={service} displayManualSync />);
  return {
    root,
    waitForChanges,
    shows: (text: string) => expect.poll(() => root.textContent).toContain(text),
    tap: (text: string) => labelled(root, 'ion-button', text)!.click(),
    async turn(text: string, checked: boolean) {
      // Sends the event itself, with `detail.checked` as the one field the handler reads. The
      // toggle is not tapped, so what it shows afterwards comes from the store or the modal's
      // state.
      labelled(root, 'ion-toggle', text)!.dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
      await waitForChanges();
    },
  };
}

/**
 * What the device has and what the member has enabled are set apart, so a platform can be enabled
 * and yet no longer available. Enabled here means both directions, reading and writing.
 */
function setHealth(available: string[], enabled: string[] = []) {
  healthIntegrationsStore.availableIntegrations = available;
  healthIntegrationsStore.readEnabledIntegrations = enabled;
  healthIntegrationsStore.writeEnabledIntegrations = enabled;
}

beforeEach(() => {
  // Restoring undoes the spy on the platform, and clearing drops the recorded calls, so that
  // `toHaveBeenCalledOnce` counts within one test. The defaults come afterwards, where neither can
  // remove them.
  vi.restoreAllMocks();
  vi.clearAllMocks();
  vi.mocked(confirmAction).mockResolvedValue(true);
  // A bare mock would never call the work it is given, and no sync would take place.
  vi.mocked(whileLoading).mockImplementation(async (work) => work());
  setHealth([]);
  signIn();
});

describe('the connect screen', () => {
  it('connects a health platform once the member permits it, and says what the phone objects to', async () => {
    setHealth(['apple-health']);
    const screen = await openScreen('apple-health');
    // The phone rejects with a plain object instead of an `Error`; its `error` text has to reach
    // the toast. Only the first request fails.
    phone.requestHealthPermissions.mockRejectedValueOnce({ error: 'Health is locked' });
    screen.tap('CONNECT_WITH');
    await expect.poll(() => vi.mocked(showToast).mock.lastCall?.[0].message).toBe('Health is locked');
    await screen.waitForChanges();
    // A refused permission must leave nothing enabled behind.
    expect(healthIntegrationsStore.writeEnabledIntegrations).toEqual([]);

    phone.requestHealthPermissions.mockResolvedValue({ success: true });
    screen.tap('CONNECT_WITH');
    // This tap comes while the first is still at work and must be dropped, which the single sync
    // below proves.
    screen.tap('CONNECT_WITH');
    await screen.shows('START_MANUAL_SYNC');
    expect(syncHealthData).toHaveBeenCalledOnce();
    // The sync is handed a member whose steps already come from the new platform, so the source
    // has to be set before the sync starts.
    expect(vi.mocked(syncHealthData).mock.lastCall?.[0].account.stepSource).toBe('apple-health');

    await screen.turn('IMPORT_WORKOUTS', false);
    // Turning the import off ends reading only; writing to the platform stays enabled.
    expect(healthIntegrationsStore.readEnabledIntegrations).toEqual([]);
    expect(healthIntegrationsStore.writeEnabledIntegrations).toEqual(['apple-health']);
  });

  // Each row gives the sync's outcome and whether it counts as success. A sync that resolves to
  // false has to be reported as an error, just like one that rejects.
  it.each([
    ['goes through', () => Promise.resolve(true), true],
    ['leaves workouts behind', () => Promise.resolve(false), false],
    ['fails', () => Promise.reject(new Error('unreadable')), false],
  ])('tells the truth of a sync that %s', async (_name, sync, isSuccess) => {
    setHealth(['health-connect'], ['health-connect']);
    vi.mocked(syncHealthData).mockImplementationOnce(sync);
    (await openScreen('health-connect')).tap('START_MANUAL_SYNC');
    // Both toasts are checked, since showing success and error together would also be wrong.
    const [said, unsaid] = isSuccess ? [showToast, showErrorToast] : [showErrorToast, showToast];
    await expect.poll(() => said).toHaveBeenCalledOnce();
    expect(unsaid).not.toHaveBeenCalled();
    expect(detectHealthIntegrations).toHaveBeenCalledOnce();
  });

  it.each([
    ['apple-health', 'fitbit'],
    ['fitbit', 'apple-health'],
  ])('unlinks %s, after which no steps are counted, also not those of %s', async (service, before) => {
    setHealth(['apple-health'], ['apple-health']);
    // Steps come from the other service at the start. Unlinking clears the source all the same,
    // rather than leaving that one counting.
    signIn({ fitbit: { access_token: 'token' } }, before);
    const screen = await openScreen(service);
    screen.tap('DISCONNECT');
    await screen.shows('CONNECT_WITH');
    expect(member().account.stepSource).toBe(null);
  });

  it('unlinks a platform that the device no longer has', async () => {
    // The platform is enabled but not available, so it isn't connected; the button to unlink must
    // be there even so, and must empty both lists.
    setHealth([], ['apple-health']);
    const screen = await openScreen('apple-health');
    screen.tap('DISCONNECT');
    await expect.poll(() => healthIntegrationsStore.readEnabledIntegrations).toEqual([]);
    expect(healthIntegrationsStore.writeEnabledIntegrations).toEqual([]);
  });

  it('writes a switch of Fitbit without the token, and stays connected', async () => {
    signIn({ fitbit: { access_token: 'token', readWorkoutsFrom: true } });
    await (await openScreen('fitbit')).turn('SEND_WORKOUTS', true);
    // Only the changed field is saved, so the token isn't sent along. The store, checked next,
    // merges that field into what it had.
    expect(saveUserIntegrations).toHaveBeenCalledExactlyOnceWith({ fitbit: { writeWorkoutsTo: true } });
    expect(member().integrations.fitbit).toEqual({
      access_token: 'token',
      readWorkoutsFrom: true,
      writeWorkoutsTo: true,
    });
  });

  it('lets a Fitbit that lost its token be connected again or unlinked', async () => {
    // Settings remain but the access token is missing. Both buttons have to be offered, and
    // unlinking removes the leftover setting as well.
    signIn({ fitbit: { writeWorkoutsTo: true } });
    const screen = await openScreen('fitbit');
    await screen.shows('CONNECT_WITH');
    screen.tap('DISCONNECT');
    await expect.poll(() => member().integrations.fitbit).toEqual({});
  });

  it('leaves Strava’s switch to the opener, whichever back button closes it', async () => {
    signIn({ strava: { accessToken: 'token' } });
    const screen = await openScreen('strava');
    await screen.turn('SEND_WORKOUTS', false);
    // Turning the switch off only notes the wish in the modal; nothing is saved yet.
    expect(saveUserIntegrations).not.toHaveBeenCalled();
    screen.root.dispatchEvent(new CustomEvent('kvBack'));
    // The event of another back button has to give the same answer as the modal's own, with the
    // wish to disconnect in it.
    expect(closeModal).toHaveBeenLastCalledWith(screen.root, { service: 'strava', disconnectOnClose: true });

    // Strava can't be reached, yet the screen must go on to show the service as unlinked.
    vi.mocked(deauthorizeStrava).mockRejectedValueOnce(new Error('offline'));
    screen.tap('DISCONNECT');
    await screen.shows('CONNECT_WITH');
    expect(deauthorizeStrava).toHaveBeenCalledWith('token');
  });
});

describe('the list of devices', () => {
  // Each pattern is anchored and matches a whole row: the name, then its note, then its state,
  // with nothing between them. The last Android cases differ only in availability: enabled alone
  // shows the note on wearables, and CONNECTED appears once the platform is also available.
  it.each([
    ['web', [], [], [/^Fitbit$/, /OPEN_THE_MOBILE_APP/]],
    ['android', [], [], [/^Health ConnectGO_TO_PLAY_STORE$/, /^Fitbit$/]],
    ['android', [], ['health-connect'], [/^Health ConnectINCLUDES_GOOGLE_WEARABLES$/, /^Fitbit$/]],
    [
      'android',
      ['health-connect'],
      ['health-connect'],
      [/^Health ConnectINCLUDES_GOOGLE_WEARABLESCONNECTED$/, /^Fitbit$/],
    ],
    ['ios', ['apple-health'], ['apple-health'], [/^Apple HealthINCLUDES_APPLE_WEARABLESCONNECTED$/, /^Fitbit$/]],
  ])('on %s with %j, where %j is enabled', async (platform, available, enabled, rows) => {
    vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
    setHealth(available, enabled);
    const { root } = await render(<kv-connect-devices-page />);
    const texts = [...root.querySelectorAll('ion-item')].map((row) => row.textContent);
    // Comparing whole lists also checks the order and that there is no further row.
    expect(texts).toEqual(rows.map((row) => expect.stringMatching(row)));
  });

  it('gives analytics the names of the services, never their tokens', async () => {
    // Strava has an entry but a null token, so it doesn't count as connected and its name is left
    // out of the answer.
    signIn({ fitbit: { access_token: 'SECRET' }, strava: { accessToken: null } });
    const { root } = await render(<kv-connect-devices-page onboardingFlow />);
    labelled(root, 'ion-button', 'NEXT')!.click();
    expect(reportAnswer).toHaveBeenCalledWith(true, 'connect_devices', { integrations: 'fitbit' });
  });
});
