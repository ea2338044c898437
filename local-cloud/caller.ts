import type { Auth } from 'firebase-admin/auth';
import type { AuthClaims } from '../src/global/auth/auth-user';

/** Who calls, as the ID token says. */
export interface Caller {
  uid: string;
  isStaff: boolean;
  claims: AuthClaims;
}

/**
 * Null when the token is missing, malformed, expired or of an account that is gone. The emulator's tokens carry no
 * signature, which is why nothing of the local cloud listens beyond this machine.
 */
export async function identifyCaller(auth: Auth, idToken: string | null | undefined): Promise<Caller | null> {
  if (!idToken) return null;
  try {
    const claims = await auth.verifyIdToken(idToken);
    return { uid: claims.uid, isStaff: claims.kavoraAdmin === true, claims };
  } catch {
    return null;
  }
}
