import { Capacitor } from '@capacitor/core';
import { loadingController } from '@ionic/core';
import {
  type AuthCredential,
  FacebookAuthProvider,
  GoogleAuthProvider,
  OAuthProvider,
  signInWithCredential,
  signInWithCustomToken,
  type UserCredential,
} from 'firebase/auth';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { firebaseAuth } from '../cloud/firebase';
import { mergePreviousAccount } from '../cloud/firestore-documents';
import { KavoraMobile } from '../native/kavora-mobile';
import { showAlert } from '../ui/alert';
import { knownSignInErrorText } from './sign-in-errors';

/** Who signed in before. What that account holds moves to the one that signs in now. */
export type EarlierSignIn = Pick<UserCredential, 'user'>;

// The phone's own ways to sign in. Each says itself what went wrong and never rejects.

export const signInWithGoogleNative = (earlier?: EarlierSignIn): Promise<void> =>
  reportFailure(async () => {
    const { idToken, accessToken } = await KavoraMobile.loginWithGoogle();
    await signInAndMerge(GoogleAuthProvider.credential(idToken, accessToken), earlier);
  });

export const signInWithFacebookNative = (earlier?: EarlierSignIn): Promise<void> =>
  reportFailure(async () => {
    const token = (await KavoraMobile.loginWithFacebook())?.token;
    if (!token) throw new Error('Login not completed');
    await signInAndMerge(FacebookAuthProvider.credential(token), earlier);
  });

export const signInWithAppleNative = (earlier?: EarlierSignIn): Promise<void> =>
  reportFailure(async () => {
    if (Capacitor.getPlatform() !== 'ios') return;
    const { idToken, rawNonce } = await KavoraMobile.loginWithApple();
    await signInAndMerge(new OAuthProvider('apple.com').credential({ idToken, rawNonce }), earlier);
  });

/** The partners whose accounts the backend exchanges for ours, and the function that does it. */
const PARTNER_FUNCTIONS: Record<string, string> = {
  'personify-health': 'personifyEnhanceUser',
  'personify-pilot': 'personifyEnhanceUser',
  'virgin-pulse': 'virginPulseEnhanceUser',
};

/** Signs in with the account of a partner. */
export const signInWithOidcNative = (provider: string, scopes: string[]): Promise<void> =>
  reportFailure(async () => {
    const loading = await loadingController.create({});
    await loading.present();
    try {
      const answer = await KavoraMobile.loginWithOIDC({ provider, scopes });
      const exchange = PARTNER_FUNCTIONS[provider];
      if (!answer?.accessToken || !answer.uid || !exchange) throw new Error('Sign in failed. Try again later');
      const customToken = await callCloudFunction<string>(exchange, {
        token: answer.accessToken,
        preassignedUid: answer.uid,
      });
      await signInWithCustomToken(firebaseAuth!, customToken!);
    } finally {
      await loading.dismiss();
    }
  });

async function signInAndMerge(credential: AuthCredential, earlier?: EarlierSignIn) {
  // Proves that the earlier account is the member's own, which nobody can do after the new sign-in.
  const earlierToken = await earlier?.user.getIdToken();
  await signInWithCredential(firebaseAuth!, credential);
  if (earlier && earlierToken) await mergePreviousAccount(earlier.user.uid, earlierToken);
}

async function reportFailure(signIn: () => Promise<void>): Promise<void> {
  try {
    await signIn();
  } catch (error) {
    console.error('sign-in on the phone', error);
    const text = knownSignInErrorText(error) ?? (error as Error | null)?.message;
    if (text) void showAlert(text);
  }
}
