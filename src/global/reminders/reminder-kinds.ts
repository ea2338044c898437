/** The ids under which the reminders are scheduled on the device. */
export const REMINDER_IDS = { daily: 1, inactive: 2, nextWorkout: 3 };

export type ReminderKind = keyof typeof REMINDER_IDS;

/** A date and time; stored state brings it back as text. */
export type ReminderTime = Date | string;
