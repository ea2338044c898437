import {
  EmailAuthProvider,
  linkWithCredential,
  signInWithCustomToken,
  type User,
  updatePassword,
  updateProfile,
} from 'firebase/auth';
import { attempt } from '../cloud/attempt';
import { firebaseAuth } from '../cloud/firebase';
import { updateUserProfile } from '../user-doc/user-doc-writes';
import type { AuthUser } from './auth-user';
import type { EmailCredentials } from './email-accounts';

// Accounts that the backend made for a member, who gets into them with a token and then gives them a login.

/** Who is signed in, once the device's earlier session has been looked at. */
export async function restoredUser(): Promise<User | undefined> {
  await firebaseAuth?.authStateReady();
  return firebaseAuth?.currentUser ?? undefined;
}

const signInWithToken = async (token: string): Promise<User> =>
  (await signInWithCustomToken(firebaseAuth!, token)).user;

/** Whose account a token leads to. */
export function uidOfToken(token: string): string | undefined {
  try {
    return JSON.parse(atob(token.split('.')[1].replace(/-/g, '+').replace(/_/g, '/'))).uid;
  } catch {
    return undefined;
  }
}

/** The member is in the token's account, and could not come back to it after signing out. */
export const lacksLogin = ({ uid, providerData }: AuthUser, token?: string): boolean =>
  !providerData.length && !!token && uid === uidOfToken(token);

/** Whose form for a password is open in this tab. */
const PASSWORD_FORM_KEY = 'password-form-uid';

/**
 * Signs in to the account of a link. Nothing while somebody is signed in, whom no link replaces. A link that asks for a
 * password keeps its own account at the form until there is one, also when the page is loaded anew without the token.
 */
export async function signInByLink(token: string, asksForPassword: boolean): Promise<User | undefined> {
  const current = await restoredUser();
  const leadsToAnother = !!current && (uidOfToken(token) ?? current.uid) !== current.uid;
  const isAtForm =
    asksForPassword &&
    !!current &&
    !leadsToAnother &&
    (lacksLogin(current, token) || current.uid === sessionStorage.getItem(PASSWORD_FORM_KEY));
  if (current && !isAtForm) return undefined;
  // Only a fresh sign-in may set a password, but an old token is no reason to lose the form.
  const user = token ? await signInWithToken(token).catch((error) => current ?? Promise.reject(error)) : current;
  if (!user) throw new Error('The link has no token.');
  if (asksForPassword) sessionStorage.setItem(PASSWORD_FORM_KEY, user.uid);
  return user;
}

/** Gives the token's account an address and a password. After a refused password only that is tried again. */
export async function linkLogin(token: string, { email, password }: EmailCredentials): Promise<void> {
  const current = firebaseAuth?.currentUser;
  const user = current && current.uid === uidOfToken(token) ? current : await signInWithToken(token);
  await linkWithCredential(user, EmailAuthProvider.credential(email, password));
}

/**
 * An account without an address takes the typed one too, or the password would open nothing. Once the login stands, a
 * name that isn't stored is no failure.
 */
export async function setPasswordAndNames(
  { email, password }: EmailCredentials,
  firstName: string,
  lastName: string,
): Promise<void> {
  const user = firebaseAuth?.currentUser;
  if (!user) throw new Error('Nobody is signed in.');
  if (user.email) await updatePassword(user, password);
  else await linkWithCredential(user, EmailAuthProvider.credential(email, password));
  sessionStorage.removeItem(PASSWORD_FORM_KEY);
  void attempt('display name', () => updateProfile(user, { displayName: `${firstName} ${lastName}`.trim() }));
  void updateUserProfile({ firstName, lastName });
}
