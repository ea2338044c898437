export type NotificationsPermission = 'prompt' | 'granted' | 'denied';

/** The reminders that wait on the device, as the notification facility reports them. */
export interface PendingNotifications {
  notifications: { id: number | string }[];
}

/** A date and time; stored state brings it back as text. */
export type ReminderTime = Date | string;

export interface NotificationsState {
  pendingNotifications: PendingNotifications | null;
  dailyReminder: boolean;
  inactiveReminder: boolean;
  nextWorkoutReminder: boolean;
  /** Only hour and minute count. */
  dailyReminderTime: ReminderTime | null;
  inactiveReminderTime: ReminderTime | null;
  nextWorkoutReminderDate: ReminderTime | null;
  notificationsEnabled: boolean;
  notificationsPermission: NotificationsPermission | null;
  /** Days without a workout before the reminder comes. */
  inactiveDays: number;
  motivationalMessages: boolean;
  productAnnouncements: boolean;
  pushNotificationsPromptSeen: boolean;
}

export const initialNotificationsState = (): NotificationsState => ({
  pendingNotifications: null,
  dailyReminder: false,
  inactiveReminder: false,
  nextWorkoutReminder: false,
  dailyReminderTime: null,
  inactiveReminderTime: null,
  nextWorkoutReminderDate: null,
  notificationsEnabled: false,
  notificationsPermission: null,
  inactiveDays: 2,
  motivationalMessages: false,
  productAnnouncements: false,
  pushNotificationsPromptSeen: false,
});
