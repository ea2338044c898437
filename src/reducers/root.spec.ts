/*
 * Runs the combined reducer to check which slices a sign-out resets and which actions leave the
 * state untouched, and the notifications reducer to check how pending ids become reminder flags.
 */
import { expect, it, test } from 'vitest';
import { rootReducer } from '.';
import { type Action, ActionType } from './action-types';
import { initialNotificationsState, notificationsReducer } from './notifications';
import type { RootState } from './root-state';

/**
 * Undefined state makes the slice reducers fall back on their initial states.
 */
const initialState = rootReducer(undefined, { type: ActionType.CHECK_FOR_UPDATE });

it('resets on signing out what belongs to the member, and only that', () => {
  // The extra key works as a marker: a reducer that returns or spreads its old state keeps it, one
  // that builds its initial state anew loses it.
  const touched = Object.fromEntries(
    Object.entries(initialState).map(([slice, state]) => [slice, { ...state, touched: true }]),
  ) as unknown as RootState;
  const signedOut = rootReducer(touched, { type: ActionType.SIGN_OUT });
  const reset = Object.keys(signedOut).filter((slice) => !('touched' in signedOut[slice as keyof RootState]));
  expect(reset.sort()).toEqual([
    'auth',
    'challengeBanner',
    'customWorkouts',
    'experiments',
    'notifications',
    'photo',
    'plans',
    'portal',
    'subscription',
    'ui',
    'user',
    'userAssignments',
  ]);
});

it('stays the same record when an action only marks an event', () => {
  for (const type of [ActionType.CANCEL_WORKOUT, ActionType.PAUSE_WORKOUT, ActionType.MUSIC_SKIP] as const) {
    // toBe compares identity, so an equal copy would fail too.
    expect(rootReducer(initialState, { type } as Action)).toBe(initialState);
  }
});

// The string '3' has to count like a number, and when only 2 is pending the date from before gives
// way to null.
test.each([
  [[1, '3'], { dailyReminder: true, inactiveReminder: false, nextWorkoutReminder: true }, 'tomorrow'],
  [[2], { dailyReminder: false, inactiveReminder: true, nextWorkoutReminder: false }, null],
  [undefined, { dailyReminder: false, inactiveReminder: false, nextWorkoutReminder: false }, null],
])('pending reminders %j', (ids, flags, nextWorkoutReminderDate) => {
  const before = { ...initialNotificationsState(), nextWorkoutReminderDate: 'tomorrow' };
  const pendingNotifications = ids && { notifications: ids.map((id) => ({ id })) };
  const state = notificationsReducer(before, { type: ActionType.SET_PENDING_NOTIFICATIONS, pendingNotifications });
  expect(state).toMatchObject({ ...flags, nextWorkoutReminderDate });
});
