/** The three reminders that the phone shows by itself. Scheduling one replaces the one of its kind that waits. */
import type { LocalNotificationSchema } from '@capacitor/local-notifications';
import { addDays, format, startOfDay } from 'date-fns';
import { today } from '../clock/clock';
import { toLocalIsoWithOffset } from '../clock/days';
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
    { time: toLocalIsoWithOffset(time) },
  );

export const inactivityReminder = (time: ReminderTime, days: number) =>
  reminder(
    'inactive',
    translate('TOO_LONG'),
    { at: inactivityReminderDate(time, days) },
    { time: toLocalIsoWithOffset(timeOfDay(time)), days },
  );

export const nextWorkoutReminder = (at: Date) =>
  reminder('nextWorkout', translate('TIME_TO_KAVORA'), { at }, { time: at.toISOString() });

/** As the clock showed it where it was chosen: half past six stays half past six after a flight. */
export const timeOfDay = (time: ReminderTime): Date =>
  new Date(typeof time === 'string' ? time.replace(/(Z|[+-]\d\d:\d\d)$/, '') : time);

/** The given time of day, so many days from today. */
function inactivityReminderDate(time: ReminderTime, days: number): Date {
  const chosen = timeOfDay(time);
  const date = addDays(startOfDay(today()), days);
  date.setHours(chosen.getHours(), chosen.getMinutes());
  return date;
}

export const reminderTimeLabel = (time: Date): string =>
  `${format(time, 'h:mm')} ${time.getHours() < 12 ? translate('AM') : translate('PM')}`;
