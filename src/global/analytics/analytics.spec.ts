/*
 * Checks what reaches the two analytics services and what is held back. The cloud half fakes the
 * firebase module, the service's functions and the stored preferences, so a test decides whether a
 * channel exists and then reads the calls it got. The product half runs the real code down to its
 * console fallback and reads console.debug. The map of preferences is not emptied between tests,
 * so those that count stored events rely on their order and on names of their own.
 */
import { Capacitor } from '@capacitor/core';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { healthIntegrationsStore } from '../../stores/health-integrations';
import { priceValue } from './ad-pixel';
import { identifySignedInUser, initAmplitude, logFirebaseEvent, logFirebaseEventOnce } from './analytics';
import { withoutSecrets } from './product-analytics';

/**
 * Hoisted, since the mock factories run before the imports and before ordinary constants exist.
 * The getter below reads the field at each access, which lets a test bring the service up halfway.
 */
const cloud = vi.hoisted(() => ({ analytics: undefined as (() => Promise<unknown>) | undefined }));
vi.mock('../cloud/firebase', () => ({
  get firebaseAnalytics() {
    return cloud.analytics;
  },
}));
const { logEvent, setDefaultEventParameters } = vi.hoisted(() => ({
  logEvent: vi.fn(),
  setDefaultEventParameters: vi.fn(),
}));
vi.mock('firebase/analytics', () => ({ logEvent, setDefaultEventParameters }));
const preferences = vi.hoisted(() => new Map<string, string>());
vi.mock('../../stores/preferences', () => ({
  getPreference: async (key: string) => preferences.get(key),
  setPreference: async (key: string, value: string) => void preferences.set(key, value),
}));

describe('cloud analytics', () => {
  beforeEach(() => {
    cloud.analytics = undefined;
    vi.clearAllMocks();
    vi.stubGlobal('location', { href: 'https://app.kavora.example/solera?lookupKey=abc' });
    vi.stubGlobal('document', { referrer: '' });
  });

  it('sees no secret of an address, neither in an event nor by itself', async () => {
    cloud.analytics = async () => 'service';
    logFirebaseEvent('page_view', { page: '/invite/4f2a' });
    // The event goes out only after a dynamic import and the service's promise, hence the wait.
    // The defaults are set just before logEvent, so they need no wait of their own.
    await vi.waitFor(() => expect(logEvent).toHaveBeenCalledWith('service', 'page_view', { page: '/invite/' }));
    expect(setDefaultEventParameters).toHaveBeenCalledWith({
      page_location: 'https://app.kavora.example/solera',
      page_referrer: '',
      page_title: 'Kavora',
    });
  });

  it('sends an event once a device, and tries again what nobody took', async () => {
    await logFirebaseEventOnce('kv_fa_welcome_goal', { goal: 'leaner' });
    // With no service logFirebaseEvent returns false, and nothing is stored that would block the
    // next attempt.
    expect(preferences.size).toBe(0);

    cloud.analytics = async () => 'service';
    await logFirebaseEventOnce('kv_fa_welcome_goal', { goal: 'leaner' });
    // Finds "true" under the event's name and stops, so the list of calls below holds one entry.
    await logFirebaseEventOnce('kv_fa_welcome_goal', { goal: 'leaner' });
    await vi.waitFor(() => expect(logEvent).toHaveBeenCalled());
    expect(logEvent.mock.calls).toEqual([['service', 'kv_fa_welcome_goal', { goal: 'leaner' }]]);
    expect(preferences.get('kv_fa_welcome_goal')).toBe('true');
  });

  it('takes nothing for sent that an older phone app cannot send', async () => {
    const isNative = vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
    onTestFinished(() => isNative.mockRestore());
    // Replaces the list of methods that the installed phone app announces: first one without
    // logEvent, then one with it.
    const install = (name: string) =>
      Object.assign(Capacitor, { PluginHeaders: [{ name: 'KavoraMobile', methods: [{ name }] }] });
    install('playAudio');
    await logFirebaseEventOnce('kv_fa_welcome_pt');
    expect(preferences.has('kv_fa_welcome_pt')).toBe(false);
    install('logEvent');
    await logFirebaseEventOnce('kv_fa_welcome_pt');
    expect(preferences.get('kv_fa_welcome_pt')).toBe('true');
  });

  it('survives a service that does not load', async () => {
    cloud.analytics = async () => {
      throw new Error('blocked');
    };
    // True means that a channel took the event, not that it arrived: the rejection comes later and
    // ends in a debug line.
    expect(logFirebaseEvent('kv_fa_workout_end')).toBe(true);
  });
});

describe('product analytics', () => {
  it.each([
    ['https://app.kavora.example/solera?id=7&key=abc#top', 'https://app.kavora.example/solera'],
    ['/subscribe?key=abc&utm_source=mail&utm_campaign=spring', '/subscribe?utm_source=mail&utm_campaign=spring'],
    ['https://app.kavora.example/invite/4f2a', 'https://app.kavora.example/invite/'],
    ['/redeem/WORKS/now?x', '/redeem/'],
    ['/organization/7/manage-members/invites', '/organization/7/manage-members/invites'],
    ['Ready? Go #1', 'Ready? Go #1'],
    [12, 12],
  ])('sees %j as %j', (value, seen) => {
    expect(withoutSecrets({ value, '[Amplitude] Page Title': 'Nia Moor' })).toEqual({ value: seen });
  });

  it('tells of a member only what is known', async () => {
    // Runs the idle callback at once. Product analytics waits for initAmplitude, and without that
    // start the first identify would never resolve.
    const requestIdleCallback = (callback: IdleRequestCallback) =>
      callback({ didTimeout: false, timeRemaining: () => 50 });
    vi.stubGlobal('requestIdleCallback', requestIdleCallback);
    vi.stubGlobal('window', { requestIdleCallback });
    const log = vi.spyOn(console, 'debug').mockImplementation(() => {});
    initAmplitude();
    const member = { uid: 'u1', emailVerified: null };
    await identifySignedInUser(member, undefined, { notifications: { notificationsPermission: 'denied' } } as never);
    // The null, the refused permission and the empty lists of integrations all become undefined
    // and are dropped, rather than sent as false. The call before this one logged the uid, so only
    // the last is compared.
    expect(log).toHaveBeenLastCalledWith('identify', { platform: 'web' });
    const granted = { notifications: { notificationsPermission: 'granted' } } as never;
    healthIntegrationsStore.writeEnabledIntegrations = ['apple-health'];
    healthIntegrationsStore.readEnabledIntegrations = ['apple-health'];
    await identifySignedInUser({ ...member, emailVerified: true }, 0.5e12, granted);
    expect(log).toHaveBeenLastCalledWith('identify', {
      sign_up_date: '1985-11-05T00:53:20.000Z',
      platform: 'web',
      email_verified: true,
      integration_health: true,
      integration_health_read: true,
      push_notification_granted: true,
    });
    vi.unstubAllGlobals();
    log.mockRestore();
  });
});

// An empty text needs its own row: Number('') is 0, which would pass for a free product if
// priceValue did not check the text as well.
it.each([
  ['$9.99', 9.99],
  ['59.99', 59.99],
  ['free', null],
  ['', null],
  [undefined, null],
])('the price %s is worth %s to the advertising pixel', (price, value) => {
  expect(priceValue(price)).toBe(value);
});
