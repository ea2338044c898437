/*
 * Checks, against the running emulators, who can read sponsor data and who can turn an invite, an
 * eligibility entry, a membership or a partner's code into access. A test arranges documents under
 * random ids, sends requests over HTTP, and then compares the answer with what is stored for the
 * member. Refusals come in two shapes: a status string such as PERMISSION_DENIED when the response
 * carries an error, and a result object with its own code when the function ran and declined.
 * Several steps depend on what an earlier request has used up, so the order within a test matters.
 */
import { randomUUID } from 'node:crypto';
import { limit, where } from 'firebase/firestore/lite';
import { expect, it } from 'vitest';
import { deployment } from '../../src/global/deployment/deployment';
import { arrange, asMember, asVisitor } from '../support/access';
import { createMember, services, type TestMember } from '../support/members';

const { functionsUrl, contentApiBaseUrl, storageBaseUrl } = deployment.emulators;

/** The function's answer, or the status of its refusal. */
async function call(name: string, data: object, member?: TestMember) {
  // Spreading undefined adds nothing, so a call without a member goes out with no Authorization
  // header at all, which is how the tests ask as somebody not signed in.
  const headers = { ...(member && { Authorization: `Bearer ${member.idToken}` }) };
  const response = await fetch(`${functionsUrl}/${name}`, { method: 'POST', headers, body: JSON.stringify({ data }) });
  const { result, error } = await response.json();
  // A refusal becomes a bare string and a success stays an object, so a test can compare either
  // one directly without catching anything.
  return error?.status ?? result;
}

/**
 * Reads the stored flag and not an answer. It is undefined while the field is absent, so an
 * expected false means that false was really written.
 */
const hasAccess = async ({ uid }: TestMember) =>
  (await services.firestore.doc(`users/${uid}`).get()).get('currentAccountStatus.is_active_subscriber');

it('a visitor reads one invite and one landing page, and nobody a list or what is to be redeemed', async () => {
  const visitor = asVisitor();
  expect(await visitor.canGet('invites/sample-new')).toBe(true);
  // The filter decides here, not the limit: an equality on the landing page or on orgId is let
  // through, while the range further down is refused although it asks for one document too.
  expect(
    await visitor.canList('eligibilityFileOrgs', where('eligibilityFileLandingPagePath', '==', 'coralmere'), limit(1)),
  ).toBe(true);
  expect(await visitor.canList('eligibilityFileOrgs', where('orgId', '==', 'brevant-organization'), limit(1))).toBe(
    true,
  );
  // Being signed in must open nothing more than a visitor has, so both go through the same
  // refusals.
  for (const somebody of [visitor, await asMember()]) {
    expect(await somebody.canList('eligibilityFileOrgs', where('orgId', '>', 'a'), limit(1))).toBe(false);
    // The role of an invite decides what its taker becomes, so a client that could write one could
    // make itself an owner.
    expect(await somebody.canWrite(`invites/${randomUUID()}`, { orgId: 'sample-organization', role: 'owner' })).toBe(
      false,
    );
    for (const name of [
      'invites',
      'eligibilityFileOrgs',
      'eligibilityFiles',
      'insurerMemberships',
      'soleraKeys',
      'tvCodes',
    ]) {
      // The name is passed as the message, so that a failure in the loop tells which collection
      // could be listed.
      expect(await somebody.canList(name, limit(1)), name).toBe(false);
    }
  }
});

// Each row names the collection, the function that redeems from it and the request field that
// carries the document's id. The three must keep the same behaviour.
it.each([
  ['eligibilityFiles', 'applyEligibilityFileAccessToUser', 'eligibilityFileUid'],
  ['insurerMemberships', 'applyZorvanAccessToUser', 'zorvanUid'],
  ['invites', 'consumeInvite', 'inviteId'],
])('of two who reach for one of the %s, one gets in and may ask again', async (collection, apply, field) => {
  const id = randomUUID();
  // A membership names its insurer and the other two an organisation. The document's id doubles as
  // orgId, so no other test shares that organisation.
  const giver = collection === 'insurerMemberships' ? { source: 'pimlow', insurerName: 'Pimlow' } : { orgId: id };
  await arrange({ [`${collection}/${id}`]: giver });
  const rivals = await Promise.all([createMember(), createMember()]);
  const ask = (rival?: TestMember) => call(apply, { [field]: id }, rival);
  expect(await ask()).toBe('UNAUTHENTICATED');
  // Both requests are under way at once, so they compete for the same document. One after the
  // other would not show that only one can win. Map also passes an index, which ask doesn't take.
  const answers = await Promise.all(rivals.map(ask));
  const access = await Promise.all(rivals.map(hasAccess));
  // Sorting works in place, so a copy is sorted: the original order is still needed to find out
  // which rival won.
  expect([...access].sort()).toEqual([false, true]);

  // The index is 0 or 1, so 1 - winner is the other rival: with access [false, true] the winner is
  // 1 and the loser 0.
  const winner = access.indexOf(true);
  // Asking again must change nothing for either rival, as when an answer got lost and the request
  // is sent once more.
  expect(await ask(rivals[winner])).toEqual(answers[winner]);
  expect(await ask(rivals[1 - winner])).toEqual(answers[1 - winner]);
  // Whoever was removed since doesn't come back by it.
  await services.firestore
    .doc(`users/${rivals[winner].uid}`)
    .update({ 'account.orgId': null, 'currentAccountStatus.is_active_subscriber': false });
  // The entry still names this member, but the removal outweighs that: the former winner now gets
  // the very answer that the loser got.
  expect(await ask(rivals[winner])).toEqual(answers[1 - winner]);
  expect(await hasAccess(rivals[winner])).toBe(false);
});

it('what was begun before the backend stopped is finished for the same member', async () => {
  const [id, code, member] = [randomUUID(), randomUUID().toUpperCase(), await createMember()];
  const begun = { redeemedByUid: member.uid, isUnfinished: true };
  // Both redemptions are left half done: the entry by its isUnfinished flag, the access code by
  // listing the member under unfinished as well as redeemedBy.
  await arrange({
    [`eligibilityFiles/${id}`]: { orgId: id, uniqueId: id, lastName: 'Moor', ...begun },
    [`eligibilityFileOrgs/${id}`]: { orgId: id, eligibilityFileLandingPagePath: id },
    [`accessCodes/${code}`]: {
      sponsor: 'Acme',
      months: 1,
      seats: 1,
      redeemedBy: [member.uid],
      unfinished: [member.uid],
    },
  });
  const look = (who?: TestMember) =>
    call('verifyEligibilityFileSignup', { bucketSource: id, uniqueIdSearch: id, fullName: 'Moor' }, who);
  expect((await look()).eligibilityDoc).toHaveProperty('redeemedByUid');
  // To anybody else the entry looks used, but the member who began it doesn't see it as redeemed
  // and so can go on.
  expect((await look(member)).eligibilityDoc).not.toHaveProperty('redeemedByUid');
  expect(await call('applyEligibilityFileAccessToUser', { eligibilityFileUid: id }, member)).toEqual({ success: true });
  expect(await hasAccess(member)).toBe(true);
  // The one seat is already taken by this same member, so a mere count of seats would refuse; the
  // unfinished redemption has to be recognised first.
  expect(await call('consumeAccessCode', { accessCode: code }, member)).toEqual({ error: false });
});

it.each(['editor', 'owner'])('an invite as %s waits for the confirmed address that it was sent to', async (role) => {
  const [inviteId, orgId] = [randomUUID(), randomUUID()];
  const [invited, stranger] = await Promise.all([createMember({ emailVerified: false }), createMember()]);
  // The address is stored in upper case to show that the comparison ignores case. The stranger is
  // named as inviter but has no role in the organisation yet.
  await arrange({
    [`organizations/${orgId}`]: { name: 'Harbour Mills', adminSeatLimit: 1 },
    [`invites/${inviteId}`]: { orgId, role, email: invited.email.toUpperCase(), invitedByUid: stranger.uid },
  });
  const accept = (member: TestMember) => call('consumeInvite', { inviteId }, member);
  const organization = async () => (await services.firestore.doc(`organizations/${orgId}`).get()).data();

  expect(await accept(stranger)).toEqual({ error: true, code: 'INVITE_FOR_OTHER_EMAIL' });
  expect(await accept(invited)).toEqual({ error: true, code: 'INVITE_NEEDS_CONFIRMED_EMAIL' });
  // Neither refusal may leave a trace, so the whole document is compared and not just some fields.
  expect(await organization()).toEqual({ name: 'Harbour Mills', adminSeatLimit: 1 });

  await services.auth.updateUser(invited.uid, { emailVerified: true });
  // An owner's invite is accepted without these steps, although its inviter has no role there; an
  // editor's depends on the inviter's role and on a free seat.
  if (role === 'editor') {
    // The inviter is no administrator there any more.
    expect(await accept(invited)).toEqual({ error: true, code: 'INVITE_CODE_INVALID' });
    // The owner counts against the limit: with adminSeatLimit 1 the stranger fills the only seat,
    // and with 2 one is left for the editor.
    await services.firestore.doc(`organizations/${orgId}`).update({ owner: stranger.uid });
    expect(await accept(invited)).toEqual({ error: true, code: 'INVITE_WITHOUT_ADMIN_SEAT' });
    await services.firestore.doc(`organizations/${orgId}`).update({ adminSeatLimit: 2 });
  }
  expect(await accept(invited)).toEqual({ error: false });
  expect(await organization()).toMatchObject(role === 'owner' ? { owner: invited.uid } : { editors: [invited.uid] });
});

it('issues no token for a used membership, and takes no Solera id without its key', async () => {
  const used = await call('verifyZorvanSignup', { uniqueId: 'P1002', lastName: 'Reed' });
  // Comparing the complete list of keys also catches a token under an unexpected name. Sorting
  // makes the order of the keys irrelevant.
  expect(Object.keys(used).sort()).toEqual(['redeemedByUid', 'subscriptionUid']);

  const [lookupKey, member] = [randomUUID(), await createMember()];
  await arrange({ [`soleraKeys/${lookupKey}`]: { user: { enrollmentId: lookupKey, programId: 'p' } } });
  // The uid is made of the enrollment id and the program id, so a lookupKey k gives solera:k:p.
  const soleraUid = `solera:${lookupKey}:p`;
  expect(await call('soleraAuth', { lookupKey })).toHaveProperty('customToken');
  // The uid alone proves nothing. The key that belongs to it has to come along, and the failed try
  // must not use up the membership.
  expect(await call('applySoleraAccessToUser', { soleraUid, lookupKey: 'new' }, member)).toBe('PERMISSION_DENIED');
  await call('applySoleraAccessToUser', { soleraUid, lookupKey }, member);
  expect(await hasAccess(member)).toBe(true);
  // Once a member has the access, the same key signs nobody in, and no login exists under the
  // membership's own uid.
  expect(await call('soleraAuth', { lookupKey })).not.toHaveProperty('customToken');
  await expect(services.auth.getUser(soleraUid)).rejects.toMatchObject({ code: 'auth/user-not-found' });
});

it('keeps a membership for the login that was made for it, and a used entry’s address to itself', async () => {
  const [zorvanUid, stranger] = [randomUUID(), await createMember()];
  await arrange({ [`insurerMemberships/${zorvanUid}`]: { source: 'pimlow', insurerName: 'Pimlow' } });
  const login = { email: `${zorvanUid}@kavora.example`, password: 'correct horse' };
  // The login has to exist before the stranger asks: a membership without one goes to whichever
  // member asks first.
  await services.auth.createUser({ uid: `insurer:${zorvanUid}`, ...login });
  expect(await call('applyZorvanAccessToUser', { zorvanUid }, stranger)).toBe('FAILED_PRECONDITION');

  const dana = { bucketSource: 'coralmere', uniqueIdSearch: '1002', fullName: 'Dana Reed' };
  const { eligibilityDoc } = await call('verifyEligibilityFileSignup', dana);
  // The exact list of keys shows that nothing personal from the used entry, such as its address,
  // is in the answer.
  expect(Object.keys(eligibilityDoc).sort()).toEqual(['id', 'redeemedByUid']);
});

it('gives a provider’s access to its members only, and a code’s only once and at its own partner', async () => {
  const member = await createMember();
  expect(await call('applySamlDataToUser', { signInProvider: 'tvs' }, member)).toBe('PERMISSION_DENIED');
  expect(await call('virginPulseEnhanceUser', {}, member)).toBe('PERMISSION_DENIED');

  const request = { code: randomUUID(), redirectUri: 'http://localhost:5555/clever' };
  await arrange({
    [`partnerCodes/${request.code}`]: { source: 'clever', redirectUri: request.redirectUri, email: member.email },
  });
  // The wrong partner tries first on purpose: the success on the next line shows that this try
  // didn't use up the code.
  expect(await call('personifyAuth', request)).toBe('PERMISSION_DENIED');
  // A signed token has parts joined by dots, while a status such as PERMISSION_DENIED has no dot,
  // so this tells success from refusal.
  expect(await call('cleverAuth', request)).toContain('.');
  expect(await call('cleverAuth', request)).toBe('PERMISSION_DENIED');
  expect((await fetch(`${functionsUrl}/partnerSignIn?redirect_uri=https://elsewhere.example/clever`)).status).toBe(400);
});

it('puts nobody else’s account on a TV, and answers its member again when the answer was lost', async () => {
  const [code, member, other] = [randomUUID(), await createMember(), await createMember()];
  await arrange({ [`tvCodes/${code}`]: {} });
  const link = async (uid: string, idToken = member.idToken) =>
    (
      await fetch(`${contentApiBaseUrl}/v1/tvos-auth/${code}/${uid}`, {
        method: 'POST',
        headers: { Authorization: `Bearer ${idToken}` },
      })
    ).status;
  // An unreadable token gives 401, a valid one for another uid 403. Neither may spend the code, as
  // the next line still needs it.
  expect([await link(member.uid, 'none'), await link('robin')]).toEqual([401, 403]);
  expect([await link(member.uid), await link(member.uid)]).toEqual([200, 200]);
  // The other member's uid and token do match, so the 404 comes from the code being taken already.
  expect(await link(other.uid, other.idToken)).toBe(404);
});

it('has no logo for an unknown partner', async () => {
  const status = async (code: string) =>
    (await fetch(`${storageBaseUrl}/${deployment.partnerLogoFolder}/${code}.png`)).status;
  expect([await status('pimlow'), await status('nobody')]).toEqual([200, 404]);
});
