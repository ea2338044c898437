import { popoverController } from '@ionic/core';
import { askNotificationPermission, scheduleNextWorkout } from '../../../actions/notifications';
import type { Thunk } from '../../../actions/thunk';
import { toLocalIsoWithOffset } from '../../../global/utils/days';

/** Lets the member pick the time of the next workout, when the phone may remind them of it. */
export const planNextWorkout = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  await dispatch(askNotificationPermission());
  if (getState().notifications.notificationsPermission === 'denied') return;
  const picker = await popoverController.create({
    component: 'kv-date',
    componentProps: { presentation: 'date-time', dateString: toLocalIsoWithOffset() },
    cssClass: 'kv-date',
    alignment: 'center',
    backdropDismiss: false,
  });
  const [{ data: picked }] = await Promise.all([picker.onDidDismiss<string>(), picker.present()]);
  await dispatch(scheduleNextWorkout(picked));
};
