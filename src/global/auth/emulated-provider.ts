/*
 * Asks for a name and an address in an alert and signs in to Firebase with a credential made from
 * the answer. Failures carry Firebase-style codes, so that callers can treat them like those of a
 * real provider's window.
 */
import { OAuthProvider, signInWithCredential, type UserCredential } from 'firebase/auth';
import { firebaseAuth } from '../cloud/firebase';
import { presentAlert } from '../ui/alert';
import type { SignInProvider } from './sign-in-providers';

/** Stands in for a provider's window in the local cloud, which takes anybody's word for who they are. */
export async function signInWithEmulatedProvider(provider: SignInProvider): Promise<UserCredential> {
  const { name, email } = await askForAccount(provider);
  // Plain JSON in place of a signed token, which the auth emulator accepts. The address doubles as
  // `sub`, so entering it again leads to the same account.
  const idToken = JSON.stringify({ sub: email, name, email, email_verified: true });
  return signInWithCredential(firebaseAuth!, new OAuthProvider(provider.id).credential({ idToken }));
}

async function askForAccount(provider: SignInProvider): Promise<{ name: string; email: string }> {
  const field = (name: string, type: 'text' | 'email', label: string) => ({
    name,
    type,
    placeholder: label,
    attributes: { 'aria-label': label },
  });
  const { role, values } = await presentAlert<{ name: string; email: string }>({
    header: `${provider.name} account`,
    message: 'In the local cloud any name and address will do.',
    inputs: [field('name', 'text', 'Name'), field('email', 'email', 'E-mail')],
    buttons: [
      { text: 'Cancel', role: 'cancel' },
      { text: 'Continue', role: 'confirm' },
    ],
  });
  // Checked before the address, so that a cancelled empty form counts as closed and not as
  // incomplete.
  if (role !== 'confirm') throw Object.assign(new Error('closed'), { code: 'auth/popup-closed-by-user' });
  // An empty name passes; an address is required, because it identifies the account.
  if (!values?.email) throw Object.assign(new Error('no address'), { code: 'auth/missing-email' });
  return values;
}
