/*
 * Signs members in through the KavoraMobile plugin and turns its answer into a Firebase session.
 * Google, Facebook and Apple tokens become a Firebase credential, which goes to signInAndMerge
 * along with the earlier sign-in, if there is one. A partner's token goes to a cloud function
 * instead, whose custom token opens the session. Both paths run inside reportFailure, so the
 * promise doesn't tell a caller whether anybody got in.
 */
import { Capacitor } from '@capacitor/core';
import { FacebookAuthProvider, GoogleAuthProvider, OAuthProvider, signInWithCustomToken } from 'firebase/auth';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { firebaseAuth } from '../cloud/firebase';
import { KavoraMobile } from '../native/kavora-mobile';
import { showAlert } from '../ui/alert';
import { whileLoading } from '../ui/loading';
import { type EarlierSignIn, signInAndMerge } from './account-merge';
import { ACCOUNT_EXISTS, signInErrorText } from './sign-in-errors';

// The phone's own ways to sign in. Each says itself what went wrong and never rejects.

export const signInWithGoogleNative = (earlier?: EarlierSignIn): Promise<void> =>
  reportFailure(async () => {
    const { idToken, accessToken } = await KavoraMobile.loginWithGoogle();
    await signInAndMerge(GoogleAuthProvider.credential(idToken, accessToken), earlier);
  });

export const signInWithFacebookNative = (earlier?: EarlierSignIn): Promise<void> =>
  reportFailure(async () => {
    const token = (await KavoraMobile.loginWithFacebook())?.token;
    // No answer and an answer without a token end alike: nothing is merged, and this message
    // reaches the alert.
    if (!token) throw new Error('Login not completed');
    await signInAndMerge(FacebookAuthProvider.credential(token), earlier);
  });

export const signInWithAppleNative = (earlier?: EarlierSignIn): Promise<void> =>
  reportFailure(async () => {
    if (Capacitor.getPlatform() !== 'ios') return;
    const { idToken, rawNonce } = await KavoraMobile.loginWithApple();
    // Firebase checks the nonce in the ID token against rawNonce, so both have to come from the
    // same login.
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
  reportFailure(() =>
    whileLoading(async () => {
      const answer = await KavoraMobile.loginWithOIDC({ provider, scopes });
      const exchange = PARTNER_FUNCTIONS[provider];
      // A provider that PARTNER_FUNCTIONS doesn't list fails here too, before the backend is
      // called.
      if (!answer?.accessToken || !answer.uid || !exchange) throw new Error('Sign in failed. Try again later');
      const customToken = await callCloudFunction<string>(exchange, {
        token: answer.accessToken,
        preassignedUid: answer.uid,
      });
      await signInWithCustomToken(firebaseAuth!, customToken!);
    }),
  );

async function reportFailure(signIn: () => Promise<void>): Promise<void> {
  try {
    await signIn();
  } catch (error) {
    console.error('sign-in on the phone', error);
    // Even null can be thrown, and destructuring it would throw again inside the catch.
    const { code, message } = (error ?? {}) as { code?: unknown; message?: string };
    // Only ACCOUNT_EXISTS gets a translated text. Other errors show their own message, and one
    // without a message is only logged.
    const text = code === ACCOUNT_EXISTS ? signInErrorText(error) : message;
    if (text) void showAlert(text);
  }
}
