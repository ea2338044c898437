import { firebaseAuth } from '../cloud/firebase';
import { serviceAddresses } from '../deployment/deployment';
import { requestJson } from '../http/request-json';

export const TV_CODE_LENGTH = 6;

/** Puts the signed-in account on the TV that shows the code. The token proves that the uid is the sender's own. */
export async function linkTv(code: string): Promise<void> {
  const user = firebaseAuth?.currentUser;
  if (!user) throw new Error('Nobody is signed in.');
  await requestJson({
    method: 'POST',
    url: `${serviceAddresses.contentApi}/v1/tvos-auth/${encodeURIComponent(code)}/${encodeURIComponent(user.uid)}`,
    headers: { Authorization: `Bearer ${await user.getIdToken()}` },
  });
}
