/*
 * Holds who is signed in and what their claims allow. A sign-in action passes through signedIn,
 * which rebuilds the account and every claim field from the payload. A sign-out goes back to the
 * initial state but marks the answer as known. Each change returns a new state object, so readers
 * can compare by reference.
 */
import { type AuthUser, toAuthUser } from '../global/auth/auth-user';
import { deepEqual } from '../global/utils/records';
import { type Action, ActionType } from './action-types';

export interface AuthState {
  /** The sign-in state is known. */
  authLoaded: boolean;
  isAuthenticated: boolean;
  /** The claims below have come. Until then nobody may be refused for want of one. */
  areRightsKnown: boolean;
  user: AuthUser;
  verifyEmailSent: boolean;
  /**
   * True only for an account with a password provider whose emailVerified is exactly false; null
   * does not count as unverified.
   */
  shouldShowVerifyEmail: boolean;
  orgId: string | null;
  orgPermission: string | null;
  orgAdmin: string[] | null;
  orgOwner: string[] | null;
  curriculumOnly: string[] | null;
  /** The staff claim. */
  kavoraAdmin: boolean;
  /** The partner whose sign-in was begun on this device. */
  oAuthInitiated: string | null;
  loginValidUntil?: number;
  signInProvider?: string;
  /**
   * True when the account lists at least one provider, the password one included.
   */
  isProviderSignIn?: boolean;
}

export const initialAuthState = (): AuthState => ({
  authLoaded: false,
  isAuthenticated: false,
  areRightsKnown: false,
  user: {
    displayName: null,
    email: null,
    phoneNumber: null,
    photoURL: null,
    providerId: null,
    uid: null,
    providerData: [],
    emailVerified: null,
  },
  verifyEmailSent: true,
  shouldShowVerifyEmail: false,
  orgId: null,
  orgPermission: null,
  orgAdmin: null,
  orgOwner: null,
  curriculumOnly: null,
  kavoraAdmin: false,
  oAuthInitiated: null,
});

export function authReducer(state = initialAuthState(), action: Action): AuthState {
  switch (action.type) {
    case ActionType.SIGN_IN:
      return signedIn(state, action);
    case ActionType.SET_VERIFY_EMAIL_SENT:
      return { ...state, verifyEmailSent: action.verifyEmailSent };
    case ActionType.SIGN_OUT:
      // Signed out is a known answer, unlike the state at the start, so both flags are true and
      // nobody waits for claims. The partner begun on this device outlives the sign-out.
      return { ...initialAuthState(), authLoaded: true, areRightsKnown: true, oAuthInitiated: state.oAuthInitiated };
    default:
      return state;
  }
}

/**
 * A sign-in without claims wipes those held before and sets areRightsKnown to false. A later
 * sign-in action with claims fills them in.
 */
function signedIn(state: AuthState, { user: account, claims, oAuthInitiated }: Action<ActionType.SIGN_IN>): AuthState {
  const user = toAuthUser(account);
  return {
    ...state,
    // Pages watch the account: the same one stays the same record.
    user: deepEqual(user, state.user) ? state.user : user,
    authLoaded: true,
    isAuthenticated: true,
    areRightsKnown: Boolean(claims),
    shouldShowVerifyEmail:
      user.emailVerified === false && user.providerData.some(({ providerId }) => providerId === 'password'),
    isProviderSignIn: user.providerData.length > 0,
    orgId: claims?.orgId ?? null,
    orgPermission: claims?.orgPermission ?? null,
    orgAdmin: claims?.orgAdmin ?? null,
    orgOwner: claims?.orgOwner ?? null,
    curriculumOnly: claims?.curriculumOnly ?? null,
    kavoraAdmin: claims?.kavoraAdmin ?? false,
    loginValidUntil: claims?.loginValidUntil,
    signInProvider: claims?.firebase?.sign_in_provider,
    oAuthInitiated,
  };
}
