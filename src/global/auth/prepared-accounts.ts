import {
  EmailAuthProvider,
  linkWithCredential,
  signInWithCustomToken,
  type User,
  updateCurrentUser,
  updatePassword,
  updateProfile,
} from 'firebase/auth';
import { attempt } from '../cloud/attempt';
import { firebaseAuth, withSeparateAuth } from '../cloud/firebase';
import { updateUserProfile } from '../user-doc/user-doc-writes';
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
function uidOfToken(token: string): string | undefined {
  try {
    return JSON.parse(atob(token.split('.')[1].replace(/-/g, '+').replace(/_/g, '/'))).uid;
  } catch {
    return undefined;
  }
}

/** Whose form for a password is open in this tab. */
const PASSWORD_FORM_KEY = 'password-form-uid';

/**
 * Signs in to the account of a link. Nothing while somebody is signed in, whom no link replaces. A link that asks for a
 * password keeps its own account at the form until there is one, also when the page is loaded anew without the token.
 */
export async function signInByLink(token: string, asksForPassword: boolean): Promise<User | undefined> {
  const current = await restoredUser();
  const tokenUid = uidOfToken(token);
  const leadsToAnother = !!current && (tokenUid ?? current.uid) !== current.uid;
  // Without a login of its own the account is lost to whoever signs out.
  const lacksLogin = !!current && !current.providerData.length && current.uid === tokenUid;
  const isAtForm =
    asksForPassword &&
    !!current &&
    !leadsToAnother &&
    (lacksLogin || current.uid === sessionStorage.getItem(PASSWORD_FORM_KEY));
  if (current && !isAtForm) return undefined;
  // Only a fresh sign-in may set a password, but an old token is no reason to lose the form.
  const user = token ? await signInWithToken(token).catch((error) => current ?? Promise.reject(error)) : current;
  if (!user) throw new Error('The link has no token.');
  if (asksForPassword) sessionStorage.setItem(PASSWORD_FORM_KEY, user.uid);
  return user;
}

/**
 * Gives the token's account an address and a password, and then signs in to it. Where they are refused, nobody stays
 * behind in an account that only this token leads to.
 */
export const linkLogin = (token: string, { email, password }: EmailCredentials): Promise<void> =>
  withSeparateAuth(async (auth) => {
    const { user } = await signInWithCustomToken(auth, token);
    await linkWithCredential(user, EmailAuthProvider.credential(email, password));
    await updateCurrentUser(firebaseAuth!, user);
  });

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
