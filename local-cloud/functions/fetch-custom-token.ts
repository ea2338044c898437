import type { CallableFunction } from './function-types';

/** Lets the native layer of a phone sign in as the member who is signed in to the page. */
export const fetchCustomTokenCallable: CallableFunction = async (_data, { uid }, { auth }) => ({
  token: await auth.createCustomToken(uid),
});
