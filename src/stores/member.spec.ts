/*
 * Leads whenMemberKnown through sequences of sign-in states and counts its calls. Each moment sets
 * the mocked uid, puts in a stub store and then runs the subscribed listener by hand.
 */
import { expect, it, vi } from 'vitest';
import { appStore } from './app-store';
import { whenMemberKnown } from './member';

const auth = vi.hoisted(() => ({ uid: undefined as string | undefined }));
vi.mock('../global/cloud/current-uid', () => ({ getCurrentUid: () => auth.uid }));

/** What happens one after the other: who is signed in, whether that is known, and whether their record has come. */
type Moment = [uid: string | undefined, authLoaded: boolean, userLoaded: boolean];

// In the visitor case the second moment settles the wait on no uid, so sam's record in the fourth
// ends it without a call.
it.each<[what: string, moments: Moment[], calls: number]>([
  ['the record is there', [['sam', true, true]], 1],
  [
    'begun before the sign-in was known',
    [
      [undefined, false, false],
      ['sam', false, false],
      ['sam', true, true],
    ],
    1,
  ],
  [
    'a visitor signs in',
    [
      [undefined, false, false],
      [undefined, true, false],
      ['sam', true, false],
      ['sam', true, true],
    ],
    0,
  ],
  [
    'somebody else comes',
    [
      ['sam', true, false],
      ['robin', true, true],
    ],
    0,
  ],
])('hands over the record once, and never somebody else’s: %s', (_, moments, calls) => {
  // Kept outside the stub stores, so that a subscription made on the first outlasts each later
  // setStore.
  let listener = () => {};
  const subscribe = (look: () => void) => {
    listener = look;
    return () => {
      listener = () => {};
    };
  };
  const show = ([uid, authLoaded, userLoaded]: Moment) => {
    auth.uid = uid;
    appStore.setStore({ getState: () => ({ auth: { authLoaded }, user: { userLoaded } }), subscribe } as never);
    listener();
  };
  const use = vi.fn();
  // The first state must stand before the wait begins, because followState doesn't subscribe
  // without one.
  show(moments[0]);
  whenMemberKnown(use);
  for (const moment of moments.slice(1)) show(moment);
  expect(use).toHaveBeenCalledTimes(calls);
});
