import { callable } from './cloud-function';

/** Lets the native layer of a phone sign in as the member who is signed in to the page. */
export const fetchCustomTokenCallable = callable(async (_data, { uid }, { auth }) => ({
  token: await auth.createCustomToken(uid),
}));
