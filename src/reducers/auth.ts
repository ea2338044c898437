/** What the application keeps of the signed-in account: nothing that changes while the member stays the same. */
export interface AuthUser {
  displayName: string | null;
  email: string | null;
  phoneNumber: string | null;
  photoURL: string | null;
  providerId: string | null;
  uid: string | null;
  providerData: { providerId: string; uid?: string; email?: string | null; displayName?: string | null }[];
  emailVerified: boolean | null;
}

/** The claims of the member's ID token, as the backend sets them. */
export interface AuthClaims {
  orgId?: string | null;
  orgPermission?: string | null;
  /** Ids of the organisations that the member administers, owns, or reaches for their curriculum alone. */
  orgAdmin?: string[] | null;
  orgOwner?: string[] | null;
  curriculumOnly?: string[] | null;
  kavoraAdmin?: boolean;
  loginValidUntil?: number;
  firebase?: { sign_in_provider?: string };
}

export interface AuthState {
  /** The sign-in state is known. */
  authLoaded: boolean;
  isAuthenticated: boolean;
  user: AuthUser;
  verifyEmailSent: boolean;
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
  isProviderSignIn?: boolean;
}

export const initialAuthState = (): AuthState => ({
  authLoaded: false,
  isAuthenticated: false,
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
