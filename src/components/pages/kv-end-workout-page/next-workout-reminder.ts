import { askNotificationPermission, scheduleNextWorkout } from '../../../actions/notifications';
import type { Thunk } from '../../../actions/thunk';
import { today } from '../../../global/clock/clock';
import { pickDate } from '../../../global/ui/date-popover';

/** Lets the member pick the time of the next workout, when the phone may remind them of it. */
export const planNextWorkout = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  await dispatch(askNotificationPermission());
  if (getState().notifications.notificationsPermission === 'denied') return;
  const picked = await pickDate(today(), 'date-time');
  await dispatch(scheduleNextWorkout(picked));
};
