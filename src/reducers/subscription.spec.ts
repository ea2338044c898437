/*
 * Checks the subscription slice from the outside: records, payments, routes and user documents go
 * through the reducer, and the resulting access, paywall flags and texts are compared. The two
 * free-workout rules are also tested directly. Most cases start from one of two signed-in states,
 * which differ in whether a status is known. The clock and the phrases are set before each test,
 * because the reducer reads both while it builds its texts.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { setClock } from '../global/clock/clock';
import type { CurrentAccountStatus } from '../global/purchases/account-status';
import type { PaymentPlan } from '../global/purchases/payment-plan';
import { phraseStore } from '../global/translations/translate';
import { ActionType } from './action-types';
import { initialSubscriptionState, type SubscriptionState, subscriptionReducer } from './subscription';
import { canPlayWorkoutFor, freeWorkoutsLeft, shouldShowPaywallFor } from './subscription-rules';

const DAY = 24 * 60 * 60 * 1000;
/**
 * Months count from 0, so this is noon on May 1st, local time. Noon keeps the date ten days on at
 * May 11th even if the clocks shift by an hour in between.
 */
const NOW = new Date(2024, 4, 1, 12).getTime();

/**
 * Signed in, but status is still null, so accessOf answers 'unknown'.
 */
const newcomer = { ...initialSubscriptionState(), isAuthenticated: true };
/**
 * With the status 'none' accessOf answers 'none', so the paywall rules apply instead of the
 * lenient answer for an unknown status.
 */
const member: SubscriptionState = { ...newcomer, status: 'none' };

/**
 * Goes through the reducer, not straight to the rules, so the merge into the old state is tested
 * as well.
 */
const withStatus = (subscription: Partial<CurrentAccountStatus>, state = member) =>
  subscriptionReducer(state, { type: ActionType.SET_SUBSCRIPTION, subscription });

beforeEach(() => {
  // showExpiringSoon compares the end with now(), so the time has to stand still.
  setClock(() => NOW);
  // These are the phrases whose wording the tests compare.
  phraseStore.extend({
    SUBSCRIPTION_AUTO_RENEW_ON: 'Renews on %{date}',
    SUBSCRIPTION_ACTIVE_ORG: 'Provided by your organization',
    SUBSCRIPTION_WILL_EXPIRE_ON: 'Ends on %{date}',
    SUBSCRIPTION_EXPIRED_ON: 'Ended on %{date}',
  });
});
afterEach(() => setClock());

describe('free workouts', () => {
  // A limit below 1 or null counts as 1, so [0, 0] leaves 1 and [1, 0] leaves 0. Use beyond the
  // limit stops at 0: 3 - 5 gives 0, not -2.
  it.each([
    [0, 3, 3],
    [2, 3, 1],
    [5, 3, 0],
    [0, 0, 1],
    [0, null, 1],
    [1, 0, 0],
  ])('%i used of a limit of %s leaves %i', (count, limit, left) => {
    expect(freeWorkoutsLeft(count, limit)).toBe(left);
  });

  // The last two rows show where the rules part: with one left the paywall shows and the workout
  // still plays, with none left it is locked as well.
  it.each([
    { situation: 'signed out', args: [false, false, false, 0], paywall: false, play: true },
    { situation: 'with access', args: [true, true, false, 0], paywall: false, play: true },
    { situation: 'a free page', args: [true, false, true, 0], paywall: false, play: true },
    { situation: 'several free workouts left', args: [true, false, false, 3], paywall: false, play: true },
    { situation: 'the last free workout', args: [true, false, false, 1], paywall: true, play: true },
    { situation: 'none left', args: [true, false, false, 0], paywall: true, play: false },
  ] as const)('$situation: paywall $paywall, play $play', ({ args, paywall, play }) => {
    const [isAuthenticated, hasAccess, isFreeWorkout, left] = args;
    expect(shouldShowPaywallFor(isAuthenticated, hasAccess, isFreeWorkout, left)).toBe(paywall);
    // The last two arguments are swapped compared with shouldShowPaywallFor.
    expect(canPlayWorkoutFor(isAuthenticated, hasAccess, left, isFreeWorkout)).toBe(play);
  });
});

describe('a status record', () => {
  // Partner sources such as zorvan silence the texts for 'active' and 'expiring', but not the one
  // for 'expired'. An organization gets its own sentence, without a date.
  it.each([
    ['active', 'stripe', true, 'Renews on May 11th, 2024', false],
    ['active', 'organization', true, 'Provided by your organization', false],
    ['active', 'zorvan', true, '', false],
    ['expiring', 'stripe', true, 'Ends on May 11th, 2024', true],
    ['expiring', 'zorvan', true, '', false],
    ['expired', 'zorvan', false, 'Ended on May 11th, 2024', false],
    ['none', 'none', false, '', false],
  ] as const)('%s from %s', (subscription_status, source, hasAccess, description, showExpiringSoon) => {
    const state = withStatus({ subscription_status, source, expires_date: NOW + 10 * DAY });
    expect(state).toMatchObject({ hasAccess, description, showExpiringSoon, subscriptionLoaded: true });
    // Holds because member has used 0 of 1 free workouts: the one left is already enough for the
    // paywall when access is missing.
    expect(state.shouldShowPaywall).toBe(!hasAccess);
  });

  it('warns of the end only within the last thirty days', () => {
    const ending = (days: number) =>
      withStatus({ subscription_status: 'expiring', source: 'stripe', expires_date: NOW + days * DAY });
    // Thirty days before an end 29 days away was yesterday, which is past; for 31 days it is
    // tomorrow. The comparison is strict, so exactly thirty days gives no warning yet.
    expect(ending(29).showExpiringSoon).toBe(true);
    expect(ending(31).showExpiringSoon).toBe(false);
  });

  it.each([0, null])('whose end is %s names no date', (expires_date) => {
    // Both values are falsy, so the sentence is dropped whole rather than shown with a gap for the
    // date.
    const state = withStatus({ subscription_status: 'active', source: 'stripe', expires_date });
    expect(state).toMatchObject({ description: '', expiration: null });
  });

  it('without a status changes nothing', () => {
    // toBe asks for the same object: a record without a status must not even set
    // subscriptionLoaded.
    expect(withStatus({ source: 'stripe' })).toBe(member);
  });
});

it('a route to the free workouts opens them, the next one closes them again', () => {
  // One used of a limit of 1 leaves 0, so access now depends on the page alone.
  const usedUp = { ...member, freeWorkoutCount: 1 };
  const visit = (to: string) =>
    subscriptionReducer(usedUp, { type: ActionType.SET_ROUTE_DETAIL, routeDetail: { from: null, to } });
  // The reducer looks for '/kids-workouts/' in the target path and works out both flags again on
  // every route change.
  expect(visit('/kids-workouts/jump')).toMatchObject({ canPlayWorkout: true, shouldShowPaywall: false });
  expect(visit('/workouts/jump')).toMatchObject({ canPlayWorkout: false, shouldShowPaywall: true });
});

it('nobody is asked to buy before their record has come', () => {
  const routeDetail = { from: null, to: '/workouts/jump' };
  // canPlayWorkout is false in the initial state, so the true expected here has to come from the
  // route change.
  const waiting = subscriptionReducer(newcomer, { type: ActionType.SET_ROUTE_DETAIL, routeDetail });
  expect(waiting).toMatchObject({ shouldShowPaywall: false, canPlayWorkout: true });
  // The same member gets the opposite answers once the status is known, as 1 - 1 leaves no free
  // workout.
  const known = withStatus({ subscription_status: 'none' }, { ...waiting, freeWorkoutCount: 1 });
  expect(known).toMatchObject({ shouldShowPaywall: true, canPlayWorkout: false });
});

it('a user document brings the limit, the access code and the status', () => {
  const state = subscriptionReducer(member, {
    type: ActionType.SET_USER_DOC,
    userDoc: {
      account: { freeWorkoutLimit: 4 },
      entitlements: { allowPremium: { code: 'SPRING' } },
      currentAccountStatus: { subscription_status: 'forever', source: 'kavora' },
    },
  });
  // The count is still 0, so 4 - 0 leaves 4.
  expect(state).toMatchObject({ freeWorkoutLimit: 4, freeWorkoutsLeft: 4, accessCode: 'SPRING', hasAccess: true });
});

it('what was paid here outlasts the records from before, and ends with one from after', () => {
  const before = { subscription_status: 'none' } as const;
  const paid = subscriptionReducer(newcomer, { type: ActionType.SET_PAYMENT_SUCCESS });
  // The inner record says 'none', but isJustPaid is set, so it merely marks the subscription as
  // loaded. The 'active' record clears isJustPaid, and from then on a 'none' counts again.
  const confirmed = withStatus({ subscription_status: 'active' }, withStatus(before, paid));
  expect(
    [withStatus(before, paid), confirmed, withStatus(before, confirmed)].map(({ hasAccess }) => hasAccess),
  ).toEqual([true, true, false]);
});

it('a record that overtakes the answer to a purchase stands, and the next one ends the access', () => {
  const recorded = withStatus({ subscription_status: 'expiring' });
  // The status already gives access, so the payment changes nothing but the label. isJustPaid
  // stays false, which lets the next 'none' through.
  const paid = subscriptionReducer(recorded, { type: ActionType.SET_PAYMENT_SUCCESS });
  const refunded = withStatus({ subscription_status: 'none' }, paid);
  expect([paid.status, refunded.status]).toEqual(['expiring', 'none']);
});

it('access from a code has no name before a record brings one, and one from a plan has', () => {
  // No purchasedProduct is passed, as happens with a code; that is what sets isUnnamed.
  const redeem = (state: SubscriptionState) => subscriptionReducer(state, { type: ActionType.SET_PAYMENT_SUCCESS });
  const expired = withStatus({ subscription_status: 'expired', subscription_translation_id: 'KAVORA_PREMIUM' });
  const active = withStatus({ subscription_status: 'active' }, redeem(expired));
  const purchasedProduct = { title: 'Yearly' } as PaymentPlan;
  const bought = subscriptionReducer(expired, { type: ActionType.SET_PAYMENT_SUCCESS, purchasedProduct });
  // The payment clears the description, which told of the expired access.
  expect([expired.description, bought.description]).toEqual([expect.any(String), null]);
  // Redeeming twice keeps the flag, because the second time access is already there and the state
  // is left as it was. A record clears it, and a code on top of named access doesn't bring it
  // back.
  expect([redeem(expired), redeem(redeem(expired)), active, redeem(active), bought].map((s) => s.isUnnamed)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
});

it('a purchase opens the workouts at once', () => {
  // The paywall is up and nothing is left, so the flags can turn only if the payment itself works
  // them out again.
  const usedUp = { ...member, freeWorkoutCount: 1, label: 'Free', shouldShowPaywall: true };
  expect(subscriptionReducer(usedUp, { type: ActionType.SET_PAYMENT_SUCCESS })).toMatchObject({
    label: 'Free',
    hasAccess: true,
    canPlayWorkout: true,
    shouldShowPaywall: false,
  });
});

it('a cancelled subscription says until when it lasts', () => {
  // The cancellation carries no date of its own: the sentence is built from the expiration text
  // that this record left in the state.
  const active = withStatus({ subscription_status: 'active', source: 'stripe', expires_date: NOW + 10 * DAY });
  expect(subscriptionReducer(active, { type: ActionType.SET_SUBSCRIPTION_CANCELLED })).toMatchObject({
    status: 'expiring',
    description: 'Ends on May 11th, 2024',
    hasAccess: true,
  });
});
