/*
 * Checks what belonging to an organisation opens up: members' figures, assignments and challenges.
 * Four accounts are shared by the tests, an administrator and a colleague of one organisation, a
 * stranger from another and a member without any. The last one matters because an absent
 * organisation must not count as a match for null.
 */
import { randomUUID } from 'node:crypto';
import { where } from 'firebase/firestore/lite';
import { expect, it } from 'vitest';
import { arrange, asMember } from '../support/access';

const orgId = randomUUID();
const [administrator, colleague, stranger, loner] = await Promise.all([
  asMember({ orgId, orgAdmin: [orgId] }),
  asMember({ orgId }),
  asMember({ orgId: randomUUID() }),
  asMember(),
]);

it("an administrator reads the figures of the organisation's members, but not their documents", async () => {
  expect(await administrator.canGet(`users/${colleague.uid}`)).toBe(false);
  expect(await administrator.canList(`users/${colleague.uid}/stats`)).toBe(true);
  expect(await administrator.canList(`users/${stranger.uid}/stats`)).toBe(false);
});

it('an administrator gives assignments within the organisation, and students find theirs', async () => {
  const assignmentId = randomUUID();
  const assignment = `assignments/${assignmentId}`;
  expect(await administrator.canWrite(assignment, { orgId: 'another' })).toBe(false);
  expect(await administrator.canWrite(assignment, { orgId })).toBe(true);

  // Fields are spread last, so a caller can put a wrong uid or assignment into the data while the
  // path stays right.
  const assign = ({ uid }: { uid: string }, fields = {}) =>
    administrator.canWrite(`${assignment}/assignmentMembers/${uid}`, { uid, assignmentId, ...fields });
  expect([await assign(stranger), await assign(loner)]).toEqual([false, false]);
  // The first round tries the wrong fields on an entry that does not exist yet and ends by storing
  // a correct one. The second round therefore tries the same fields as changes to a stored entry.
  for (const entry of ['new', 'stored']) {
    for (const fields of [{ uid: stranger.uid }, { assignmentId: 'another' }, { progressMinutes: 60 }]) {
      expect(await assign(colleague, fields), `${entry} with ${Object.keys(fields)}`).toBe(false);
    }
    expect(await assign(colleague), entry).toBe(true);
  }

  const all = where('orgId', '==', orgId);
  expect(await administrator.canList('assignments', all)).toBe(true);
  expect(await colleague.canList('assignments', all)).toBe(false);
  expect(await colleague.canListGroup('assignmentMembers', where('uid', '==', colleague.uid))).toBe(true);
  // By now the colleague is in the organisation and has been given the assignment; the stranger
  // has neither.
  expect([await colleague.canGet(assignment), await stranger.canGet(assignment)]).toEqual([true, false]);
});

it.each([
  ["the organisation's", { orgId }, [true, false, false]],
  ["nobody's", { orgId: null }, [false, false, false]],
  ['public', { orgId: null, public: true }, [true, true, true]],
  ['a draft', { orgId, public: true, state: 'draft' }, [false, false, false]],
])('colleague, stranger and member without organisation read a challenge that is %s', async (_, fields, allowed) => {
  const challenge = `challenges/${randomUUID()}`;
  // The row's fields come after the default state, so the draft replaces 'published' and stays
  // hidden although it is public.
  await arrange({ [challenge]: { state: 'published', ...fields } });
  expect(await Promise.all([colleague, stranger, loner].map((who) => who.canGet(challenge)))).toEqual(allowed);
});

it("members list their own organisation's challenges only", async () => {
  const published = where('state', '==', 'published');
  expect(await colleague.canList('challenges', published, where('orgId', '==', orgId))).toBe(true);
  // The member without organisation asks for challenges without one, and null equal to null must
  // not pass as their own.
  expect(await loner.canList('challenges', published, where('orgId', '==', null))).toBe(false);
});
