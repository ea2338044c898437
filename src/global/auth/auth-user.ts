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

/** The authentication service's account also carries tokens and sign-in times; they stay behind. */
export function toAuthUser(account: AuthUser): AuthUser {
  const { displayName, email, phoneNumber, photoURL, providerId, uid, emailVerified } = account;
  return {
    displayName,
    email,
    phoneNumber,
    photoURL,
    providerId,
    uid,
    providerData: (account.providerData ?? []).map((provider) => ({
      providerId: provider.providerId,
      uid: provider.uid,
      email: provider.email,
      displayName: provider.displayName,
    })),
    emailVerified,
  };
}
