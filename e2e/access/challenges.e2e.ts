/*
 * Tries reads and writes on challenges, their members and their teams as particular accounts, and
 * compares the booleans that come back with who should get through. The accounts are made once,
 * while the module loads, and shared by the tests, whereas challenges are created inside each
 * test, so a membership won in one does not count in the next. Refused attempts are usually
 * followed by an accepted one that differs in a single point, which shows what the refusal was
 * about. Several tests build on their own earlier writes, so their statements have to stay in
 * order.
 */
import { randomUUID } from 'node:crypto';
import { arrayUnion, limit, where } from 'firebase/firestore/lite';
import { expect, it } from 'vitest';
import type { Challenge } from '../../src/global/challenges/challenge';
import { arrange, asMember, asVisitor } from '../support/access';
import { createChallenge, dayIn } from '../support/challenges';
import { services } from '../support/members';

const [orgId, otherOrgId] = [randomUUID(), randomUUID()];
/**
 * Promise.all keeps the order of its input, so each name belongs to the claims at the same
 * position. Inserting an account in the middle of only one of the two lists would shift the roles
 * of those after it.
 */
const [administrator, otherAdministrator, colleague, stranger, staff] = await Promise.all([
  asMember({ orgId, orgAdmin: [orgId] }),
  asMember({ orgId: otherOrgId, orgAdmin: [otherOrgId] }),
  asMember({ orgId }),
  asMember({ orgId: otherOrgId }),
  asMember({ kavoraAdmin: true }),
]);

/**
 * Writes a membership under the account's own uid. The organisation follows from whether the
 * account is the stranger, and the given fields are spread last, so a test can replace a single
 * value and leave the rest acceptable.
 */
const join = (who: typeof colleague, id: string, fields: object = {}) =>
  who.canWrite(`challenges/${id}/challengeMembers/${who.uid}`, {
    uid: who.uid,
    challengeGroupId: null,
    orgId: who === stranger ? otherOrgId : orgId,
    deleted: false,
    ...fields,
  });

// The expected pair is colleague first, stranger second. A public challenge that starts in three
// days gives [true, true], so a start in the future does not keep people out, while the deleted
// one gives [false, false] although it is public too.
it.each<[string, Partial<Challenge>, boolean[]]>([
  ['on its last day', { challengeEndDate: dayIn(0) }, [true, false]],
  ['public and not started', { public: true, challengeStartDate: dayIn(3) }, [true, true]],
  ['a draft', { state: 'draft' }, [false, false]],
  ['deleted', { state: 'deleted', public: true }, [false, false]],
  ['ended early', { state: 'ended' }, [false, false]],
  ['past its last day', { challengeEndDate: dayIn(-3) }, [false, false]],
])('colleague and stranger join a challenge that is %s', async (_, fields, allowed) => {
  const { id } = await createChallenge({ orgId, ...fields });
  expect([await join(colleague, id), await join(stranger, id)]).toEqual(allowed);
});

it('members join as themselves, without figures or e-mail address, and a team only while it has room', async () => {
  const [full, free] = [randomUUID(), randomUUID()];
  // With room for one and the administrator already in it, the first team stands at 1 of 1 and the
  // second at 0 of 1.
  const { id } = await createChallenge(
    { orgId, maxTeamSize: 1 },
    { teams: { [full]: 'Full', [free]: 'Free' }, members: [{ uid: administrator.uid, challengeGroupId: full }] },
  );
  // Each entry spoils one field of an otherwise complete membership. The uid is changed in the
  // data only, as the path keeps the colleague's own, and the long first name comes to 3 × 50 =
  // 150 characters.
  const refused = [
    { totalMinutes: 500 },
    { email: 'colleague@kavora.example' },
    { orgId: otherOrgId },
    { uid: 'another' },
    { challengeGroupId: full },
    { challengeGroupId: 'none' },
    { firstName: 'Ann'.repeat(50) },
    { lastName: 7 },
  ];
  for (const fields of refused) expect(await join(colleague, id, fields), JSON.stringify(fields)).toBe(false);
  // The same document path as in the refused attempts now gets through, so those failed because of
  // their one field and not because the colleague may not join here.
  expect(await join(colleague, id, { challengeGroupId: free })).toBe(true);
  expect(await colleague.canWrite(`challenges/${id}/challengeMembers/${administrator.uid}`, { deleted: true })).toBe(
    false,
  );
});

it('a team’s link goes on leading to it when somebody founds another one under its id', async () => {
  const id = randomUUID();
  // Only the first challenge gets a team under the shared id. In the second, members may found
  // teams, which lets the colleague reuse that id there.
  const [{ id: first }, { id: second }] = [
    await createChallenge({ orgId }, { teams: { [id]: 'Herons' } }),
    await createChallenge({ orgId, allowParticipantsToCreateTeams: true }),
  ];
  const [herons, trap] = [first, second].map((challengeId) => `challenges/${challengeId}/challengeGroups/${id}`);
  const team = { id, name: 'Trap', deleted: false, createdByUid: colleague.uid };
  expect(await colleague.canWrite(trap, team)).toBe(true);
  // Reads with the services' own Firestore access instead of a member's. getAll answers in the
  // order of its arguments, so the flags come back as the older team, then the newer one.
  const areDeleted = async () => {
    const stored = await services.firestore.getAll(...[herons, trap].map((path) => services.firestore.doc(path)));
    return stored.map((found) => found.get('deleted'));
  };
  // The write itself was accepted and the mark on the second team appears some time later, hence
  // the polling. The first flag has to stay false, or the older link would lead nowhere.
  await expect.poll(areDeleted).toEqual([false, true]);
  // The data carries deleted: false, so accepting it again would bring the second team back.
  expect(await colleague.canWrite(trap, team)).toBe(false);
});

it("administrators write their organisation's challenges, but neither figures nor what is staff's", async () => {
  const create = (who: typeof staff, fields: object = {}, id = randomUUID()) =>
    who.canWrite(`challenges/${id}`, { id, orgId, state: 'draft', memberCount: 0, ...fields });
  // The arrow function passes on the account alone; handing create to map directly would also give
  // it the index as fields and the array as id.
  expect(await Promise.all([administrator, otherAdministrator, colleague].map((who) => create(who)))).toEqual([
    true,
    false,
    false,
  ]);

  const path = `challenges/${(await createChallenge({ orgId })).id}`;
  for (const fields of [{ public: true }, { archiveAsExample: true }, { intercomTags: ['vip'] }, { totalMinutes: 9 }]) {
    // Both ways in are tried, a new challenge that has the field from the start and an existing
    // one that receives it later.
    const attempts = [await create(administrator, fields), await administrator.canWrite(path, fields)];
    expect(attempts, JSON.stringify(fields)).toEqual([false, false]);
  }
  expect(await administrator.canWrite(path, { orgId: otherOrgId })).toBe(false);
  expect(await administrator.canWrite(path, { state: 'ended' })).toBe(true);
  // What is deleted stays so: its members and teams are marked with it.
  const deletion = await createChallenge({ orgId, state: 'deleted' });
  expect(await administrator.canWrite(`challenges/${deletion.id}`, { state: 'published' })).toBe(false);
  // Staff may publish what the administrator could not, but the member count is refused even to
  // them.
  expect([await staff.canWrite(path, { public: true }), await staff.canWrite(path, { memberCount: 9 })]).toEqual([
    true,
    false,
  ]);
});

it('administrators add nobody from outside, but move whoever takes part', async () => {
  const { id } = await createChallenge({ orgId, public: true });
  const add = ({ uid }: typeof stranger, deleted = false) =>
    administrator.canWrite(`challenges/${id}/challengeMembers/${uid}`, { uid, firstName: 'Pat', deleted });
  expect([await add(stranger), await add(colleague)]).toEqual([false, true]);
  // The order matters: once the stranger has joined by themselves, the administrator may write the
  // membership that was refused a line earlier, here marking it as deleted.
  expect([await join(stranger, id), await add(stranger, true)]).toEqual([true, true]);
  const enter = ({ uid }: typeof stranger, organization: string) =>
    administrator.canWrite(`challenges/${id}/challengeMembers/${uid}`, { uid, orgId: organization, deleted: false });
  // The organisation in a membership has to be the person's own. Swapping the two values is
  // refused for both people, and the matching pairs below are accepted.
  expect([await enter(stranger, orgId), await enter(colleague, otherOrgId)]).toEqual([false, false]);
  expect([await enter(colleague, orgId), await enter(stranger, otherOrgId)]).toEqual([true, true]);
});

it('administrators add fifteen people in one batch', async () => {
  const { id } = await createChallenge({ orgId });
  const uids = Array.from({ length: 15 }, () => randomUUID());
  // These people have no accounts, only user documents that place them in the organisation.
  // Firestore limits how many documents security rules may look up for one batch, so fifteen
  // together can fail where each alone would pass.
  await arrange(Object.fromEntries(uids.map((uid) => [`users/${uid}`, { account: { uid, orgId } }])));
  const members = uids.map((uid) => [`challenges/${id}/challengeMembers/${uid}`, { uid, firstName: 'Pat' }]);
  expect(await administrator.canWriteAll(Object.fromEntries(members))).toBe(true);
});

it('administrators pin challenges for their own members, and nothing else along with it', async () => {
  const pin = { challenges: { some: { challengeId: 'some' } } };
  expect(await administrator.canWrite(`users/${colleague.uid}`, pin)).toBe(true);
  expect(await administrator.canWrite(`users/${stranger.uid}`, pin)).toBe(false);
  // The pins alone would be in order, so it is the plan beside them that has the whole write
  // refused.
  expect(
    await administrator.canWrite(`users/${colleague.uid}`, { challenges: {}, plan: { currentPlanSlug: 'x' } }),
  ).toBe(false);
});

it("of a public challenge, others see their own organisation's members and figures only", async () => {
  const path = `challenges/${(await createChallenge({ public: true })).id}`;
  const of = (id: string) => where('orgId', '==', id);
  expect(await colleague.canList(`${path}/challengeMembers`, of(orgId))).toBe(true);
  expect(await administrator.canList(`${path}/challengeMembers`, of(otherOrgId))).toBe(false);
  // Firestore does not filter a query down to what may be read; one that could match another
  // organisation's members is refused outright.
  expect(await colleague.canList(`${path}/challengeMembers`)).toBe(false);
  expect(await administrator.canGet(`${path}/organizationStats/${orgId}`)).toBe(true);
  expect(await administrator.canGet(`${path}/organizationStats/${otherOrgId}`)).toBe(false);
});

it('members found teams where that is allowed, and find one only by its id', async () => {
  // Each call creates a challenge of its own, so the two results differ only by the setting passed
  // in.
  const found = async (fields: Partial<Challenge>, id = randomUUID()) =>
    colleague.canWrite(`challenges/${(await createChallenge({ orgId, ...fields })).id}/challengeGroups/${id}`, {
      id,
      name: 'Otters',
      deleted: false,
      createdByUid: colleague.uid,
    });
  expect([await found({ allowParticipantsToCreateTeams: true }), await found({})]).toEqual([true, false]);

  // A query across the teams of all challenges has to name an id. With the limit alone it is
  // refused, which keeps members from leafing through teams.
  const byId = [where('id', '==', 'some'), where('deleted', '==', false), limit(1)];
  expect(await stranger.canListGroup('challengeGroups', ...byId)).toBe(true);
  expect(await stranger.canListGroup('challengeGroups', limit(1))).toBe(false);
  expect(await asVisitor().canListGroup('challengeGroups', ...byId)).toBe(false);
});

it('examples are listed for administrators', async () => {
  const examples = where('archiveAsExample', '==', true);
  expect([
    await administrator.canList('challenges', examples),
    await colleague.canList('challenges', examples),
  ]).toEqual([true, false]);
});

it('who declines an invitation stands there once, and holds up neither others nor the administrator', async () => {
  const path = `challenges/${(await createChallenge({ orgId })).id}`;
  const decline = ({ uid }: typeof stranger, ...more: string[]) =>
    colleague.canWrite(path, { hideChallengeInvite: [uid, ...more] });
  // The first attempt lists the colleague twice, the second enters somebody else; a member may add
  // just their own uid, and once.
  expect([await decline(colleague, colleague.uid), await decline(administrator)]).toEqual([false, false]);
  expect([await decline(colleague), await decline(colleague, colleague.uid)]).toEqual([true, false]);
  expect(await administrator.canWrite(path, { hideChallengeInvite: arrayUnion(administrator.uid) })).toBe(true);
  // The colleague is on the list already, so arrayUnion leaves it as it is, and such a repeated
  // decline still goes through.
  expect(await colleague.canWrite(path, { hideChallengeInvite: arrayUnion(colleague.uid) })).toBe(true);
});
