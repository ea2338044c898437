/*
 * Checks how the auth and user reducers turn account data into state, by calling them as plain
 * functions with hand-made actions. The first group starts from one sign-in, whose state its tests
 * share and none of them changes, then refreshes the token or signs out. The second sends user
 * documents through the user reducer and looks at what is derived from them, what is replaced and
 * what stays.
 */
import { describe, expect, it } from 'vitest';
import type { AuthUser } from '../global/auth/auth-user';
import type { StoredUserDoc } from '../global/user-doc/user-doc';
import { type Action, ActionType } from './action-types';
import { authReducer, initialAuthState } from './auth';
import { initialUserState, userReducer } from './user';

/** As the authentication service hands it out: with tokens, and with times that change at every refresh. */
const account = (refreshedAt: number) =>
  ({
    displayName: 'Ada',
    email: 'ada@example.com',
    phoneNumber: null,
    photoURL: null,
    providerId: 'firebase',
    uid: 'ada',
    emailVerified: false,
    providerData: [{ providerId: 'password', uid: 'ada@example.com', email: 'ada@example.com', displayName: null }],
    accessToken: `token-${refreshedAt}`,
    stsTokenManager: { refreshToken: 'secret', expirationTime: refreshedAt },
    metadata: { lastLoginAt: refreshedAt },
  }) as AuthUser;

/**
 * The claims are the same at each call, so two sign-ins differ only in the token and the times
 * that come from `refreshedAt`.
 */
const signIn = (refreshedAt: number): Action<ActionType.SIGN_IN> => ({
  type: ActionType.SIGN_IN,
  user: account(refreshedAt),
  claims: { orgId: 'org', orgAdmin: ['org'], firebase: { sign_in_provider: 'password' } },
  oAuthInitiated: 'personify',
});

describe('the signed-in account', () => {
  const signedIn = authReducer(initialAuthState(), signIn(1));

  it('is known with its claims', () => {
    expect(signedIn).toMatchObject({
      authLoaded: true,
      isAuthenticated: true,
      shouldShowVerifyEmail: true,
      isProviderSignIn: true,
      orgId: 'org',
      orgAdmin: ['org'],
      kavoraAdmin: false,
      signInProvider: 'password',
    });
  });

  // `toBe` compares by reference: the second sign-in brings a new user object with another token,
  // yet the reducer has to hand back the user it already had.
  it('keeps no token and stays the same record when its token is refreshed', () => {
    expect(JSON.stringify(signedIn)).not.toMatch(/token|secret|lastLoginAt/i);
    expect(authReducer(signedIn, signIn(2)).user).toBe(signedIn.user);
  });

  // `authLoaded` and `areRightsKnown` stay true, so a signed-out state can be told from one that
  // is still loading.
  it('leaves with the sign-out, but for the partner whose sign-in was begun', () => {
    expect(authReducer(signedIn, { type: ActionType.SIGN_OUT })).toEqual({
      ...initialAuthState(),
      authLoaded: true,
      areRightsKnown: true,
      oAuthInitiated: 'personify',
    });
  });
});

describe('the user document', () => {
  const withDoc = (userDoc?: StoredUserDoc, state = initialUserState()) =>
    userReducer(state, { type: ActionType.SET_USER_DOC, userDoc });

  // A plan outranks nothing here, as no row has both sources. The slug `stronger-advanced` gives
  // goal and level, while `custom` has no second part and falls back to `beginner`.
  it.each<[string, StoredUserDoc | undefined, string, string]>([
    ['the plan', { plan: { currentPlanSlug: 'stronger-advanced' } }, 'stronger', 'advanced'],
    ['a plan without a level', { plan: { currentPlanSlug: 'custom' } }, 'custom', 'beginner'],
    ['the profile', { profile: { goal: 'GOAL_INJURY', activityLevel: 'intermediate' } }, 'custom', 'intermediate'],
    ['neither', undefined, 'fitter', 'beginner'],
  ])('recommends by %s', (_, userDoc, recommendedGoal, recommendedLevel) => {
    expect(withDoc(userDoc)).toMatchObject({ recommendedGoal, recommendedLevel, userLoaded: true });
  });

  // An environment that is unknown or absent ends as `prod`.
  it.each([
    ['kids', 'kids'],
    ['staging', 'prod'],
    [undefined, 'prod'],
  ])('account environment %s becomes %s', (env, expected) => {
    expect(withDoc({ account: { env } as StoredUserDoc['account'] }).account.env).toBe(expected);
  });

  it('replaces the parts that it carries and leaves the others', () => {
    const before = withDoc({
      account: { locale: 'de' },
      profile: { firstName: 'Ada' },
      challenges: { spring: {} },
      meta: { releaseData: { previousSignInTimestamp: 1, currentSignInTimestamp: 2 } },
    });
    // The second document has an account but no profile, challenges or meta.
    const after = withDoc({ account: { email: 'ada@example.com' }, workoutSettings: { breakLength: 20 } }, before);
    // The account is replaced as a whole: the locale `de` is gone, and `env` is filled in.
    expect(after.account).toEqual({ email: 'ada@example.com', env: 'prod' });
    expect(after.profile.firstName).toBe('Ada');
    // Challenges are the exception: a document without them clears them.
    expect(after.challenges).toBeUndefined();
    expect(after.workoutSettings).toEqual({ breakLength: 20 });
    expect(after.releaseData.currentSignInTimestamp).toBe(2);
  });
});
