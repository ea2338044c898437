/*
 * Checks what the backend derives from changes to organisation and user documents. An
 * administrator of one organisation joins another, is renamed, promoted and removed, and after
 * each change the test waits for the rows, counters and claims that follow from it. No browser is
 * involved. The steps build on each other, so their order matters. Derived data arrives late,
 * which is why `stored` and `claims` are polled.
 */
import { expect, it } from 'vitest';
import { joinOrganization } from '../local-cloud/access/join-organization';
import { arrange } from './support/access';
import { activeSubscription, services } from './support/members';
import { createOrganization } from './support/organizations';

const { auth, firestore } = services;
const stored = (path: string) => expect.poll(async () => (await firestore.doc(path).get()).data());

it('rows, seats, roles and access follow a member who joins, is renamed, promoted and removed', async () => {
  const sponsored = { currentAccountStatus: { ...activeSubscription(), source: 'organization' as const } };
  const [{ orgId, groupIds }, former] = await Promise.all([
    createOrganization({ groups: ['Sales'] }),
    createOrganization({ admin: { groups: ['Board'], userDoc: sponsored } }),
  ]);
  const { uid } = former.admin;
  const [organization, member] = [`organizations/${orgId}`, `users/${uid}`];
  const claims = async () => (await auth.getUser(uid)).customClaims;

  await joinOrganization(services, uid, { orgId, groups: [groupIds.Sales, former.groupIds.Board] });
  // Owning the former organisation gives no right in this one. The effects of its founding may still be under way.
  await expect.poll(claims).toEqual({ orgId, orgOwner: [former.orgId], orgAdmin: [] });
  await firestore.doc(member).update({
    'profile.firstName': 'Sasha',
    'profile.lastName': 'L'.repeat(5000),
    'account.email': 'ceo@works.example',
  });
  // Only the first name comes through as written. The 5000 letters of the last name are cut to
  // 100, and the email stays the one the member was created with, whatever the user document now
  // says.
  await stored(`groups/${groupIds.Sales}/members/${uid}`).toMatchObject({
    firstName: 'Sasha',
    lastName: 'L'.repeat(100),
    email: former.admin.email,
    groups: [groupIds.Sales],
  });
  await stored(`groups/${former.groupIds.Board}/members/${uid}`).toBeUndefined();
  // The two counts move against each other and keep their sum: 2 and 58 make 60 here, 1 and 59
  // after the member has left.
  await stored(organization).toMatchObject({ totalActivatedRedemptions: 2, totalRedemptionsLeft: 58 });

  await firestore.doc(organization).update({ editors: [uid] });
  await stored(`orgAdmins/${uid}`).toMatchObject({ firstName: 'Sasha', orgIds: [former.orgId, orgId] });
  expect(await claims()).toMatchObject({ orgAdmin: [orgId], orgPermission: 'editor' });

  await arrange({ [`invites/${uid}`]: { orgId, email: 'ines@nowhere.invalid', groups: [groupIds.Sales] } });
  // Deleting the group must take its id out of both the invitation and the member's row.
  await firestore.doc(`groups/${groupIds.Sales}`).delete();
  await stored(`invites/${uid}`).toMatchObject({ emailStatus: 'failed-permanent', groups: [] });
  await stored(`${organization}/members/${uid}`).toMatchObject({ groups: [] });

  await firestore.doc(organization).update({ editors: [] });
  await firestore.doc(member).update({ 'account.orgId': null });
  await stored(`${organization}/members/${uid}`).toBeUndefined();
  await stored(organization).toMatchObject({ totalActivatedRedemptions: 1, totalRedemptionsLeft: 59 });
  await stored(member).toMatchObject({ currentAccountStatus: { is_active_subscriber: false } });
  // Leaving clears `orgId` and `orgAdmin`, but the former organisation is still owned.
  await expect.poll(claims).toEqual({ orgId: null, orgOwner: [former.orgId], orgAdmin: [] });
});
