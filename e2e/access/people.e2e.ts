/*
 * Runs the backend calls by which people come into an organisation: invites, eligibility files,
 * access codes and links. Each test creates its organisations and members, makes the calls through
 * a client signed in as one of them, and then reads the stored documents with the services' own
 * access. Rejected calls come before accepted ones with the same input, so that anything left
 * behind by a failure would show up afterwards.
 */
import { randomUUID } from 'node:crypto';
import { describe, expect, it, onTestFinished } from 'vitest';
import { signIn } from '../../local-cloud/members/accounts';
import { arrange } from '../support/access';
import { openClient } from '../support/member-client';
import { createMember, services, type TestMember } from '../support/members';
import { createOrganization } from '../support/organizations';

/**
 * Opens a client for the member and hands out only its call function. Closing is registered with
 * onTestFinished, so this has to be called while a test is running.
 */
async function callsOf(member: TestMember) {
  const client = await openClient(member);
  onTestFinished(client.close);
  return client.call;
}

/**
 * Gives undefined where no document is stored, which the membership check in the last test relies
 * on.
 */
const stored = async (path: string) => (await services.firestore.doc(path).get()).data();
const documentsOf = async (collection: string, orgId: string) =>
  (await services.firestore.collection(collection).where('orgId', '==', orgId).get()).docs;

describe('invites in the backend', () => {
  it('become accounts for staff alone, all or none, and no password is kept', async () => {
    const { orgId, admin, groupIds } = await createOrganization({ groups: ['Dock'] });
    const staff = await callsOf(await createMember({ claims: { kavoraAdmin: true } }));
    // The random address keeps invites of different runs from meeting an account that exists
    // already.
    const invite = (fields: object) => ({
      orgId,
      firstName: 'Nia',
      email: `${randomUUID()}@kavora.example`,
      ...fields,
    });
    const password = { temporaryPassword: 'first-step', temporaryPasswordInvite: true };
    // Both carry a password, but only the first has the flag that turns it into an account at
    // once; the second remains an invite.
    const [instant, mailed] = [
      invite({ ...password, groups: [groupIds.Dock] }),
      invite({ temporaryPassword: 'typed' }),
    ];

    await expect((await callsOf(admin))('saveInvites', [instant])).rejects.toThrow('Only staff');
    // The third invite uses the administrator's address, which is taken, and the message names it.
    // The two good invites ahead of it must not be carried out either.
    await expect(staff('saveInvites', [instant, mailed, invite({ ...password, email: admin.email })])).rejects.toThrow(
      admin.email,
    );
    // The same two invites go through now, as they could not if the failed call had already made
    // an account for the first.
    await staff('saveInvites', [instant, mailed]);

    await signIn(instant.email, 'first-step');
    const member = await stored(`users/${(await services.auth.getUserByEmail(instant.email)).uid}`);
    expect(member).toMatchObject({
      account: { orgId, groups: [groupIds.Dock] },
      currentAccountStatus: { is_active_subscriber: true },
    });
    const invites = (await documentsOf('invites', orgId)).map((found) => found.data());
    // toMatchObject also compares the length of an array, so this proves that the invite with the
    // account left no document behind.
    expect(invites).toMatchObject([{ email: mailed.email }]);
    // Searching the serialised documents finds a password under whatever field name it might have
    // been stored.
    expect(JSON.stringify([member, invites])).not.toMatch(/first-step|typed/);
  });

  it('are sent again for their own organisation only', async () => {
    const [ours, theirs, inviteId] = [await createOrganization(), await createOrganization(), randomUUID()];
    await arrange({
      [`invites/${inviteId}`]: { orgId: ours.orgId, email: 'nia@a.example', emailStatus: 'failed-temporary' },
    });
    // An administrator of another organisation gets the answer that there is no such invite, which
    // does not give away that it exists.
    await expect((await callsOf(theirs.admin))('resendInviteEmail', { inviteId })).rejects.toThrow('no such invite');
    await (await callsOf(ours.admin))('resendInviteEmail', { inviteId });
    expect(await stored(`invites/${inviteId}`)).toMatchObject({ emailStatus: 'delivered' });
  });
});

it('an eligibility file is its administrators’ to upload, and a second one keeps who has signed up', async () => {
  const bucketSource = randomUUID();
  const { orgId, admin } = await createOrganization({ fields: { eligibilityFileGcsBucket: bucketSource } });
  const [ours, theirs] = [await callsOf(admin), await callsOf((await createOrganization()).admin)];
  const upload = (call: typeof ours, ...csvJson: object[]) =>
    call('uploadEligibilityFileFromApp', { csvJson, bucketSource });
  const casey = { 'First Name': 'Casey', 'Last Name': 'Moor', 'Employee ID': '7A' };

  await expect(upload(theirs, casey)).rejects.toThrow('administer');
  // The first row is fine and the second lacks the expected columns, so the error counts rows from
  // 1.
  await expect(upload(ours, casey, { Name: 'Lou' })).rejects.toThrow('Row 2');
  await expect(upload(ours, casey, casey)).rejects.toThrow('twice');
  // None of the three rejected uploads stored anything, not even the valid first row.
  expect(await documentsOf('eligibilityFiles', orgId)).toEqual([]);

  await upload(ours, casey);
  // Marks the row as taken directly in the store, standing in for a sign-up between the two
  // uploads.
  await (await documentsOf('eligibilityFiles', orgId))[0].ref.update({ redeemedByUid: 'casey' });
  await upload(ours, { ...casey, 'Last Name': 'Reed' });
  const rows = (await documentsOf('eligibilityFiles', orgId)).map((found) => found.data());
  // The same employee id, 7A, leads to the same row: the last name changes from Moor to Reed, no
  // second row appears, and the sign-up is kept.
  expect(rows).toMatchObject([{ uniqueId: '7A', lastName: 'Reed', deleted: false, redeemedByUid: 'casey' }]);
  // The token says otherwise for an hour.
  await services.firestore.doc(`organizations/${orgId}`).update({ owner: null });
  await expect(upload(ours, casey)).rejects.toThrow('administer');
});

it('whoever signs up by an organisation’s link or code joins it and takes a seat', async () => {
  const [source, code] = [randomUUID(), randomUUID().toUpperCase()];
  const { orgId } = await createOrganization();
  // The landing page path and the eligibility document share one id here, which is why the link's
  // source comes back as the document's id below.
  await arrange({
    [`accessCodes/${code}`]: { sponsor: 'Works', orgId, seats: 5, redeemedBy: [] },
    [`eligibilityFileOrgs/${orgId}`]: { orgId, eligibilityFileLandingPagePath: source },
    [`eligibilityFiles/${source}`]: { orgId, deleted: false, uniqueId: '7A', firstName: 'Casey', lastName: 'Moor' },
  });
  const [byCode, byLink] = [await createMember(), await createMember()];
  await (await callsOf(byCode))('consumeAccessCode', { accessCode: code });
  const call = await callsOf(byLink);
  // The last name alone is enough as full name, together with the unique id.
  const link = { bucketSource: source, uniqueIdSearch: '7A', fullName: 'Moor' };
  expect(await call('verifyEligibilityFileSignup', link)).toMatchObject({ eligibilityDoc: { id: source } });
  await call('applyEligibilityFileAccessToUser', { eligibilityFileUid: source });

  // The count is brought up to date after the calls have returned, so it is polled. The two people
  // who join here make up two of the three.
  await expect.poll(() => stored(`organizations/${orgId}`)).toMatchObject({ totalActivatedRedemptions: 3 });
  for (const { uid } of [byCode, byLink]) expect(await stored(`organizations/${orgId}/members/${uid}`)).toBeDefined();
});
