import { fetchSignInMethodsForEmail } from 'firebase/auth';
import { firebaseAuth } from '../cloud/firebase';

/** A no is not certain: the service may keep its addresses to itself, and then only refuses the sign-up. */
export const hasAccount = async (email?: string): Promise<boolean> =>
  !!email && (await fetchSignInMethodsForEmail(firebaseAuth!, email)).length > 0;

export const isAddressTaken = (error: unknown): boolean =>
  ['auth/email-already-in-use', 'auth/credential-already-in-use'].includes((error as { code?: string })?.code ?? '');
