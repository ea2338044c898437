import { callable } from './cloud-function';

/** Notes whether the member has confirmed the e-mail address, which only the account itself knows. */
export const verifyUser = callable(async (_data, { uid }, { auth, firestore }) => {
  const { email = null, emailVerified } = await auth.getUser(uid);
  await firestore
    .doc(`users/${uid}`)
    .set({ currentAccountStatus: { email, email_verified: emailVerified } }, { merge: true });
  return { uid, emailVerified };
});
