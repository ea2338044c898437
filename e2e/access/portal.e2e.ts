/*
 * Plays through what the portal does with an organisation and checks which kinds of administrator,
 * member and visitor get through. Most tests arrange a fresh organisation and send one account
 * through tryAll, which runs a fixed series of reads and writes and returns the names of those
 * allowed and refused. The other tests aim at single rules: seats, roles, names, and the
 * difference between what a token claims and what the organisation's document says. A run that is
 * allowed to write changes the arranged data, so it belongs after the runs that should be refused.
 */
import { randomUUID } from 'node:crypto';
import { arrayUnion, where } from 'firebase/firestore/lite';
import { expect, it } from 'vitest';
import { arrange, asMember, asVisitor } from '../support/access';
import { services } from '../support/members';

/**
 * The uid is optional so that visitors, who have none, and members can go through the same
 * attempts.
 */
type Somebody = ReturnType<typeof asVisitor> & { uid?: string };

async function arrangeOrganization() {
  const [orgId, groupId] = [randomUUID(), randomUUID()];
  const [owner, member] = await Promise.all([asMember({ orgId, orgOwner: [orgId] }), asMember({ orgId })]);
  // The group and the invite share one id, so tests need to pass around only groupId to reach
  // either.
  await arrange({
    [`organizations/${orgId}`]: { name: 'Riverside Works', owner: owner.uid, editors: [], adminSeatLimit: 3 },
    [`groups/${groupId}`]: { id: groupId, orgId, name: 'Sales' },
    [`invites/${groupId}`]: { id: groupId, orgId, email: 'ines@riverside.example' },
  });
  return { orgId, groupId, owner, member };
}

/**
 * Taking somebody out means clearing both the organisation and the premium access that came with
 * it.
 */
const removal = { account: { orgId: null }, entitlements: { allowPremium: null } };

/** Tries everything that the portal does with an organisation, and sorts the attempts by how they ended. */
async function tryAll(who: Somebody, orgId: string, groupId: string, uid: string) {
  const own = where('orgId', '==', orgId);
  // A new id for each run keeps the documents created here apart from those of an earlier run on
  // the same organisation.
  const id = randomUUID();
  const invite = { id, orgId, email: 'new@riverside.example' };
  // The attempts are functions so that none starts before its turn. Their order counts: the member
  // is renamed and put into the group before being removed from the organisation, and the group is
  // deleted last because earlier attempts use it.
  const attempts = {
    organization: () => who.canGet(`organizations/${orgId}`),
    members: () => who.canList(`organizations/${orgId}/members`),
    admins: () => who.canList('orgAdmins', where('orgIds', 'array-contains', orgId)),
    groups: () => who.canList('groups', own),
    groupMembers: () => who.canList(`groups/${groupId}/members`),
    invites: () => who.canList('invites', own, where('groups', 'array-contains', groupId)),
    eligibility: () => who.canList('eligibilityFiles', own, where('deleted', '==', false)),
    months: () => who.canListGroup('stats', own, where('groups', 'array-contains', groupId)),
    logs: () => who.canList(`users/${uid}/workoutLogs`),
    assignments: () => who.canList('assignments', own),
    editors: () => who.canWrite(`organizations/${orgId}`, { editors: arrayUnion(uid) }),
    keys: () => who.canWrite(`organizations/${orgId}`, { awardcoApiKey: id }),
    invite: () => who.canWrite(`invites/${id}`, invite),
    // Writes to the same id as the plain invite before it, so where that one was accepted this
    // changes a stored invite into one with a role.
    inviteAdmin: () => who.canWrite(`invites/${id}`, { ...invite, role: 'editor', invitedByUid: who.uid ?? '' }),
    deleteInvite: () => who.canDelete(`invites/${groupId}`),
    createGroup: () => who.canWrite(`groups/${id}`, { id, orgId, name: 'New', createdByUid: who.uid ?? '' }),
    renameGroup: () => who.canWrite(`groups/${groupId}`, { name: id }),
    rename: () => who.canWrite(`users/${uid}`, { profile: { firstName: id } }),
    addToGroup: () => who.canWrite(`users/${uid}`, { account: { groups: arrayUnion(groupId) } }),
    remove: () => who.canWrite(`users/${uid}`, removal),
    deleteGroup: () => who.canDelete(`groups/${groupId}`),
  };
  const result = { allowed: [] as string[], refused: [] as string[] };
  // Names are collected in the order of the attempts. Tests that compare a whole list depend on
  // it, so a new attempt has to be entered in their lists at the matching place.
  for (const [name, attempt] of Object.entries(attempts)) result[(await attempt()) ? 'allowed' : 'refused'].push(name);
  return result;
}

it('the administrator of one organisation reads and changes nothing of another, nor does a plain member', async () => {
  const [{ orgId, groupId, member, owner }, other] = await Promise.all([arrangeOrganization(), arrangeOrganization()]);
  // One outsider holds the ownership as a list of organisations, the other as a single permission
  // next to their own organisation; neither form may reach across.
  const outsiders = [other.owner, await asMember({ orgId: other.orgId, orgPermission: 'owner' })];
  for (const who of [...outsiders, await asMember({ orgId }), asVisitor()]) {
    expect((await tryAll(who, orgId, groupId, member.uid)).allowed).toEqual([]);
  }
  // Without a filter the query could return documents of every organisation, so it is refused even
  // to somebody who owns one.
  for (const all of ['organizations', 'orgAdmins', 'groups', 'invites', 'eligibilityFiles']) {
    expect(await other.owner.canList(all), all).toBe(false);
  }
  expect(await other.owner.canListGroup('stats', where('groups', 'array-contains', groupId))).toBe(false);
  // The next four attempts start from the administrator's own side: pulling a foreign invite over,
  // pushing a group across, and placing an own member in a foreign group or organisation.
  expect(await other.owner.canWrite(`invites/${groupId}`, { orgId: other.orgId })).toBe(false);
  expect(await other.owner.canWrite(`groups/${other.groupId}`, { orgId })).toBe(false);
  expect(await other.owner.canWrite(`users/${other.member.uid}`, { account: { groups: [groupId] } })).toBe(false);
  expect(await other.owner.canWrite(`users/${other.member.uid}`, { account: { orgId } })).toBe(false);

  // The owner goes last, because this run removes the member and deletes the group and the invite.
  // It also shows that the attempts refused above can succeed at all.
  expect((await tryAll(owner, orgId, groupId, member.uid)).refused).toEqual([]);
});

it('a group and an invite keep texts as names, by which the portal sorts them for everybody', async () => {
  const { orgId, groupId, owner } = await arrangeOrganization();
  const id = `${groupId}-odd`;
  const invite = { id, orgId, email: 'ann@kavora.example' };
  expect(await owner.canWrite(`groups/${groupId}`, { name: { odd: true } })).toBe(false);
  expect(await owner.canWrite(`groups/${id}`, { id, orgId, createdByUid: owner.uid, name: 7 })).toBe(false);
  // Each refused attempt leaves the id unused, so the accepted invite at the end is still a new
  // one. There a null last name and an empty list of groups are fine, as neither gets in the way
  // of sorting.
  for (const odd of [{ firstName: { odd: true } }, { lastName: 7 }, { groups: 'x' }]) {
    expect(await owner.canWrite(`invites/${id}`, { ...invite, ...odd }), Object.keys(odd)[0]).toBe(false);
  }
  expect(await owner.canWrite(`invites/${id}`, { ...invite, firstName: 'Ann', lastName: null, groups: [] })).toBe(true);
});

it('who has the curriculum alone looks after members, without figures or roles', async () => {
  const { orgId, groupId, member } = await arrangeOrganization();
  const { refused } = await tryAll(await asMember({ orgId, curriculumOnly: [orgId] }), orgId, groupId, member.uid);
  // Inviting a member is allowed here while inviting an administrator is not; the two differ by
  // the role and the name of the inviter.
  expect(refused).toEqual(['months', 'logs', 'assignments', 'editors', 'keys', 'inviteAdmin']);
});

it('an administrator keeps to what is theirs to change', async () => {
  const { orgId, groupId, owner, member } = await arrangeOrganization();
  const [editor, staff] = await Promise.all([asMember({ orgId, orgAdmin: [orgId] }), asMember({ kavoraAdmin: true })]);
  // Being an administrator by token is not enough to change things, so the uid is entered in the
  // document as well. Otherwise the refusals below could come from the missing entry instead of
  // the fields.
  await services.firestore.doc(`organizations/${orgId}`).update({ editors: [editor.uid] });
  // Each entry goes one step beyond something permitted. Premium access, for instance, may be set
  // to null when a member is removed, but not given a code, and the owner cannot be removed the
  // way a member can.
  const refused: [string, object][] = [
    [`organizations/${orgId}`, { owner: editor.uid }],
    [`organizations/${orgId}`, { showMemberReport: true }],
    [`users/${owner.uid}`, removal],
    [`users/${member.uid}`, { profile: { weight: 80 } }],
    [`users/${member.uid}`, { account: { email: 'mine@riverside.example' } }],
    [`users/${member.uid}`, { entitlements: { allowPremium: { code: 'FREE' } } }],
    [`invites/${groupId}`, { role: 'owner' }],
    [`invites/${groupId}`, { temporaryPassword: 'secret' }],
    [`invites/${groupId}`, { email: '' }],
  ];
  for (const [path, fields] of refused) expect(await editor.canWrite(path, fields), JSON.stringify(fields)).toBe(false);
  // The same change was refused to the editor just before, so the role depends on who assigns it.
  expect(await staff.canWrite(`invites/${groupId}`, { role: 'owner' })).toBe(true);
  // A colleague has cancelled it already.
  expect(await editor.canDelete(`invites/${randomUUID()}`)).toBe(true);
});

it('no member keeps the administrators out by what they write into their own document', async () => {
  const { orgId, groupId, owner, member } = await arrangeOrganization();
  // A text, null or a list in place of the profile would leave no map in which an administrator
  // could set the first name. A map with an odd value inside is accepted, because the value can
  // simply be overwritten.
  for (const profile of ['x', null, []]) expect(await member.canWrite(`users/${member.uid}`, { profile })).toBe(false);
  expect(await member.canWrite(`users/${member.uid}`, { profile: { firstName: ['x'] } })).toBe(true);
  const all = ['rename', 'addToGroup', 'remove'];
  // arrayContaining checks just these three and ignores the rest of the list as well as the order.
  expect((await tryAll(owner, orgId, groupId, member.uid)).allowed).toEqual(expect.arrayContaining(all));
});

it('administrators take no more seats than there are, but may always leave one', async () => {
  const { orgId, owner, member } = await arrangeOrganization();
  // Sets the list of editors anew, so each case starts from a known number whatever the attempts
  // before it have changed.
  const store = (...editors: string[]) =>
    arrange({ [`organizations/${orgId}`]: { owner: owner.uid, editors, adminSeatLimit: 3 } });
  const editors = (...uids: string[]) => owner.canWrite(`organizations/${orgId}`, { editors: uids });
  const invite = (id = randomUUID()) =>
    owner.canWrite(`invites/${id}`, {
      id,
      orgId,
      email: 'new@riverside.example',
      role: 'editor',
      invitedByUid: owner.uid,
    });
  // The owner takes a seat too: with two editors that makes 3 of 3, so neither another editor nor
  // an invitation fits.
  await store('a', 'b');
  expect([await editors('a', 'b', member.uid), await invite()]).toEqual([false, false]);
  await store('a');
  // With one editor 2 of 3 seats are taken, which leaves one. The invitation is accepted first and
  // the new editor still fits afterwards.
  expect([await invite(), await editors('a', member.uid)]).toEqual([true, true]);
  await store('a', 'b', 'c', 'd');
  // Owner and four editors make 5 where 3 are allowed. Leaving brings it to 4, still over the
  // limit, and has to work all the same, or nobody could ever reduce the number.
  expect(await editors('a', 'b', 'c')).toBe(true);
});

it('an administrator makes others of those whom they look after already, one at a time', async () => {
  const [{ orgId, owner, member }, other] = await Promise.all([arrangeOrganization(), arrangeOrganization()]);
  const colleague = await asMember({ orgId });
  // Nine seats are plenty, so a refusal here has to do with the people being added.
  await arrange({ [`organizations/${orgId}`]: { owner: owner.uid, editors: [], adminSeatLimit: 9 } });
  const add = (who: Somebody, ...uids: string[]) =>
    who.canWrite(`organizations/${orgId}`, { editors: arrayUnion(...uids) });
  // The first person belongs to another organisation; the other two are both suitable, and each is
  // accepted alone in the next line, so being added together is what fails.
  expect([await add(owner, other.member.uid), await add(owner, member.uid, colleague.uid)]).toEqual([false, false]);
  expect([await add(owner, member.uid), await add(owner, colleague.uid)]).toEqual([true, true]);

  // Whoever owns both organisations already looks after the other one's member and may therefore
  // bring them in. The document has to name this account as owner, since the token alone does not
  // permit changes.
  const ownerOfBoth = await asMember({ orgId, orgOwner: [orgId, other.orgId] });
  await arrange({ [`organizations/${orgId}`]: { owner: ownerOfBoth.uid, editors: [], adminSeatLimit: 9 } });
  expect(await add(ownerOfBoth, other.member.uid)).toBe(true);
});

it('a dismissed administrator, whose token still says otherwise, reads on but changes nothing', async () => {
  const { orgId, groupId, member } = await arrangeOrganization();
  // The token lists the organisation, but the arranged document has no editors and a different
  // owner.
  const dismissed = await asMember({ orgId, orgAdmin: [orgId], orgPermission: 'editor' });
  expect((await tryAll(dismissed, orgId, groupId, member.uid)).allowed).toEqual([
    'organization',
    'members',
    'admins',
    'groups',
    'groupMembers',
    'invites',
    'eligibility',
    'months',
    'logs',
    'assignments',
  ]);
  const id = randomUUID();
  const invite = { id, orgId, email: 'mine@riverside.example', role: 'editor' };
  const attempts = async () => [
    await dismissed.canWrite(`organizations/${orgId}`, { editors: arrayUnion(dismissed.uid) }),
    await dismissed.canWrite(`invites/${id}`, { ...invite, invitedByUid: dismissed.uid }),
  ];
  expect(await attempts()).toEqual([false, false]);
  // The token stays as it is and only the document now names the account, yet both attempts go
  // through: changes are decided by what is stored.
  await arrange({ [`organizations/${orgId}`]: { editors: [dismissed.uid], adminSeatLimit: 3 } });
  expect(await attempts()).toEqual([true, true]);
  // In a colleague's name it would outlive the own dismissal.
  expect(await dismissed.canWrite(`invites/${id}`, { ...invite, invitedByUid: 'olivia' })).toBe(false);
});

it('an assignment is given to members of its own organisation, fifteen in one batch', async () => {
  const [{ orgId, owner }, stranger, assignmentId] = [await arrangeOrganization(), await asMember(), randomUUID()];
  // The students exist as user documents without accounts, which is enough to show which
  // organisation they belong to.
  const students = Array.from({ length: 15 }, () => randomUUID());
  await arrange(Object.fromEntries(students.map((uid) => [`users/${uid}`, { account: { uid, orgId } }])));
  // The assignment is stored before anybody is given it, and its organisation is what the students
  // have to match.
  expect(await owner.canWrite(`assignments/${assignmentId}`, { orgId })).toBe(true);
  const assign = (...uids: string[]) =>
    owner.canWriteAll(
      Object.fromEntries(
        uids.map((uid) => [`assignments/${assignmentId}/assignmentMembers/${uid}`, { uid, assignmentId }]),
      ),
    );
  // A batch succeeds or fails as a whole, so one true stands for all fifteen. The stranger has no
  // organisation and is refused even alone.
  expect([await assign(...students), await assign(stranger.uid)]).toEqual([true, false]);
});
