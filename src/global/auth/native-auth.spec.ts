/*
 * Checks the native sign-ins against a faked phone plugin, Firebase and cloud functions. Each fake
 * appends what it receives to `steps`, so one comparison shows both what was sent and in which
 * order, alerts included. Setting `refused.with` makes the Firebase sign-in fail with that error.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { EarlierSignIn } from './account-merge';
import {
  signInWithAppleNative,
  signInWithFacebookNative,
  signInWithGoogleNative,
  signInWithOidcNative,
} from './native-auth';

/**
 * Facebook resolves to nothing, which stands for a login that was not completed; the others
 * deliver tokens.
 */
const phone = vi.hoisted(() => ({
  loginWithGoogle: vi.fn(async () => ({ idToken: 'google-token', accessToken: 'access' })),
  loginWithFacebook: vi.fn(async (): Promise<{ token: string } | undefined> => undefined),
  loginWithApple: vi.fn(async () => ({ idToken: 'apple-token', rawNonce: 'nonce' })),
  loginWithOIDC: vi.fn(async () => ({ accessToken: 'partner-token', uid: 'partner-uid' })),
}));
/** What reached the services, in order. */
const steps = vi.hoisted(() => [] as unknown[]);
const refused = vi.hoisted(() => ({ with: undefined as unknown }));

vi.mock('@capacitor/core', () => ({ Capacitor: { getPlatform: () => 'ios' } }));
// Runs the work at once, without a loading indicator.
vi.mock('../ui/loading', () => ({ whileLoading: (work: () => unknown) => work() }));
vi.mock('firebase/auth', () => {
  const signIn = (kind: string) => async (_auth: unknown, credential: unknown) => {
    // Thrown before the step is noted, so a refused sign-in leaves nothing but its alert in
    // `steps`.
    if (refused.with) throw refused.with;
    steps.push([kind, credential]);
  };
  return {
    FacebookAuthProvider: { credential: (token: string) => token },
    GoogleAuthProvider: { credential: (idToken: string) => idToken },
    OAuthProvider: class {
      /**
       * Credentials shrink to their token, which lets the expectations compare plain strings.
       */
      credential = ({ idToken }: { idToken: string }) => idToken;
    },
    signInWithCredential: signIn('credential'),
    signInWithCustomToken: signIn('custom token'),
  };
});
vi.mock('../native/kavora-mobile', () => ({ KavoraMobile: phone }));
vi.mock('../cloud/firebase', () => ({ firebaseAuth: {} }));
vi.mock('../cloud/call-cloud-function', () => ({
  callCloudFunction: async (name: string, request: unknown) => {
    steps.push([name, request]);
    // Every cloud function answers with this; the exchange test finds it again as the custom
    // token.
    return 'custom';
  },
}));
vi.mock('../ui/alert', () => ({ showAlert: async (header: string) => void steps.push(['alert', header]) }));
vi.mock('../translations/translate', () => ({
  // Gives back the key and the address, so that an expectation shows which text was chosen and for
  // whom.
  translate: (key: string, values?: { email?: string }) => [key, values?.email].filter(Boolean).join(' '),
}));

beforeEach(() => {
  // Emptied in place, because the fakes hold on to this same array.
  steps.length = 0;
  refused.with = undefined;
  vi.spyOn(console, 'error').mockReturnValue();
});

it('moves an earlier account over with a token taken while it was still signed in', async () => {
  // The token depends on the order: with no step noted yet it is `proof`, but after the new
  // sign-in it would be `too late`.
  const user = { uid: 'visitor', getIdToken: async () => (steps.length ? 'too late' : 'proof') };
  await signInWithGoogleNative({ user } as unknown as EarlierSignIn);
  // Without an earlier account there is a sign-in and no merge, so this adds a single step.
  await signInWithAppleNative();
  expect(steps).toEqual([
    ['credential', 'google-token'],
    ['mergeUidToAuthUser', { mergeUid: 'visitor', mergeIdToken: 'proof' }],
    ['credential', 'apple-token'],
  ]);
});

it.each([
  ['personify-health', 'personifyEnhanceUser'],
  ['virgin-pulse', 'virginPulseEnhanceUser'],
])('exchanges an account of %s for one of ours', async (provider, exchange) => {
  // The partner's token and uid go to the exchange function first, and its answer is what signs
  // the member in. Each partner has a function of its own.
  await signInWithOidcNative(provider, ['openid']);
  expect(steps).toEqual([
    [exchange, { token: 'partner-token', preassignedUid: 'partner-uid' }],
    ['custom token', 'custom'],
  ]);
});

// Each row holds a title, the sign-in, the error that Firebase throws and the text expected. The
// first two rows need no error, as they fail before Firebase is asked. Comparing all of `steps`
// also proves that no sign-in or exchange went through.
it.each([
  ['a sign-in that was not completed', signInWithFacebookNative, undefined, 'Login not completed'],
  [
    'an unknown partner',
    () => signInWithOidcNative('somebody', ['openid']),
    undefined,
    'Sign in failed. Try again later',
  ],
  [
    'an address with another provider',
    signInWithGoogleNative,
    { code: 'auth/account-exists-with-different-credential', customData: { email: 'anna@example.com' } },
    'ACCOUNT_EXISTS_SIGN_IN_WITH_PROVIDER anna@example.com',
  ],
  [
    'a token that is refused, without blaming a password',
    signInWithGoogleNative,
    { code: 'auth/invalid-credential', message: 'Token expired' },
    'Token expired',
  ],
  ['a refusal of the plugin', signInWithAppleNative, new Error('No Apple account'), 'No Apple account'],
])('says so after %s', async (_, signIn: () => Promise<void>, error, text) => {
  refused.with = error;
  await signIn();
  expect(steps).toEqual([['alert', text]]);
});

it('says nothing about an error without words', async () => {
  // Neither a code nor a message, so there is nothing to show, and the sign-in still resolves.
  refused.with = {};
  await signInWithGoogleNative();
  expect(steps).toEqual([]);
});
