import {
  createUserWithEmailAndPassword,
  sendPasswordResetEmail,
  signInWithEmailAndPassword,
  updateProfile,
} from 'firebase/auth';
import { trackEvent } from '../analytics/analytics';
import { attempt } from '../cloud/attempt';
import { firebaseAuth } from '../cloud/firebase';
import { fillMissingNames } from '../user-doc/user-doc-writes';

/** The least that the authentication service takes. */
export const MIN_PASSWORD_LENGTH = 6;

export interface EmailCredentials {
  email: string;
  password: string;
}

export async function signInWithEmail({ email, password }: EmailCredentials): Promise<void> {
  await signInWithEmailAndPassword(firebaseAuth!, email, password);
  void trackEvent('sign_in');
}

/** Creates an account and signs in to it. The application learns of it before the account has a name. */
export async function createAccount({ name, email, password }: EmailCredentials & { name: string }): Promise<void> {
  const { user } = await createUserWithEmailAndPassword(firebaseAuth!, email, password);
  void trackEvent('sign_in');
  // The account stands, so a name that isn't stored is no failed sign-up. The next sign-in fills it in.
  await Promise.all([
    attempt('display name', () => updateProfile(user, { displayName: name })),
    attempt('names', () => fillMissingNames(name)),
  ]);
}

/** Sends the link for a new password. Whether the address has an account stays unknown to whoever asks. */
export async function requestPasswordReset(email: string): Promise<void> {
  try {
    await sendPasswordResetEmail(firebaseAuth!, email);
  } catch (error) {
    if ((error as { code?: string }).code !== 'auth/user-not-found') throw error;
  }
}
