import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { Network } from '@capacitor/network';
import { checkNotificationsPermission, resetInactivityReminder } from '../../../actions/notifications';
import type { Thunk } from '../../../actions/thunk';
import { pauseWorkout, setPlayerOnline } from '../../../actions/workout-player';
import { getGymPassId, trackWellhubEvent } from '../../../actions/workout-player-analytics';
import { detectHealthIntegrations, syncHealthData } from '../../../global/health/health-sync';
import type { UserDoc } from '../../../global/user-doc/user-doc';
import { ActionType } from '../../../reducers/action-types';
import { followFlexibleUpdate } from './app-update';
import { handleBackButton } from './back-button';

/** Follows the application into the background and back, and the network. Started once. */
export const listenToAppStateChange = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  if (Capacitor.isNativePlatform()) {
    App.addListener('appStateChange', ({ isActive }) => void dispatch(isActive ? appResumed() : pauseWorkout()));
  } else {
    trackWellhubEvent(getGymPassId(getState().user), 'signin');
  }
  if (Capacitor.getPlatform() === 'android') {
    App.addListener('backButton', () => void dispatch(handleBackButton()));
    followFlexibleUpdate();
  }
  await dispatch(followNetwork());
};

const appResumed = (): Thunk => (dispatch, getState) => {
  dispatch(checkNotificationsPermission());
  // Phones keep the application for days: whoever comes back to it every morning never starts it.
  dispatch(resetInactivityReminder());
  const { user } = getState();
  syncHealth(user);
  trackWellhubEvent(getGymPassId(user), 'signin');
};

type Member = Pick<UserDoc, 'account'>;

/** Looks which health platforms the device has now, and exchanges workouts with them once there is a member. */
export async function syncHealth(user: Member | Promise<Member>): Promise<void> {
  try {
    await detectHealthIntegrations();
    await syncHealthData(await user);
  } catch (error) {
    console.error('health data not synced', error);
  }
}

const followNetwork = (): Thunk<Promise<void>> => async (dispatch) => {
  const setOnline = (online: boolean) => dispatch({ type: ActionType.TOGGLE_ONLINE, online });
  try {
    setOnline((await Network.getStatus()).connected);
    await Network.addListener('networkStatusChange', ({ connected }) => {
      setOnline(connected);
      setPlayerOnline(connected);
    });
  } catch (error) {
    console.error('networkStatusChange error', error);
  }
};
