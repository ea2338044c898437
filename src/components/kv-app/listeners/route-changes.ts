import { Capacitor } from '@capacitor/core';
import type { Thunk } from '../../../actions/thunk';
import { cancelWorkout } from '../../../actions/workout-player';
import { logFirebaseEvent } from '../../../global/analytics/analytics';
import { addressWithoutSecrets } from '../../../global/analytics/product-analytics';
import { kvApi } from '../../../global/content/content-client';
import type { RouteDetail } from '../../../global/routing/route-detail';
import { ActionType } from '../../../reducers/action-types';
import { StatusBarStyler } from '../status-bar';
import { startVoiceCommands, stopVoiceCommands } from './voice-commands';

/** Everything outside the pages that depends on which one is shown. */
export const routeChanged =
  (routeDetail: RouteDetail): Thunk =>
  (dispatch) => {
    const { from, to } = routeDetail;
    dispatch({ type: ActionType.SET_ROUTE_DETAIL, routeDetail });
    logFirebaseEvent('page_view', { page: to });
    kvApi?.analytics?.screenview(addressWithoutSecrets(to));
    resetSignInWidgetsOnLeave(from);
    if (Capacitor.isNativePlatform()) StatusBarStyler.getInstance().updateStatusBar(to);
    if (shouldCancelWorkoutOnLeave(from, to)) dispatch(cancelWorkout());
    dispatch(to.includes('player') ? startVoiceCommands() : stopVoiceCommands());
  };

/** A member who leaves a player gives the workout up, unless another player or the end page follows. */
export function shouldCancelWorkoutOnLeave(from?: string | null, to?: string | null): boolean {
  if (!from || !to || to.includes('end-workout') || to.includes('player')) return false;
  return from.includes('player');
}

/** The sign-in widget starts afresh the next time that somebody needs it. */
function resetSignInWidgetsOnLeave(from?: string | null) {
  if (!from?.includes('/login')) return;
  for (const widget of document.querySelectorAll<HTMLElement & { reset?(): void }>('kv-firebase-ui-wrapper')) {
    widget.reset?.();
  }
}
