import { type CredentialsRefusal, changeEmail } from '../global/auth/credentials';
import { attempt } from '../global/cloud/attempt';
import { getCurrentUserEmail } from '../global/user-doc/user-doc-writes';
import { refreshUserAuth, sendEmailVerification, signOut } from './auth';
import type { Thunk } from './thunk';
import { updateUserAccount } from './user';

/** Signs out; the reload that ends it opens the welcome page. */
export const signOutToWelcome = () => signOut('/welcome');

/** Resolves to nothing once the address has changed: the steps after that tell of their own failures. */
export const changeAccountEmail =
  (currentPassword: string, newEmail: string): Thunk<Promise<CredentialsRefusal | undefined>> =>
  async (dispatch) => {
    const refusal = await changeEmail(currentPassword, newEmail);
    if (refusal) return refusal;
    await Promise.all([
      dispatch(updateUserAccount({ email: getCurrentUserEmail() })),
      attempt('account', () => dispatch(refreshUserAuth())),
      dispatch(sendEmailVerification()),
    ]);
    return undefined;
  };
