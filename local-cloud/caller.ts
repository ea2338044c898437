import type { Auth } from 'firebase-admin/auth';

/** Who calls, as the ID token says. */
export interface Caller {
  uid: string;
  isStaff: boolean;
}

/** Null when the token is missing, forged, expired or of an account that is gone. */
export async function identifyCaller(auth: Auth, idToken: string | null | undefined): Promise<Caller | null> {
  if (!idToken) return null;
  try {
    const claims = await auth.verifyIdToken(idToken);
    return { uid: claims.uid, isStaff: claims.kavoraAdmin === true };
  } catch {
    return null;
  }
}
