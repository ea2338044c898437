import type { Thunk } from './thunk';

/** Asks the device whether it shows our reminders. */
export const checkNotificationsPermission = (): Thunk<Promise<void>> => async () => {};

/** Starts the inactivity reminder's days afresh, when one is set. */
export const resetInactivityReminder = (): Thunk<Promise<void>> => async () => {};
