import { Capacitor } from '@capacitor/core';
import { LocalNotifications } from '@capacitor/local-notifications';
import { PushNotifications } from '@capacitor/push-notifications';
import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { today } from '../global/clock/clock';
import {
  dailyReminder,
  inactivityReminder,
  nextWorkoutReminder,
  reminderTimeLabel,
} from '../global/reminders/reminders';
import {
  setMotivationalMessagesAttribute,
  setProductAnnouncementsAttribute,
} from '../global/support-chat/support-chat';
import { showToast } from '../global/toast/toast';
import { translate } from '../global/translations/translate';
import { showAlert } from '../global/ui/alert';
import { type Action, ActionType } from '../reducers/action-types';
import type { NotificationsPermission } from '../reducers/notifications';
import type { RootState } from '../reducers/root-state';
import type { Thunk } from './thunk';

/** Asks the device whether it shows our reminders. */
export const checkNotificationsPermission = (): Thunk<Promise<void>> => async (dispatch) => {
  try {
    dispatch({ type: ActionType.SET_NOTIFICATIONS_ENABLED, notificationsEnabled: Capacitor.isNativePlatform() });
    const { display } = await LocalNotifications.checkPermissions();
    dispatch({
      type: ActionType.SET_NOTIFICATIONS_PERMISSION,
      notificationsPermission: display as NotificationsPermission,
    });
  } catch (error) {
    console.error('notifications permission unknown', error);
    dispatch({ type: ActionType.SET_NOTIFICATIONS_ENABLED, notificationsEnabled: false });
  }
};

export const hasNotificationPermission = ({ notifications }: RootState): boolean =>
  notifications.notificationsPermission === 'granted';

/** Asks the member to allow notifications on the phone. After a refusal only the phone's settings can, and it says so. */
export const askNotificationPermission = (): Thunk<Promise<void>> => async (dispatch) => {
  if (!Capacitor.isNativePlatform()) return;
  // The phone is asked and not the store: the member may have been to its settings since the start.
  if (!(await mayNotify())) await showAlert(translate('UPDATE_REMINDER'));
  await dispatch(checkNotificationsPermission());
};

/** Asks the device which reminders wait on it. */
export const getPendingNotifications = (): Thunk<Promise<void>> => async (dispatch) => {
  try {
    const pendingNotifications = await LocalNotifications.getPending();
    dispatch({ type: ActionType.SET_NOTIFICATIONS_ENABLED, notificationsEnabled: true });
    dispatch({ type: ActionType.SET_PENDING_NOTIFICATIONS, pendingNotifications });
  } catch (error) {
    console.error('pending notifications unknown', error);
    dispatch({ type: ActionType.SET_NOTIFICATIONS_ENABLED, notificationsEnabled: false });
  }
};

/** Asks for the permission and, with it, schedules. Whether that works or not, the store ends up with what waits. */
const withPermission =
  (schedule: () => Promise<void>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    await dispatch(askNotificationPermission());
    if (!hasNotificationPermission(getState())) return;
    try {
      await schedule();
    } finally {
      await dispatch(getPendingNotifications());
    }
  };

/** Reminds the member every day at the hour and minute of the given time. */
export const scheduleDailyReminder =
  (time: string): Thunk<Promise<void>> =>
  (dispatch) =>
    dispatch(
      withPermission(async () => {
        await LocalNotifications.schedule({ notifications: [dailyReminder(new Date(time))] });
        dispatch({ type: ActionType.SET_DAILY_REMINDER_TIME, dailyReminderTime: time });
        confirmReminder(AnalyticsEvent.scheduled_daily_reminder, time);
      }),
    );

/** Reminds the member at the given time of day after so many days without opening the application. */
export const scheduleInactivityReminder =
  (time: string, days: number): Thunk<Promise<void>> =>
  (dispatch) =>
    dispatch(
      withPermission(async () => {
        dispatch({ type: ActionType.SET_INACTIVE_REMINDER_TIME, inactiveReminderTime: time });
        await LocalNotifications.schedule({ notifications: [inactivityReminder(time, days)] });
      }),
    );

/** Reminds the member once, at the given date and time. */
export const scheduleNextWorkout =
  (date?: string | null): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (!date) return;
    await dispatch(
      withPermission(async () => {
        // Not kept either: an earlier reminder goes on waiting, and its date is the one to show.
        if (new Date(date) <= today()) return showAlert(translate('MUST_BE_IN_FUTURE'));
        await LocalNotifications.schedule({ notifications: [nextWorkoutReminder(new Date(date))] });
        dispatch({ type: ActionType.SET_NEXT_WORKOUT_REMINDER_DATE, nextWorkoutReminderDate: date });
        confirmReminder(AnalyticsEvent.scheduled_next_workout, date);
      }),
    );
  };

function confirmReminder(event: Parameters<typeof trackEvent>[0], date: string) {
  const at = new Date(date);
  const time = reminderTimeLabel(at);
  const message = translate('REMINDER_ENABLED_FOR', { time });
  void showToast({ message, position: 'bottom', duration: 3000, color: 'dark' });
  void trackEvent(event, { date, hr: at.getHours(), min: at.getMinutes(), time });
}

export const cancelNotificationById =
  (id: number): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: ActionType.CANCEL_NOTIFICATION_BY_ID, id });
    await LocalNotifications.cancel({ notifications: [{ id }] });
    await dispatch(getPendingNotifications());
  };

export const setInactiveDays = (days: number): Action => ({ type: ActionType.SET_INACTIVE_DAYS, days });

export const toggleMotivationalMessages =
  (motivationalMessages: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: ActionType.TOGGLE_MOTIVATIONAL_MESSAGES, motivationalMessages });
    await setMotivationalMessagesAttribute(motivationalMessages);
    await dispatch(registerForPush());
  };

export const toggleProductAnnouncements =
  (productAnnouncements: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: ActionType.TOGGLE_PRODUCT_ANNOUNCEMENTS, productAnnouncements });
    await setProductAnnouncementsAttribute(productAnnouncements);
    await dispatch(registerForPush());
  };

/** Also when a kind of message is turned off: the support chat's attributes decide what is sent. */
const registerForPush = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  await dispatch(askNotificationPermission());
  if (Capacitor.isNativePlatform() && hasNotificationPermission(getState())) await PushNotifications.register();
};

export const pushNotificationsPromptSeen = (): Action => ({ type: ActionType.PUSH_NOTIFICATIONS_PROMPT_SEEN });

/** Turns both kinds of push message on, once on a device. The phone's question is asked once for the two. */
export const checkIfPromptToEnablePush = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { ui, notifications } = getState();
  if (ui.globalModalShown || notifications.pushNotificationsPromptSeen) return;
  dispatch({ type: ActionType.TOGGLE_MOTIVATIONAL_MESSAGES, motivationalMessages: true });
  dispatch({ type: ActionType.TOGGLE_PRODUCT_ANNOUNCEMENTS, productAnnouncements: true });
  try {
    await Promise.all([setMotivationalMessagesAttribute(true), setProductAnnouncementsAttribute(true)]);
    await dispatch(registerForPush());
    dispatch(pushNotificationsPromptSeen());
  } catch (error) {
    console.error('push messages not turned on', error);
  }
};

/** Counts the days without a workout from today, when the member wants to be reminded of them. */
export const resetInactivityReminder = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  try {
    const pendingNotifications = await LocalNotifications.getPending();
    dispatch({ type: ActionType.SET_PENDING_NOTIFICATIONS, pendingNotifications });
    const { inactiveReminder, inactiveReminderTime, inactiveDays } = getState().notifications;
    if (!inactiveReminder || !inactiveReminderTime || !inactiveDays) return;
    if (!(await mayNotify())) return;
    await LocalNotifications.schedule({ notifications: [inactivityReminder(inactiveReminderTime, inactiveDays)] });
  } catch (error) {
    console.error('inactivity reminder not scheduled', error);
    dispatch({ type: ActionType.SET_NOTIFICATIONS_ENABLED, notificationsEnabled: false });
  }
};

async function mayNotify(): Promise<boolean> {
  if (!Capacitor.isNativePlatform()) return true;
  const { display } = await LocalNotifications.checkPermissions();
  // Android has a second kind of "prompt", for a member who has said no once.
  const answer = display.startsWith('prompt') ? await LocalNotifications.requestPermissions() : { display };
  return answer.display === 'granted';
}
