import { firebaseAuth } from './firebase';

/** Who is signed in; nothing for a visitor. */
export const getCurrentUid = (): string | undefined => firebaseAuth?.currentUser?.uid;
