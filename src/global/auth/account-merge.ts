import { type AuthCredential, signInWithCredential, type UserCredential } from 'firebase/auth';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { firebaseAuth } from '../cloud/firebase';

/** Who signed in before. What that account holds moves to the one that signs in now. */
export type EarlierSignIn = Pick<UserCredential, 'user'>;

let lastMerge: Promise<unknown> | undefined;

/** Resolves when no merge is under way, however it ended. A reload before that would leave the earlier data behind. */
export const accountMergeEnded = async (): Promise<unknown> => lastMerge?.catch(() => {});

/** Signs in, and brings the data of an earlier account along. A merge that fails leaves the member signed in. */
export async function signInAndMerge(credential: AuthCredential, earlier?: EarlierSignIn): Promise<void> {
  const signIn = () => signInWithCredential(firebaseAuth!, credential);
  if (!earlier) {
    await signIn();
    return;
  }
  // Proves that the earlier account is the member's own, which nobody can do after the new sign-in.
  const earlierToken = await earlier.user.getIdToken();
  lastMerge = signIn().then(() => mergePreviousAccount(earlier.user.uid, earlierToken));
  await lastMerge;
}

/**
 * Moves what an earlier account of the member holds to the signed-in one. Its ID token, taken before the new sign-in,
 * proves that it is theirs.
 */
export async function mergePreviousAccount(mergeUid: string, mergeIdToken: string): Promise<void> {
  await callCloudFunction('mergeUidToAuthUser', { mergeUid, mergeIdToken });
}
