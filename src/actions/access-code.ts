import { callUntilAnswered } from '../global/cloud/call-cloud-function';
import { unexplainedFailure } from '../global/cloud/failure-text';
import { translate } from '../global/translations/translate';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

/** `code` is the key of the text that gives the reason. */
type Redemption = { error?: boolean; code?: string };

/** Forgets how the last code ended. */
export const clearAccessCodeOutcome = (): Thunk => (dispatch) => {
  dispatch({ type: ActionType.SET_REFERRAL_CODE_ERROR, message: null });
  dispatch({ type: ActionType.SET_REFERRAL_CODE_SUCCESS, message: null });
};

/** Redeems a code for the signed-in member and answers whether it was applied. The `purchase` slice has the words. */
export const submitAccessCode =
  (code: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    if (!getState().auth.isAuthenticated) return false;
    dispatch(clearAccessCodeOutcome());
    const redemption = await redeem(code);
    if (!redemption) return false;
    if (redemption.error) {
      dispatch({ type: ActionType.SET_REFERRAL_CODE_ERROR, message: refusalText(redemption.code, code) });
      return false;
    }
    dispatch({ type: ActionType.SET_REFERRAL_CODE_SUCCESS, message: translate('CODE_APPLIED') });
    dispatch({ type: ActionType.SET_PAYMENT_SUCCESS });
    return true;
  };

const redeem = (accessCode: string): Promise<Redemption | undefined> =>
  callUntilAnswered<Redemption>('consumeAccessCode', { accessCode }).catch((error: Redemption) => {
    console.error('access code not redeemed', error);
    return { error: true, code: error.code };
  });

/** A failed call has a code like "functions/internal", for which there is no text. */
function refusalText(key: string | undefined, code: string): string {
  const text = key && translate(key, { code });
  return text && text !== key ? text : unexplainedFailure();
}
