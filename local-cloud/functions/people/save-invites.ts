/*
 * Turns a list of invites from staff into accounts and stored invites. The check walks through the
 * list and throws at the first entry that can't be accepted, before anything is written. Then the
 * invites are handled one after another: those with the password flag get a login, a user document
 * and their access, the others a document in invites.
 */
import type { Invite } from '../../../src/global/organizations/invite';
import { isInviteAddress, isTemporaryPassword } from '../../../src/global/organizations/invite-checks';
import type { StoredOrganization } from '../../../src/global/organizations/organization';
import { grantAccess } from '../../access/grant-access';
import { hasSeatsForEditors, joinOrganization } from '../../access/join-organization';
import type { CloudServices } from '../../cloud';
import { readById } from '../../read-by-id';
import { callable, Refusal } from '../cloud-function';

/**
 * For staff: an invite with a password becomes an account at once, any other is stored and so sent. The whole list is
 * checked first, since the portal offers all of it again after a refusal.
 */
export const saveInvites = callable(async (data, { isStaff }, cloud) => {
  if (!isStaff) throw new Refusal('permission-denied', 'Only staff may make accounts.');
  if (!Array.isArray(data)) throw new Refusal('invalid-argument', 'A list of invites is expected.');
  // Trimmed here once, so that the checks and the writes below see the same address.
  const invites: Invite[] = data.map((invite) => ({ ...invite, email: String(invite?.email ?? '').trim() }));
  await checkInvites(cloud, invites);

  // The password and its flag are taken out of the invite, so neither ends up in the stored
  // document.
  for (const { temporaryPassword: password, temporaryPasswordInvite, ...invite } of invites) {
    if (temporaryPasswordInvite) await makeAccount(cloud, invite, password);
    else {
      const document = cloud.firestore.collection('invites').doc();
      await document.set({ ...invite, id: document.id, createdOn: Date.now() });
    }
  }
  return { saved: invites.length };
});

async function checkInvites({ auth, firestore }: CloudServices, invites: Invite[]) {
  const newAccounts = new Set<string>();
  for (const { orgId, email, role, temporaryPassword, temporaryPasswordInvite } of invites) {
    const org = await readById<StoredOrganization>(firestore, 'organizations', orgId);
    if (!org) throw new Refusal('not-found', 'There is no such organization.');
    // Counts the editors of this organisation in the whole list: three of them are checked as 3
    // each time, and can't slip through as one and one and one.
    const newEditors = invites.filter((invite) => invite.orgId === orgId && invite.role === 'editor').length;
    if (role === 'editor' && !hasSeatsForEditors(org, newEditors))
      throw new Refusal('failed-precondition', `${org.name} has no seats left for its admins.`);
    if (!isInviteAddress(email)) throw new Refusal('invalid-argument', `"${email}" is no email address.`);
    if (!temporaryPasswordInvite) continue;

    if (!isTemporaryPassword(temporaryPassword))
      throw new Refusal('invalid-argument', `The password for ${email} is too short.`);
    const isTaken = await auth.getUserByEmail(email).then(Boolean, (error: { code?: string }) => {
      if (error.code === 'auth/user-not-found') return newAccounts.has(email.toLowerCase());
      throw error.code === 'auth/invalid-email'
        ? new Refusal('invalid-argument', `"${email}" is no email address.`)
        : error;
    });
    if (isTaken) throw new Refusal('already-exists', `${email} has an account already, or is listed twice.`);
    newAccounts.add(email.toLowerCase());
  }
}

async function makeAccount(cloud: CloudServices, invite: Invite, password?: string) {
  const { uid, email } = await cloud.auth.createUser({ email: invite.email, password });
  await cloud.firestore
    .doc(`users/${uid}`)
    .set({ account: { uid, email, locale: invite.locale ?? 'en', signUpDate: Date.now() } }, { merge: true });
  await grantAccess(cloud, uid, () => joinOrganization(cloud, uid, invite));
}
