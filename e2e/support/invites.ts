import { expect } from 'vitest';
import { services } from './members';

/** The one invite to an address. No mail is sent here; its link would be `/invite/<id>`. */
export async function sentInvite(email: string) {
  const invites = services.firestore.collection('invites').where('email', '==', email);
  await expect.poll(async () => (await invites.get()).size).toBe(1);
  return (await invites.get()).docs[0];
}
