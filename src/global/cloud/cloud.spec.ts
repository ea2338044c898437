/*
 * Checks two rules about the signed-in member: which name stands for the way of signing in, and
 * when a listener is started or stopped as members change.
 */
import { expect, it, vi } from 'vitest';
import { getSignInProvider } from './device-services';
import { createMemberListener } from './member-listener';

/**
 * Hoisted because the mock's factory needs it before the ordinary constants of this module exist.
 */
const auth = vi.hoisted(() => ({ currentUser: { uid: 'anna' } }));
vi.mock('./firebase', () => ({ firebaseAuth: auth }));

it.each([
  ['clever:7', ['password'], 'clever'],
  ['virgin-pulse:7', [], 'virgin-pulse'],
  ['solera:7', ['password'], 'email'],
  ['solera:7', [], 'solera'],
  ['7', ['google.com', 'password'], 'google'],
  ['7', ['saml.city'], 'saml.city'],
  ['7', [], 'kavora'],
])('an account %s with the providers %j signs in with %s', (uid, providers, name) => {
  const providerData = providers.map((providerId) => ({ providerId }));
  expect(getSignInProvider({ uid, providerData })).toBe(name);
});

it('never shows one member what belongs to another', () => {
  const switchListener = createMemberListener();
  const stop = vi.fn();
  const start = vi.fn(() => stop);
  switchListener(true, start);
  switchListener(true, start);
  expect(start).toHaveBeenCalledOnce();

  auth.currentUser = { uid: 'ben' };
  switchListener(true, start);
  expect(stop).toHaveBeenCalledOnce();
  expect(start).toHaveBeenCalledTimes(2);
  // Only the first of these ends anything: one stop for the change of member and one here make
  // two.
  switchListener(false);
  switchListener(false);
  expect(stop).toHaveBeenCalledTimes(2);
});
