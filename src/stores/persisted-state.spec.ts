import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ActionType } from '../reducers/action-types';
import { initialLocalSettingsState } from '../reducers/local-settings';
import { initialUserState } from '../reducers/user';
import { configureAppStore } from './configure-app-store';
import { addHealthIntegration, healthIntegrationsStore, removeHealthIntegration } from './health-integrations';
import { loadAppState, saveAppState } from './persisted-state';
import { loadPersistedStoreKeys } from './persisted-store';

const device = vi.hoisted(() => ({ platform: 'web', stored: new Map<string, string>() }));

vi.mock('@capacitor/core', async (original) => {
  const { Capacitor, ...core } = await original<typeof import('@capacitor/core')>();
  return {
    ...core,
    Capacitor: { ...Capacitor, getPlatform: () => device.platform, isNativePlatform: () => device.platform !== 'web' },
  };
});
vi.mock('@capacitor/preferences', () => ({
  Preferences: {
    get: async ({ key }: { key: string }) => ({ value: device.stored.get(key) ?? null }),
    set: vi.fn(async ({ key, value }: { key: string; value: string }) => {
      device.stored.set(key, value);
    }),
  },
}));

const store = (state: object) => device.stored.set('kv:state', JSON.stringify(state));

beforeEach(() => {
  device.platform = 'web';
  device.stored.clear();
  Object.assign(healthIntegrationsStore, {
    availableIntegrations: [],
    writeEnabledIntegrations: [],
    readEnabledIntegrations: [],
  });
});
afterEach(() => vi.restoreAllMocks());

describe('the stored state', () => {
  it('is nothing at the first start', async () => {
    const error = vi.spyOn(console, 'error');
    expect(await loadAppState()).toBeUndefined();
    expect(error).not.toHaveBeenCalled();
  });

  it.each(['{"user":', 'null', '7'])('that reads %s never stops the start', async (text) => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    device.stored.set('kv:state', text);
    expect(await loadAppState()).toBeUndefined();
    expect(error).toHaveBeenCalledWith('error loading stored state', expect.anything());
  });

  it('comes back with what later versions added', async () => {
    const user = { ...initialUserState(), userLoaded: true, userJustSignedUp: true, userProfilePhotoUploading: true };
    store({ localSettings: { volume: 30, musicVolume: 0 }, user });
    const state = await loadAppState();
    expect(state?.localSettings).toEqual({
      ...initialLocalSettingsState(),
      volume: 30,
      musicVolume: 40,
      myKavora: 'calendar',
    });
    expect(state?.user).toEqual(initialUserState());
  });

  it.each([{}, { integrations: null, profile: 7, favorites: {} }])('completes a member stored as %j', async (user) => {
    store({ user });
    expect((await loadAppState())?.user).toEqual(initialUserState());
  });

  it.each([
    ['ios', ['apple-health'], false],
    ['android', ['google-fit'], false],
    ['web', [], true],
  ])('hands old health choices over on %s', async (platform, integrations, flag) => {
    device.platform = platform;
    store({ health: { healthWriteEnabled: true, healthReadEnabled: true } });
    const state = await loadAppState();
    expect(healthIntegrationsStore.writeEnabledIntegrations).toEqual(integrations);
    expect(healthIntegrationsStore.readEnabledIntegrations).toEqual(integrations);
    expect(state?.health).toMatchObject({ healthWriteEnabled: flag, healthReadEnabled: flag });
  });

  it('starts the store where it ended, with every missing or damaged slice anew', async () => {
    store({ localSettings: { ...initialLocalSettingsState(), volume: 30 }, user: null, auth: null });
    const state = (await configureAppStore(await loadAppState())).getState();
    expect(state.localSettings.volume).toBe(30);
    expect(state.user.userLoaded).toBe(false);
    expect(Object.keys(state)).toHaveLength(22);
  });
});

describe('saving the state', () => {
  const saved = () => new Promise((resolve) => setTimeout(resolve));
  const writes = async () => {
    const { Preferences } = await import('@capacitor/preferences');
    return vi.mocked(Preferences.set).mock.calls.filter(([{ key }]) => key === 'kv:state').length;
  };

  it('writes when a stored slice changed, and not for every second of a workout', async () => {
    const { dispatch, getState, subscribe } = await configureAppStore();
    subscribe(() => saveAppState(getState()));
    dispatch({ type: ActionType.SET_VOLUME, volume: 10 });
    dispatch({ type: ActionType.SET_ROUTE_DETAIL, routeDetail: { from: null, to: '/workouts' } });
    await saved();
    const before = await writes();

    dispatch({ type: ActionType.SET_ROUTE_DETAIL, routeDetail: { from: '/workouts', to: '/plans' } });
    dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState: { isPlaying: true } });
    await saved();
    expect(await writes()).toBe(before);

    dispatch({ type: ActionType.SET_VOLUME, volume: 20 });
    await saved();
    expect(await writes()).toBe(before + 1);
    const stored = JSON.parse(device.stored.get('kv:state') ?? '');
    expect(Object.keys(stored)).toEqual(['health', 'localSettings', 'notifications', 'plans', 'subscription', 'user']);
    expect(stored.localSettings.volume).toBe(20);
  });

  it('leaves what another tab has set on this device meanwhile', async () => {
    const { dispatch, getState } = await configureAppStore();
    await saveAppState(getState());
    const inOtherTab = { ...getState().localSettings, muted: true, dismissedPtDisclaimer: true };
    store({ ...JSON.parse(device.stored.get('kv:state')!), localSettings: inOtherTab });

    dispatch({ type: ActionType.SET_VOLUME, volume: 35 });
    await saveAppState(getState());
    expect((await loadAppState())?.localSettings).toEqual({ ...inOtherTab, volume: 35 });
  });

  it('tries again after a failure', async () => {
    const { Preferences } = await import('@capacitor/preferences');
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { dispatch, getState } = await configureAppStore();
    dispatch({ type: ActionType.SET_VOLUME, volume: 55 });
    vi.mocked(Preferences.set).mockRejectedValueOnce(new Error('no space left'));
    await saveAppState(getState());
    await saveAppState(getState());
    expect(device.stored.get('kv:state')).toContain('"volume":55');
  });
});

describe('the health integrations', () => {
  it('are stored once each and come back', async () => {
    addHealthIntegration('writeEnabledIntegrations', 'apple-health');
    addHealthIntegration('writeEnabledIntegrations', 'apple-health');
    expect(device.stored.get('writeEnabledIntegrations')).toBe('["apple-health"]');

    device.stored.set('writeEnabledIntegrations', '["fitbit"]');
    device.stored.set('readEnabledIntegrations', 'broken');
    device.stored.set('availableIntegrations', 'null');
    vi.spyOn(console, 'error').mockImplementation(() => {});
    await loadPersistedStoreKeys(healthIntegrationsStore);
    expect(healthIntegrationsStore).toMatchObject({
      writeEnabledIntegrations: ['fitbit'],
      readEnabledIntegrations: [],
      availableIntegrations: [],
    });
  });

  it('take part in the sync, except for the old platform', () => {
    addHealthIntegration('readEnabledIntegrations', 'google-fit');
    expect(healthIntegrationsStore.hasHealthSyncIntegrations).toBe(false);
    addHealthIntegration('readEnabledIntegrations', 'fitbit');
    expect(healthIntegrationsStore.hasHealthSyncIntegrations).toBe(true);
    removeHealthIntegration('readEnabledIntegrations', 'fitbit');
    expect(healthIntegrationsStore.hasHealthSyncIntegrations).toBe(false);
  });
});
