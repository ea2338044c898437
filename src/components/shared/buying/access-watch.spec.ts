import { createStore } from 'redux';
import { expect, it, vi } from 'vitest';
import { appStore } from '../../../stores/app-store';
import { onAccessGained } from './access-watch';

vi.mock('../../../global/routing/go-to', () => ({ pushPage: vi.fn() }));
const currentAddress = vi.hoisted(() => vi.fn());
vi.mock('../../../global/routing/history-entries', () => ({ currentAddress }));

const visitor = { auth: { authLoaded: true, isAuthenticated: false } };
const unknown = { user: { userLoaded: false }, subscription: { subscriptionLoaded: true, status: 'none' } };
const withStatus = (status: string) => ({
  user: { userLoaded: true },
  subscription: { subscriptionLoaded: true, status },
});

it.each([
  ['was bought', [withStatus('none'), withStatus('active')], 'gained'],
  ['is bought after a late record', [unknown, withStatus('expired'), withStatus('active')], 'gained'],
  ['was there, and its record came late', [unknown, withStatus('active')], 'had'],
  ['a visitor signs in to', [visitor, withStatus('active')], 'signed in'],
  ['is bought after a sign-in', [visitor, withStatus('none'), withStatus('active')], 'gained'],
  ['was there and known', [withStatus('active'), withStatus('active')], undefined],
  ['ends', [withStatus('active'), withStatus('expired')], undefined],
])('access that %s', (name, [first, ...later], heard) => {
  currentAddress.mockReturnValue(name);
  const store = createStore((state: object = first, action: { type: string; state?: object }) => action.state ?? state);
  appStore.setStore(store as never);
  const told: string[] = [];
  onAccessGained(
    () => told.push('gained'),
    (hasSignedIn) => told.push(hasSignedIn ? 'signed in' : 'had'),
  );
  for (const state of later) store.dispatch({ type: 'record', state });
  expect(told).toEqual(heard ? [heard] : []);
});

it('hears of a sign-in on the page that takes the place of the visitor’s own, but on no other', () => {
  const store = createStore(
    (state: object = visitor, action: { type: string; state?: object }) => action.state ?? state,
  );
  appStore.setStore(store as never);
  currentAddress.mockReturnValue('/promo/spring');
  onAccessGained(() => {})?.();
  store.dispatch({ type: 'record', state: unknown });

  const hadAccess = vi.fn();
  onAccessGained(() => {}, hadAccess);
  store.dispatch({ type: 'record', state: withStatus('active') });
  expect(hadAccess).toHaveBeenLastCalledWith(true);

  store.dispatch({ type: 'record', state: unknown });
  currentAddress.mockReturnValue('/subscribe');
  onAccessGained(() => {}, hadAccess);
  store.dispatch({ type: 'record', state: withStatus('active') });
  expect(hadAccess).toHaveBeenLastCalledWith(false);
});
