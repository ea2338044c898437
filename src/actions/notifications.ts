import { Capacitor } from '@capacitor/core';
import { LocalNotifications } from '@capacitor/local-notifications';
import { PushNotifications } from '@capacitor/push-notifications';
import { addDays, format, startOfDay } from 'date-fns';
import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { today } from '../global/clock/clock';
import {
  setMotivationalMessagesAttribute,
  setProductAnnouncementsAttribute,
} from '../global/support-chat/support-chat';
import { showToast } from '../global/toast/toast';
import { translate } from '../global/translations/translate';
import { showAlert } from '../global/ui/alert';
import { ActionType } from '../reducers/action-types';
import { type NotificationsPermission, REMINDER_IDS, type ReminderTime } from '../reducers/notifications';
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

/** Reminds the member once, at the given date and time, in the place of an earlier such reminder. */
export const scheduleNextWorkout =
  (date?: string | null): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!date) return;
    await dispatch(askNotificationPermission());
    if (!hasNotificationPermission(getState())) return;
    dispatch({ type: ActionType.SET_NEXT_WORKOUT_REMINDER_DATE, nextWorkoutReminderDate: date });

    const at = new Date(date);
    if (at > today()) {
      const texts = { title: translate('WORKOUT_REMINDER'), body: translate('TIME_TO_KAVORA') };
      await LocalNotifications.schedule({
        notifications: [{ id: REMINDER_IDS.nextWorkout, ...texts, schedule: { at } }],
      });
      const time = reminderTimeLabel(at);
      const message = translate('REMINDER_ENABLED_FOR', { time });
      void showToast({ message, position: 'bottom', duration: 3000, color: 'dark' });
      void trackEvent(AnalyticsEvent.scheduled_next_workout, { date, hr: at.getHours(), min: at.getMinutes(), time });
    } else {
      await showAlert(translate('MUST_BE_IN_FUTURE'));
    }
    await dispatch(getPendingNotifications());
  };

const reminderTimeLabel = (time: Date): string =>
  `${format(time, 'h:mm')} ${time.getHours() < 12 ? translate('AM') : translate('PM')}`;

/** Turns both kinds of push message on, once on a device. The phone's question is asked once for the two. */
export const checkIfPromptToEnablePush = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { ui, notifications } = getState();
  if (ui.globalModalShown || notifications.pushNotificationsPromptSeen) return;
  dispatch({ type: ActionType.TOGGLE_MOTIVATIONAL_MESSAGES, motivationalMessages: true });
  dispatch({ type: ActionType.TOGGLE_PRODUCT_ANNOUNCEMENTS, productAnnouncements: true });
  try {
    await Promise.all([setMotivationalMessagesAttribute(true), setProductAnnouncementsAttribute(true)]);
    await dispatch(askNotificationPermission());
    if (Capacitor.isNativePlatform() && hasNotificationPermission(getState())) await PushNotifications.register();
    dispatch({ type: ActionType.PUSH_NOTIFICATIONS_PROMPT_SEEN });
  } catch (error) {
    console.error('push messages not turned on', error);
  }
};

/** Counts the days without a workout from today, when the member wants to be reminded of them. */
export const resetInactivityReminder = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  try {
    const { notifications: pending } = await LocalNotifications.getPending();
    const { inactiveReminderTime, inactiveDays } = getState().notifications;
    if (!pending.some(({ id }) => id === REMINDER_IDS.inactive) || !inactiveReminderTime || !inactiveDays) return;
    if (!(await mayNotify())) return;
    await LocalNotifications.schedule({
      notifications: [
        {
          id: REMINDER_IDS.inactive,
          title: translate('WORKOUT_REMINDER'),
          body: translate('TOO_LONG'),
          schedule: { at: inactivityReminderDate(inactiveReminderTime, inactiveDays) },
        },
      ],
    });
  } catch (error) {
    console.error('inactivity reminder not scheduled', error);
    dispatch({ type: ActionType.SET_NOTIFICATIONS_ENABLED, notificationsEnabled: false });
  }
};

/** The given time of day, so many days from today. */
export function inactivityReminderDate(time: ReminderTime, days: number): Date {
  const timeOfDay = new Date(time);
  const date = addDays(startOfDay(today()), days);
  date.setHours(timeOfDay.getHours(), timeOfDay.getMinutes());
  return date;
}

async function mayNotify(): Promise<boolean> {
  if (!Capacitor.isNativePlatform()) return true;
  const { display } = await LocalNotifications.checkPermissions();
  // Android has a second kind of "prompt", for a member who has said no once.
  const answer = display.startsWith('prompt') ? await LocalNotifications.requestPermissions() : { display };
  return answer.display === 'granted';
}
