/** The ids under which the reminders are scheduled on the device. */
export const REMINDER_IDS = { daily: 1, inactive: 2, nextWorkout: 3 };

export type ReminderKind = keyof typeof REMINDER_IDS;

/** A date and time; stored state brings it back as text. */
export type ReminderTime = Date | string;

/** What the member chose. It waits on the device with its reminder, which a sign-out doesn't end. */
export interface ReminderChoice {
  time: string;
  /** Of the inactivity reminder. */
  days?: number;
}
