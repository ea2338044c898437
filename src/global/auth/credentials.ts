import { EmailAuthProvider, reauthenticateWithCredential, type User, updateEmail, updatePassword } from 'firebase/auth';
import { firebaseAuth } from '../cloud/firebase';
import { translate } from '../translations/translate';
import { signInErrorText } from './sign-in-errors';

/** Why a new address or password was not accepted. */
export interface CredentialsRefusal {
  text: string;
  /** The field to correct, where one is to blame. */
  field?: 'currentPassword' | 'newEmail' | 'newPassword';
}

/** Resolves to nothing when the member signs in with the new address from now on. */
export const changeEmail = (currentPassword: string, newEmail: string) =>
  // An empty address would be taken as the wish to have none.
  withPassword(currentPassword, (user) =>
    newEmail ? updateEmail(user, newEmail) : Promise.reject({ code: 'auth/missing-email' }),
  );

/** Resolves to nothing when the new password holds. */
export const changePassword = (currentPassword: string, newPassword: string) =>
  withPassword(currentPassword, (user) => updatePassword(user, newPassword));

/** Whoever finds a device signed in doesn't get the account with it. */
async function withPassword(
  password: string,
  change: (user: User) => Promise<void>,
): Promise<CredentialsRefusal | undefined> {
  const user = firebaseAuth?.currentUser;
  if (!user?.email) return { text: translate('SIGN_IN_AGAIN') };
  if (!password) return { text: translate('PASSWORD_MISSING'), field: 'currentPassword' };
  try {
    await reauthenticateWithCredential(user, EmailAuthProvider.credential(user.email, password)).catch(
      async (error) => {
        // Not the password may be wrong but the address: changed on another device, which ended this session. This finds out.
        await user.reload();
        throw error;
      },
    );
    await change(user);
    return undefined;
  } catch (error) {
    console.warn('sign-in details not changed', error);
    return refusalOf(error);
  }
}

const FIELDS: Record<string, CredentialsRefusal['field']> = {
  'auth/wrong-password': 'currentPassword',
  'auth/invalid-credential': 'currentPassword',
  'auth/email-already-in-use': 'newEmail',
  'auth/invalid-email': 'newEmail',
  'auth/missing-email': 'newEmail',
  'auth/weak-password': 'newPassword',
};

function refusalOf(error: unknown): CredentialsRefusal {
  const field = FIELDS[(error as { code?: string }).code ?? ''];
  // The address is known to be right here, unlike in the sign-in form.
  return { field, text: field === 'currentPassword' ? translate('PASSWORD_ERROR') : signInErrorText(error) };
}
