/*
 * Checks how access gained while a page is open is told from access that was there before, and
 * when a finished purchase opens the success page. The first table plays states through a Redux
 * store and compares the callbacks; the second swaps the state during a purchase and counts page
 * openings.
 */
import { createStore } from 'redux';
import { expect, it, vi } from 'vitest';
import { pushPage } from '../../../global/routing/go-to';
import { appStore } from '../../../stores/app-store';
import { leadOnAfter, onAccessGained } from './access-watch';

vi.mock('../../../global/routing/go-to', () => ({ pushPage: vi.fn() }));

const visitor = { user: { userLoaded: false }, subscription: { status: null } };
/** As the device remembers it. */
const stored = { user: { userLoaded: false }, subscription: { status: 'none' } };
/**
 * No member record is loaded here, so the watch goes by `isJustPaid` alone.
 */
const justPaid = { user: { userLoaded: false }, subscription: { status: 'active', isJustPaid: true } };
const withStatus = (status: string) => ({ user: { userLoaded: true }, subscription: { status } });

it.each([
  ['was bought', [withStatus('none'), withStatus('active')], 'gained'],
  ['is bought after a late record', [stored, withStatus('expired'), withStatus('active')], 'gained'],
  ['is bought before the record, which comes later', [stored, justPaid, withStatus('active')], 'gained'],
  ['was there, and its record came late', [stored, withStatus('active')], 'had'],
  ['a visitor signs in to', [visitor, withStatus('active')], 'had'],
  ['is bought after a sign-in', [visitor, withStatus('none'), withStatus('active')], 'gained'],
  ['was there and known', [withStatus('active'), withStatus('expiring')], undefined],
  ['ends', [withStatus('active'), withStatus('expired')], undefined],
])('access that %s', (_name, [first, ...later], heard) => {
  // Each action brings a whole new state. Redux's own first action brings none, so `first` stays.
  const store = createStore((state: object = first, action: { type: string; state?: object }) => action.state ?? state);
  appStore.setStore(store as never);
  const told: string[] = [];
  onAccessGained(
    () => told.push('gained'),
    () => told.push('had'),
  );
  for (const state of later) store.dispatch({ type: 'record', state });
  expect(told).toEqual(heard ? [heard] : []);
});

it.each([
  ['turns out to have access while buying', withStatus('expiring'), true, 1],
  ['has access already and cancels', withStatus('active'), false, 0],
  ['gets access by it, as the watch hears', justPaid, true, 0],
])('somebody who %s', async (_name, outcome, isBought, times) => {
  // The rows share this mock, and their calls would add up.
  vi.mocked(pushPage).mockClear();
  let state: object = visitor;
  appStore.setStore({ getState: () => state } as never);
  // With no `ion-nav` around the page, the success page goes through `pushPage`, which is what
  // gets counted.
  await leadOnAfter({ closest: () => null } as unknown as Element, async () => {
    state = outcome;
    return isBought;
  });
  expect(pushPage).toHaveBeenCalledTimes(times);
});
