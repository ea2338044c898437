/*
 * Checks the support chat's choice between widget and help site, its once-only events, the tagging
 * of members and the JSON requests beneath it. The modules around them are mocked, and a plain
 * object takes the place of the window. The chat looks for its widget at the time of each call, so
 * a test switches it on or off by setting one property on that object.
 */
import { Capacitor } from '@capacitor/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { requestJson } from '../http/request-json';
import { openHelpCenter, openSupportMessenger, trackSupportEventOnce } from './support-chat';
import { tagSupportContact } from './tag-support-contact';

/**
 * Vitest moves the mocks above the imports, where an ordinary constant would not be initialised
 * yet. Hoisting this object along with them lets their factories use it.
 */
const device = vi.hoisted(() => ({
  preferences: new Map<string, string>(),
  openInAppBrowser: vi.fn(async () => {}),
  showAddress: vi.fn(),
}));

vi.mock('../../stores/preferences', () => ({
  getPreference: async (key: string) => device.preferences.get(key),
  setPreference: async (key: string, value: string) => device.preferences.set(key, value),
}));
vi.mock('../environment/environment', () => ({ openInAppBrowser: device.openInAppBrowser }));
vi.mock('../analytics/analytics', () => ({ trackEvent: vi.fn() }));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: {} }));
// The space and the ampersand would break a query string that was put together without escaping.
vi.mock('../cloud/current-uid', () => ({ getCurrentUid: () => 'anna & ben' }));

vi.mock('../routing/go-to', () => ({ showAddress: device.showAddress }));

const page = { Intercom: undefined as ReturnType<typeof vi.fn> | undefined };

beforeEach(() => {
  page.Intercom = undefined;
  // This mock lives as long as the file, and the tests below count its calls from zero.
  device.openInAppBrowser.mockClear();
  vi.stubGlobal('window', page);
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('counts a once-only event when it was sent, not when it was tried', async () => {
  // Without a widget the event isn't taken, so no preference is stored and the name stays free for
  // the next try.
  await trackSupportEventOnce('first-swim');
  page.Intercom = vi.fn();
  // The first call notes the name before its first await, so the second finds it under way and
  // returns. That is why only the event with the minutes arrives.
  await Promise.all([trackSupportEventOnce('first-swim', { minutes: 20 }), trackSupportEventOnce('first-swim')]);
  // By now the name is no longer under way. It is the stored preference that stops this call.
  await trackSupportEventOnce('first-swim');
  expect(page.Intercom.mock.calls).toEqual([['trackEvent', 'first-swim', { minutes: 20 }]]);
});

it('opens the help site where there is no chat', async () => {
  await openSupportMessenger('feedback', 'Hello');
  expect(device.openInAppBrowser).toHaveBeenCalledOnce();
  expect(device.showAddress).not.toHaveBeenCalled();

  page.Intercom = vi.fn();
  await openSupportMessenger('feedback', 'Hello');
  expect(page.Intercom).toHaveBeenCalledWith('showNewMessage', 'Hello');
  expect(device.showAddress).toHaveBeenCalledWith('#feedback');
});

it('opens the help site in a phone app that was built without the chat', async () => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  // A native platform without the plugin counts as having no native chat, and the page has no
  // widget either, so both calls end at the help site.
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValue(false);
  await openSupportMessenger('contact-support');
  await openHelpCenter();
  expect(device.openInAppBrowser).toHaveBeenCalledTimes(2);
});

it('tags the member with any text, and goes on after a refusal', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // The mock records a call before it runs the function, so the length is 1 during the first
  // request: that one gets 500, the next 200.
  const send = vi.fn(async (_url: string) => new Response('', { status: send.mock.calls.length === 1 ? 500 : 200 }));
  vi.stubGlobal('fetch', send);
  await tagSupportContact(['steps & more', 'june']);
  expect(send.mock.calls.map(([url]) => new URL(url).searchParams.get('tag'))).toEqual(['steps & more', 'june']);
  expect(new URL(send.mock.calls[0][0]).searchParams.get('uid')).toBe('anna & ben');
});

it.each([
  ['JSON', new Response('{"valid":true}'), { valid: true }],
  ['text', new Response('fine'), 'fine'],
  ['nothing', new Response(null, { status: 204 }), ''],
])('answers %s', async (_, response, answer) => {
  vi.stubGlobal('fetch', async () => response);
  expect(await requestJson({ method: 'GET', url: '/coupon' })).toEqual(answer);
});

it.each([
  ['a refusal', async () => new Response('', { status: 404, statusText: 'Not Found' }), 404, 'Not Found'],
  ['a missing network', () => Promise.reject(new TypeError('Failed to fetch')), 0, ''],
])('rejects after %s', async (_, fetch, status, statusText) => {
  vi.stubGlobal('fetch', fetch);
  await expect(requestJson({ method: 'GET', url: '/coupon' })).rejects.toEqual({ status, statusText });
});
