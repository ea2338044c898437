import { DEFAULT_ACCOUNT_STATUS } from '../global/purchases/account-status';
import { readUserDoc } from '../global/user-doc/user-doc-writes';
import { ActionType } from './action-types';
import type { Thunk } from './thunk';

/** Reads the member's subscription anew; offline the last known one stands. */
export const checkActiveSubscription = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  dispatch({ type: ActionType.CHECKING_ACTIVE_SUBSCRIPTION });
  let status = getState().user.currentAccountStatus;
  try {
    const userDoc = await readUserDoc();
    status = { ...DEFAULT_ACCOUNT_STATUS, ...userDoc?.currentAccountStatus };
  } catch (error) {
    console.error('subscription not read', error);
  }
  dispatch({ type: ActionType.SET_SUBSCRIPTION, subscription: status });
};
