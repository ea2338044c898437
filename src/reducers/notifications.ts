/*
 * Holds the member's reminder choices and the state of the notification permission. Choosing a
 * time switches its reminder on at once; the list of pending notifications then settles which
 * reminders are really on. That list also restores times and days after a sign-out has reset the
 * state, because each notification can carry the choice it was made from.
 */
import {
  REMINDER_IDS,
  type ReminderChoice,
  type ReminderKind,
  type ReminderTime,
} from '../global/reminders/reminder-kinds';
import { type Action, ActionType } from './action-types';

export type NotificationsPermission = 'prompt' | 'granted' | 'denied';

/** The reminders that wait on the device, as the notification facility reports them. */
export interface PendingNotifications {
  /**
   * The id may come back as a string, and extra may be absent.
   */
  notifications: { id: number | string; extra?: ReminderChoice | null }[];
}

export interface NotificationsState {
  pendingNotifications: PendingNotifications | null;
  dailyReminder: boolean;
  inactiveReminder: boolean;
  nextWorkoutReminder: boolean;
  /** Only hour and minute count. */
  dailyReminderTime: ReminderTime | null;
  inactiveReminderTime: ReminderTime | null;
  /**
   * Unlike the other two times, this one is cleared when its reminder no longer waits on the
   * device.
   */
  nextWorkoutReminderDate: ReminderTime | null;
  notificationsEnabled: boolean;
  notificationsPermission: NotificationsPermission | null;
  /** Days without a workout before the reminder comes. */
  inactiveDays: number;
  motivationalMessages: boolean;
  productAnnouncements: boolean;
  /**
   * Once true, it goes back to false only through a sign-out.
   */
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

export function notificationsReducer(state = initialNotificationsState(), action: Action): NotificationsState {
  switch (action.type) {
    case ActionType.SET_PENDING_NOTIFICATIONS:
      return withPendingNotifications(state, action.pendingNotifications);
    case ActionType.SET_INACTIVE_DAYS:
      return { ...state, inactiveDays: action.days };
    case ActionType.SET_NOTIFICATIONS_ENABLED:
      return { ...state, notificationsEnabled: action.notificationsEnabled };
    case ActionType.SET_NOTIFICATIONS_PERMISSION:
      return { ...state, notificationsPermission: action.notificationsPermission };
    case ActionType.SET_INACTIVE_REMINDER_TIME:
      // The time and the flag change together, so a reminder is not on without its time having
      // been set.
      return { ...state, inactiveReminderTime: action.inactiveReminderTime, inactiveReminder: true };
    case ActionType.SET_DAILY_REMINDER_TIME:
      return { ...state, dailyReminderTime: action.dailyReminderTime, dailyReminder: true };
    case ActionType.SET_NEXT_WORKOUT_REMINDER_DATE:
      return { ...state, nextWorkoutReminderDate: action.nextWorkoutReminderDate, nextWorkoutReminder: true };
    case ActionType.TOGGLE_MOTIVATIONAL_MESSAGES:
      return { ...state, motivationalMessages: action.motivationalMessages };
    case ActionType.TOGGLE_PRODUCT_ANNOUNCEMENTS:
      return { ...state, productAnnouncements: action.productAnnouncements };
    case ActionType.PUSH_NOTIFICATIONS_PROMPT_SEEN:
      return { ...state, pushNotificationsPromptSeen: true };
    case ActionType.SIGN_OUT:
      // The reminders on the device are not touched by this; the next pending list fills the
      // choices in again.
      return initialNotificationsState();
    default:
      return state;
  }
}

/** A reminder is on exactly while it waits on the device. After a sign-out that alone knows what was chosen. */
function withPendingNotifications(state: NotificationsState, pending?: PendingNotifications): NotificationsState {
  // Number makes an id of "7" match 7. Without a pending list each search gives undefined, which
  // turns all three reminders off.
  const find = (kind: ReminderKind) => pending?.notifications?.find(({ id }) => Number(id) === REMINDER_IDS[kind]);
  const [daily, inactive, nextWorkout] = [find('daily'), find('inactive'), find('nextWorkout')];
  // A time already held wins over the one on the device. The days follow the device only while no
  // inactive time is held: after a sign-out, a waiting reminder with 5 days replaces the default
  // 2, but with a time held the 5 is ignored. Missing or zero days keep the current number. The
  // daily and inactive times stay even when their reminders are off.
  return {
    ...state,
    pendingNotifications: pending ?? null,
    dailyReminder: Boolean(daily),
    dailyReminderTime: state.dailyReminderTime ?? daily?.extra?.time ?? null,
    inactiveReminder: Boolean(inactive),
    inactiveReminderTime: state.inactiveReminderTime ?? inactive?.extra?.time ?? null,
    inactiveDays: (!state.inactiveReminderTime && inactive?.extra?.days) || state.inactiveDays,
    nextWorkoutReminder: Boolean(nextWorkout),
    nextWorkoutReminderDate: nextWorkout ? (state.nextWorkoutReminderDate ?? nextWorkout.extra?.time ?? null) : null,
  };
}
