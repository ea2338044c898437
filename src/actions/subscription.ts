import { getCurrentUid } from '../global/cloud/current-uid';
import { UnknownOffline } from '../global/cloud/listen-to';
import { whenBack } from '../global/cloud/read';
import { type CurrentAccountStatus, DEFAULT_ACCOUNT_STATUS } from '../global/purchases/account-status';
import { readUserDoc } from '../global/user-doc/user-doc-writes';
import { ActionType } from '../reducers/action-types';
import { accessOf } from '../reducers/subscription-rules';
import { whenMemberKnown } from '../stores/member';
import type { Thunk } from './thunk';

/** Reads the member's subscription anew. Offline the last known one stands; one that was never known is waited for. */
export const checkActiveSubscription = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  dispatch({ type: ActionType.CHECKING_ACTIVE_SUBSCRIPTION });
  const uid = getCurrentUid();
  let status: CurrentAccountStatus;
  try {
    const userDoc = await readUserDoc();
    if (!userDoc?.currentAccountStatus) {
      // What was written before the first answer may pass for the record here. The listener waits for all of it.
      whenMemberKnown(({ currentAccountStatus }) =>
        dispatch({ type: ActionType.SET_SUBSCRIPTION, subscription: currentAccountStatus }),
      );
      return;
    }
    status = { ...DEFAULT_ACCOUNT_STATUS, ...userDoc.currentAccountStatus };
  } catch (error) {
    console.error('subscription not read', error);
    if (accessOf(getState()) === 'unknown') {
      if (error instanceof UnknownOffline) whenBack(error, () => dispatch(checkActiveSubscription()));
      return;
    }
    status = getState().user.currentAccountStatus;
  }
  // After a sign-out the device would store the former member's access again.
  if (getCurrentUid() !== uid) return;
  dispatch({ type: ActionType.SET_SUBSCRIPTION, subscription: status });
};
