/** The three reminders that the phone shows by itself. Scheduling one replaces the one of its kind that waits. */
import type { LocalNotificationSchema } from '@capacitor/local-notifications';
import { addDays, format, startOfDay } from 'date-fns';
import { today } from '../clock/clock';
import { countsHoursTo24 } from '../translations/dates';
import { translate } from '../translations/translate';
import { REMINDER_IDS, type ReminderChoice, type ReminderKind, type ReminderTime } from './reminder-kinds';

const reminder = (
  kind: ReminderKind,
  body: string,
  schedule: LocalNotificationSchema['schedule'],
  extra: ReminderChoice,
): LocalNotificationSchema => ({
  id: REMINDER_IDS[kind],
  title: translate('WORKOUT_REMINDER'),
  body,
  schedule,
  extra,
});

export const dailyReminder = (time: Date) =>
  reminder(
    'daily',
    translate('TIME_TO_KAVORA'),
    { on: { hour: time.getHours(), minute: time.getMinutes() } },
    { time: time.toISOString() },
  );

export const inactivityReminder = (time: ReminderTime, days: number) =>
  reminder(
    'inactive',
    translate('TOO_LONG'),
    { at: inactivityReminderDate(time, days) },
    { time: new Date(time).toISOString(), days },
  );

export const nextWorkoutReminder = (at: Date) =>
  reminder('nextWorkout', translate('TIME_TO_KAVORA'), { at }, { time: at.toISOString() });

/** The given time of day, so many days from today. */
function inactivityReminderDate(time: ReminderTime, days: number): Date {
  const timeOfDay = new Date(time);
  const date = addDays(startOfDay(today()), days);
  date.setHours(timeOfDay.getHours(), timeOfDay.getMinutes());
  return date;
}

export const reminderTimeLabel = (time: Date): string =>
  countsHoursTo24()
    ? format(time, 'H:mm')
    : `${format(time, 'h:mm')} ${time.getHours() < 12 ? translate('AM') : translate('PM')}`;
