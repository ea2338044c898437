import { createUserWithEmailAndPassword } from 'firebase/auth';
import type { EmailCredentials } from '../global/auth/email-accounts';
import { linkLogin } from '../global/auth/prepared-accounts';
import { attempt } from '../global/cloud/attempt';
import { firebaseAuth } from '../global/cloud/firebase';
import { QUIETLY } from '../global/cloud/settle-write';
import { getCurrentUserEmail, updateUserAccountDoc } from '../global/user-doc/user-doc-writes';
import { within } from '../packages/kv-api';
import { followState } from '../stores/follow-state';
import { refreshUserAuth } from './sign-in-sequence';
import { checkActiveSubscription } from './subscription';
import type { Thunk } from './thunk';

/** Longer than the sign-in takes when each of its steps is slow. */
const SIGN_IN_PATIENCE_MS = 30_000;

/** Resolves when the application has taken the new member in, which is a while after the service has. */
export const untilSignedIn = (): Thunk<Promise<void>> => async (_dispatch, getState) => {
  if (getState().auth.isAuthenticated) return;
  let stop = () => {};
  const signedIn = new Promise<boolean>((resolve) => {
    stop = followState(({ auth }) => auth.isAuthenticated, resolve);
  });
  await within(SIGN_IN_PATIENCE_MS, signedIn);
  stop();
};

/** Fetches what the backend has just granted: the subscription, and the claims with the organisation. Never fails. */
export const refreshAccess = (): Thunk<Promise<void>> => async (dispatch) => {
  await Promise.all([
    attempt('subscription', () => dispatch(checkActiveSubscription())),
    attempt('claims', () => dispatch(refreshUserAuth())),
  ]);
};

/** Makes a new account, or with a token gives the prepared one its login. Ends with the member signed in. */
export const createSponsoredAccount =
  (credentials: EmailCredentials, preparedToken?: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    const { email, password } = credentials;
    if (preparedToken) await linkLogin(preparedToken, credentials);
    else await createUserWithEmailAndPassword(firebaseAuth!, email, password);
    void updateUserAccountDoc({ email: getCurrentUserEmail(), authType: 'email' }, QUIETLY);
    await dispatch(untilSignedIn());
    if (preparedToken) await dispatch(refreshAccess());
  };
