/*
 * Runs the reminder and push thunks against a pretended phone. One shared object holds the
 * permission, the answer the member will give and the scheduled notifications; the mocked plugin
 * writes to it and the tests read it. The clock stands at noon on a fixed day, and a test that
 * needs a later day sets it again. Texts are replaced by their keys, so the alerts can be told
 * apart without any wording.
 */
import { PushNotifications } from '@capacitor/push-notifications';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setClock } from '../global/clock/clock';
import { showToast } from '../global/toast/toast';
import { showAlert } from '../global/ui/alert';
import { ActionType } from '../reducers/action-types';
import { configureAppStore } from '../stores/configure-app-store';
import { setGlobalModalShown } from './global-modal';
import {
  checkIfPromptToEnablePush,
  resetInactivityReminder,
  scheduleInactivityReminder,
  scheduleNextWorkout,
} from './notifications';

/**
 * display is the permission as it stands, and answer is what a request turns it into.
 */
const phone = vi.hoisted(() => ({ isNative: true, display: '', answer: '', notifications: [] as object[] }));

vi.mock('@capacitor/core', () => ({
  Capacitor: { isNativePlatform: () => phone.isNative, getPlatform: () => 'ios' },
}));
vi.mock('@capacitor/local-notifications', () => ({
  LocalNotifications: {
    checkPermissions: async () => phone,
    requestPermissions: async () => Object.assign(phone, { display: phone.answer }),
    // Replaces the whole list, so phone.notifications holds what the last call scheduled, not a
    // sum of all calls.
    schedule: async (scheduled: object) => Object.assign(phone, scheduled),
    getPending: async () => ({ notifications: phone.notifications }),
  },
}));
vi.mock('@capacitor/push-notifications', () => ({ PushNotifications: { register: vi.fn() } }));
vi.mock('../global/analytics/analytics', () => ({ AnalyticsEvent: {}, trackEvent: vi.fn() }));
vi.mock('../global/support-chat/support-chat', () => ({
  setMotivationalMessagesAttribute: vi.fn(),
  setProductAnnouncementsAttribute: vi.fn(),
}));
vi.mock('../global/toast/toast', () => ({ showToast: vi.fn() }));
vi.mock('../global/translations/translate', () => ({
  // Hands back the time where there is one, which lets a test check how it is written.
  translate: (key: string, values?: { time: string }) => values?.time ?? key,
}));
vi.mock('../global/ui/alert', () => ({ showAlert: vi.fn() }));
vi.mock('../stores/preferences', () => ({ getPreference: async () => undefined }));

const NOW = '2030-05-10T12:00:00';

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(phone, { isNative: true, display: 'prompt', answer: 'granted', notifications: [] });
  // NOW carries no offset and is read as local time, like the dates in the tests that have none,
  // so they agree in any time zone.
  setClock(() => new Date(NOW).getTime());
});
afterEach(() => setClock());

// The first two rows are the edges of a 12-hour clock: hour 0 is written as 12 AM, and hour 12 is
// PM without subtracting anything.
it.each([
  ['2030-05-11T00:05:00', '12:05 AM'],
  ['2030-05-10T12:30:00', '12:30 PM'],
  ['2030-05-10T13:00:00', '1:00 PM'],
])('a reminder for %s is allowed and scheduled in one go', async (date, message) => {
  const { dispatch, getState } = await configureAppStore();
  await dispatch(scheduleNextWorkout(date));
  expect(phone.notifications).toMatchObject([{ id: 3, schedule: { at: new Date(date) } }]);
  expect(showToast).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ message }));
  expect(getState().notifications).toMatchObject({ nextWorkoutReminder: true, nextWorkoutReminderDate: date });
});

// A date equal to now is already too late. A refused permission is answered with an alert, while a
// missing date ends without a word.
it.each([
  { date: NOW, answer: 'granted', alerts: [['MUST_BE_IN_FUTURE']] },
  { date: '2030-06-01T08:00:00', answer: 'denied', alerts: [['UPDATE_REMINDER']] },
  { date: undefined, answer: 'granted', alerts: [] },
])('nothing is scheduled for $date when the permission is $answer', async ({ date, answer, alerts }) => {
  phone.answer = answer;
  const { dispatch, getState } = await configureAppStore();
  await dispatch(scheduleNextWorkout(date));
  expect(vi.mocked(showAlert).mock.calls).toEqual(alerts);
  expect(phone.notifications).toEqual([]);
  expect(getState().notifications.nextWorkoutReminder).toBe(false);
});

it.each(['+09:30', 'Z'])(
  'the days without a workout go on being counted from today after a flight from %s and a sign-out',
  async (offset) => {
    // The zone differs from both offsets, so converting the moment would move the hour. The
    // reminder has to keep the 18:30 that was written in the string.
    vi.stubEnv('TZ', 'America/New_York');
    const { dispatch, getState } = await configureAppStore();
    await dispatch(scheduleInactivityReminder(`2030-05-10T18:30:00${offset}`, 3));
    // The three days and the time of day must outlive this, because the reset below is given
    // neither.
    dispatch({ type: ActionType.SIGN_OUT });
    setClock(() => new Date('2030-05-12T09:00:00').getTime());
    await dispatch(resetInactivityReminder());
    // Counted from the new today: the 12th and three days make the 15th.
    expect(phone.notifications).toMatchObject([{ id: 2, schedule: { at: new Date('2030-05-15T18:30:00') } }]);
    expect(getState().notifications).toMatchObject({ inactiveReminder: true, inactiveDays: 3 });
  },
);

// The settings are turned on in all rows. A denied permission brings an alert in place of the
// registration, and outside a native app there is neither.
it.each([
  { isNative: true, answer: 'granted', registrations: 1, alerts: 0 },
  { isNative: true, answer: 'denied', registrations: 0, alerts: 1 },
  { isNative: false, answer: 'granted', registrations: 0, alerts: 0 },
])('push messages are turned on once, and not under a modal: %o', async ({ registrations, alerts, ...device }) => {
  Object.assign(phone, device);
  const { dispatch, getState } = await configureAppStore();
  // The open modal only puts the question off: the next call, once it has closed, still turns the
  // messages on.
  dispatch(setGlobalModalShown(true));
  await dispatch(checkIfPromptToEnablePush());
  expect(getState().notifications.motivationalMessages).toBe(false);

  dispatch(setGlobalModalShown(false));
  await dispatch(checkIfPromptToEnablePush());
  // The repeated call must not raise the counts below.
  await dispatch(checkIfPromptToEnablePush());
  expect(getState().notifications).toMatchObject({ motivationalMessages: true, productAnnouncements: true });
  expect(PushNotifications.register).toHaveBeenCalledTimes(registrations);
  expect(showAlert).toHaveBeenCalledTimes(alerts);
});
