import { Capacitor } from '@capacitor/core';
import { LocalNotifications } from '@capacitor/local-notifications';
import { addDays, startOfDay } from 'date-fns';
import { today } from '../global/clock/clock';
import { translate } from '../global/translations/translate';
import { type NotificationsPermission, REMINDER_IDS, type ReminderTime } from '../reducers/notifications';
import { ActionType } from './action-types';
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
  return (display === 'prompt' ? await LocalNotifications.requestPermissions() : { display }).display === 'granted';
}
