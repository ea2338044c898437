import type { Failed } from '../global/cloud/listen-to';
import { listenUserStats } from '../global/statistics/compute-user-stats';
import type { UserStats } from '../global/statistics/user-stats';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

/** Keeps the member's statistics worked out while a screen shows them. Returns the function that ends it. */
export const getUserStats =
  (report: (stats: UserStats) => void, failed: Failed): Thunk<() => void> =>
  (dispatch) => {
    dispatch({ type: ActionType.GET_USER_STATS });
    return listenUserStats((userStats) => {
      dispatch({ type: ActionType.SET_USER_STATS, userStats });
      report(userStats);
    }, failed);
  };
