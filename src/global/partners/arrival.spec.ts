/*
 * Checks the step chosen for somebody who arrives at a partner's sign-in: exchange the code, start
 * a sign-in of our own, wait or refuse. Each row gives only what differs from NOTHING, where
 * nobody is signed in and no code came.
 */
import { expect, it } from 'vitest';
import { type Arrival, stepAfterArrival } from './arrival';

const NOTHING: Arrival = {
  code: '',
  state: '',
  error: '',
  sentState: '',
  isSignedIn: false,
  isReturning: false,
  now: 9000,
};

// With `now` at 9000, "3-1000-s" and "2-8000-s" both start another sign-in, while "3-8000-s"
// waits: it takes the higher first number together with the later second one to stop.
it.each<[string, Partial<Arrival>, string]>([
  ['a code with our state', { code: 'c', state: 's', sentState: 's' }, 'exchange'],
  ['a code of a sign-in that the partner began', { code: 'c', sentState: 's' }, 'exchange'],
  ['a code without a state while somebody is signed in', { code: 'c', isSignedIn: true }, 'start'],
  ['another after they went back from the partner', { code: 'c', sentState: '3-1000-s', isSignedIn: true }, 'start'],
  ['another that a partner sends at once', { code: 'c', sentState: '2-8000-s', isSignedIn: true }, 'start'],
  [
    'one too many of a partner that keeps our states to itself',
    { code: 'c', sentState: '3-8000-s', isSignedIn: true },
    'wait',
  ],
  ['a code with our state for them', { code: 'c', state: 's', sentState: 's', isSignedIn: true }, 'exchange'],
  ['a code with another state', { code: 'c', state: 'x', sentState: 's', isReturning: true }, 'refuse'],
  ['a code with a state that nobody sent', { code: 'c', state: 'x' }, 'refuse'],
  ['a returning member', { isReturning: true }, 'start'],
  ['a returning member who cancelled', { isReturning: true, error: 'access_denied' }, 'wait'],
  ['a returning member who came back without an answer', { isReturning: true, sentState: 's' }, 'wait'],
  ['a first visit', {}, 'wait'],
])('%s', (_, arrival, step) => {
  expect(stepAfterArrival({ ...NOTHING, ...arrival })).toBe(step);
});
