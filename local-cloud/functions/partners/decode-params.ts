import { openCallable, Refusal } from '../cloud-function';

/** Reads a partner's link. Here its address is only written in base64url, so that anybody can make one to try. */
export const decodeParams = openCallable(async ({ email, wellhubId }) => {
  const address = Buffer.from(String(email), 'base64url').toString('utf8');
  if (!/^[\w.+-]+@[\w.-]+$/.test(address)) throw new Refusal('invalid-argument', 'This link holds no address.');
  return { email: address, wellhubId: wellhubId || undefined };
});
