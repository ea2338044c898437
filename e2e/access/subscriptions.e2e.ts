/*
 * Follows the access stored in a member's currentAccountStatus through restored purchases, codes,
 * invites, cancellations and removals. Tests change documents directly or call functions through
 * an opened client, and the backend corrects the status some time after the change, so the outcome
 * is polled through statusOf and not read once. Access that is replaced by other access is set
 * aside and can come back, which makes the order of redemptions part of what is tested. Opened
 * clients are closed again at the end of their use.
 */
import { randomUUID } from 'node:crypto';
import { expect, it } from 'vitest';
import { deployment } from '../../src/global/deployment/deployment';
import { arrange, asMember, asVisitor } from '../support/access';
import { openClient } from '../support/member-client';
import { activeSubscription, createMember, createSubscriber, services } from '../support/members';

/**
 * A claim that a client may write by itself. The date 9e12 is in milliseconds and lies in the year
 * 2255, so the claim never ends by its date during a test.
 */
const RESTORED = {
  source: 'apple',
  is_paying_customer: true,
  expires_date: 9e12,
  subscription_status: 'active',
  subscription_translation_id: 'KAVORA_PREMIUM',
};

/** The check comes round when the emulator tells of the change, which takes long while it is busy. */
const statusOf = (uid: string) =>
  expect.poll(async () => (await services.firestore.doc(`users/${uid}`).get()).get('currentAccountStatus'), {
    timeout: 120_000,
  });

it('anybody gets one promo, only staff list and write them, and nobody sees codes or coupons', async () => {
  const [member, staff] = await Promise.all([asMember(), asMember({ kavoraAdmin: true })]);
  const promo = `promos/${randomUUID()}`;
  // No document exists under this random id yet, so the permission cannot depend on what is stored
  // there.
  expect(await asVisitor().canGet(promo)).toBe(true);
  expect([await member.canList('promos'), await member.canWrite(promo, { html: {} })]).toEqual([false, false]);
  // The only difference between the two accounts is the kavoraAdmin claim, so it alone accounts
  // for the opposite answers.
  expect([await staff.canList('promos'), await staff.canWrite(promo, { html: {} })]).toEqual([true, true]);
  for (const path of ['accessCodes', 'paymentCoupons', 'checkoutSessions'])
    expect(await member.canList(path)).toBe(false);
});

it('a restored purchase holds only as far as the store knows it', async () => {
  // Both make the same claim later on. Only the buyer gets a record in storePurchases, and that
  // record decides.
  const [cheat, buyer] = await Promise.all([asMember(), asMember()]);
  const restore = (member: typeof cheat, more = {}) =>
    member.canWrite(`users/${member.uid}`, { currentAccountStatus: { ...RESTORED, ...more } });
  // Each variant departs from the acceptable claim in one field. As the unchanged claim is
  // accepted below, that one field is the reason for the refusal.
  for (const more of [
    { subscription_status: 'forever' },
    { source: 'organization' },
    { is_paying_customer: false },
    { email: 'a@b' },
  ]) {
    expect(await restore(cheat, more)).toBe(false);
  }
  // The write itself is let through, since the rules accept the shape of the claim. The check
  // against the store follows afterwards and takes the access away.
  expect(await restore(cheat)).toBe(true);
  await statusOf(cheat.uid).toMatchObject({ subscription_status: 'none' });

  // Cancelled on the billing page before the check came round.
  const cancelled = { ...RESTORED, source: 'stripe', subscription_status: 'expiring' };
  // This goes past the rules that bind a client, since a claim with the source stripe stands for
  // what the billing page left behind. Without a purchase behind it, it ends as none too.
  await services.firestore.doc(`users/${cheat.uid}`).update({ currentAccountStatus: cancelled });
  await statusOf(cheat.uid).toMatchObject({ subscription_status: 'none' });

  // One day from now. It differs from the claimed 9e12 on purpose, so that the test can tell whose
  // date was kept: the store's has to replace the claimed one.
  const expires_date = Date.now() + 86_400_000;
  await arrange({ [`storePurchases/${buyer.uid}`]: { source: 'apple', expires_date } });
  expect(await restore(buyer)).toBe(true);
  await statusOf(buyer.uid).toMatchObject({ subscription_status: 'active', expires_date });

  // Neither a claim nor a refunded purchase comes back when access ends that took its place.
  await services.firestore.doc(`storePurchases/${buyer.uid}`).delete();
  for (const { uid } of [cheat, buyer]) {
    // What is set aside looks like a paid purchase, but no store record backs it for either
    // member.
    const former = { ...RESTORED, is_active_subscriber: true };
    await arrange({ [`heldAccess/${uid}`]: { held: [{ status: former }] } });
    // Access that ended one second ago prompts the search for something to put in its place. The
    // status must stay with the organisation as expired and not turn into the held claim.
    const present = { source: 'organization', is_active_subscriber: true, expires_date: Date.now() - 1000 };
    await services.firestore.doc(`users/${uid}`).update({ currentAccountStatus: present });
    await statusOf(uid).toMatchObject({ source: 'organization', subscription_status: 'expired' });
  }
});

it('who is removed from an organisation keeps its access by no claimed purchase', async () => {
  const { uid } = await asMember({ orgId: randomUUID() });
  const member = services.firestore.doc(`users/${uid}`);
  // The organisation's access has to be stored first, so that the next update is a change away
  // from it.
  await member.update({ currentAccountStatus: { source: 'organization', is_active_subscriber: true } });
  // Claim and removal are in one update, so the backend sees them as a single change. The claim
  // must not pass for a purchase that outlives the membership.
  await member.update({ currentAccountStatus: RESTORED, 'account.orgId': null });
  await statusOf(uid).toMatchObject({ source: 'none', is_active_subscriber: false });
});

it('a code with a term is no refusal for the member who holds it, and lasts no longer for being sent again', async () => {
  const member = await createMember();
  const { call, close } = await openClient(member);
  const accessCode = randomUUID().toUpperCase();
  // One seat and a term of one month. The member who holds the seat asks again below, when the
  // code is full for others.
  await arrange({ [`accessCodes/${accessCode}`]: { sponsor: 'Acme', months: 1, seats: 1, redeemedBy: [] } });
  await call('consumeAccessCode', { accessCode });
  // The term is cut to one day, so a second redemption that started the month anew would show as a
  // later date.
  const expires_date = Date.now() + 86_400_000;
  await services.firestore.doc(`users/${member.uid}`).update({ 'currentAccountStatus.expires_date': expires_date });
  expect(await call('consumeAccessCode', { accessCode })).toEqual({ error: false });
  await statusOf(member.uid).toMatchObject({ expires_date });
  await close();

  // Nor does it begin anew with a new account. What was set aside goes last of what a deleted one had.
  const held = services.firestore.doc(`heldAccess/${member.uid}`);
  // An empty document serves as a marker: as it is the last thing to be removed, its absence tells
  // that the cleaning up after the deleted account is done.
  await held.set({ held: [] });
  // A recursive delete takes the subcollections along, which deleting the document alone would
  // leave behind.
  await services.firestore.recursiveDelete(services.firestore.doc(`users/${member.uid}`));
  await expect.poll(async () => (await held.get()).exists).toBe(false);
  const returned = await openClient(await createMember());
  // Deleting the account gave no seat back, so the code counts as used for another account.
  expect(await returned.call('consumeAccessCode', { accessCode })).toEqual({ error: true, code: 'CODE_ALREADY_USED' });
  await returned.close();
});

it('who was removed from an organisation comes back by its code only where a seat is free', async () => {
  const member = await createMember();
  const { call, close } = await openClient(member);
  const [accessCode, orgId] = [randomUUID().toUpperCase(), randomUUID()];
  const code = services.firestore.doc(`accessCodes/${accessCode}`);
  // This code leads to an organisation and has no term, unlike one with months, so the member's
  // tie to the organisation decides whether the access holds.
  await code.set({ sponsor: 'Acme', orgId, seats: 1, redeemedBy: [] });
  const redeem = () => call('consumeAccessCode', { accessCode });
  expect(await redeem()).toEqual({ error: false });
  await services.firestore
    .doc(`users/${member.uid}`)
    .update({ 'account.orgId': null, 'entitlements.allowPremium': null });
  // The earlier redemption still counts: one of one seats is used, and the removed member is
  // treated like any newcomer.
  expect(await redeem()).toEqual({ error: true, code: 'CODE_ALREADY_USED' });
  // With two seats the earlier redemption leaves one free, and the same request now succeeds.
  await code.update({ seats: 2 });
  expect(await redeem()).toEqual({ error: false });
  await close();
});

it('who subscribed on the web cancels there also when a sponsor gives the access, and has it again afterwards', async () => {
  const member = await createSubscriber();
  const { call, close } = await openClient(member);
  const [accessCode, orgId] = [randomUUID().toUpperCase(), randomUUID()];
  // The sponsor's access covers the web subscription, which is set aside but goes on renewing.
  await arrange({ [`accessCodes/${accessCode}`]: { sponsor: 'Acme', orgId, seats: 1, redeemedBy: [] } });
  await call('consumeAccessCode', { accessCode });
  // The status names the organisation by now, so the portal has to find the subscription that lies
  // underneath it.
  const { url } = (await call('stripeLaunchBillingPortal', {})) as { url: string };
  expect(await (await fetch(url)).text()).toContain('renews by itself');
  // The GET before only shows the page; the POST is what cancels.
  expect(await (await fetch(url, { method: 'POST' })).text()).toContain('is cancelled');
  // The cancellation belongs to the covered subscription, so the sponsor's status must stay
  // active.
  await statusOf(member.uid).toMatchObject({ source: 'organization', subscription_status: 'active' });

  await services.firestore
    .doc(`users/${member.uid}`)
    .update({ 'account.orgId': null, 'entitlements.allowPremium': null });
  // After the removal the subscription returns as expiring and not as active: the cancellation was
  // noted while it was set aside.
  await statusOf(member.uid).toMatchObject({ source: 'stripe', subscription_status: 'expiring' });
  await close();
});

it('what lasts longest comes back when other access has run out or its organisation has let the member go', async () => {
  const lifetime = { subscription_status: 'forever' as const, is_active_subscriber: true, source: 'before-paid-only' };
  const [early, holder] = await Promise.all([
    createMember({ userDoc: { currentAccountStatus: lifetime } }),
    createMember(),
  ]);
  // The four ids are in upper case because two of them serve as access codes, which these tests
  // store that way.
  const [yearly, monthly, inviteId, orgId] = Array.from({ length: 4 }, () => randomUUID().toUpperCase());
  // The monthly code has two seats, as both members redeem it; the yearly one is for the holder
  // alone.
  await arrange({
    [`accessCodes/${yearly}`]: { sponsor: 'Acme', months: 12, seats: 1, redeemedBy: [] },
    [`accessCodes/${monthly}`]: { sponsor: 'Club', months: 1, seats: 2, redeemedBy: [] },
    [`organizations/${orgId}`]: { name: 'Mills' },
    [`invites/${inviteId}`]: { orgId, email: holder.email },
  });
  const [asEarly, asHolder] = await Promise.all([early, holder].map(openClient));
  // Puts the end of whatever access is current one second into the past. It has to be called when
  // the intended access is the current one.
  const hasRunOut = ({ uid }: typeof early) =>
    services.firestore.doc(`users/${uid}`).update({ 'currentAccountStatus.expires_date': Date.now() - 1000 });

  await asEarly.call('consumeAccessCode', { accessCode: monthly });
  // The club's access has to stand before it is made to run out; otherwise the date would land on
  // the lifetime status.
  await statusOf(early.uid).toMatchObject({ display_source: 'Club' });
  await hasRunOut(early);
  await statusOf(early.uid).toMatchObject(lifetime);

  // The holder gathers three kinds of access, and the last one redeemed is current. When the
  // club's month ends, the organisation's access comes before the year, having no term; only when
  // that goes too does the year return.
  await asHolder.call('consumeAccessCode', { accessCode: yearly });
  await asHolder.call('consumeInvite', { inviteId });
  await asHolder.call('consumeAccessCode', { accessCode: monthly });
  await hasRunOut(holder);
  await statusOf(holder.uid).toMatchObject({ display_source: 'Mills' });
  await services.firestore.doc(`users/${holder.uid}`).update({ 'account.orgId': null });
  await statusOf(holder.uid).toMatchObject({ display_source: 'Acme', subscription_status: 'expiring' });
  await Promise.all([asEarly.close(), asHolder.close()]);
});

it('a removed member keeps what their own code gives, and a former employer gives nothing back', async () => {
  const member = await createMember();
  const { call, close } = await openClient(member);
  // Each id of an organisation is used for its invite as well, so a single value leads to both.
  const [former, present, monthly, yearly] = Array.from({ length: 4 }, () => randomUUID().toUpperCase());
  await arrange({
    [`organizations/${former}`]: { name: 'Mills' },
    [`organizations/${present}`]: { name: 'Yard' },
    [`invites/${former}`]: { orgId: former, email: member.email },
    [`invites/${present}`]: { orgId: present, email: member.email },
    [`accessCodes/${monthly}`]: { sponsor: 'Club', months: 1, seats: 1, redeemedBy: [] },
    [`accessCodes/${yearly}`]: { sponsor: 'Acme', months: 12, seats: 1, redeemedBy: [] },
  });
  // The invites are taken one after the other, as the order decides which employer is the former
  // one. Sent together, either could end up last.
  for (const inviteId of [former, present]) await call('consumeInvite', { inviteId });
  await call('consumeAccessCode', { accessCode: monthly });
  const record = services.firestore.doc(`users/${member.uid}`);
  await record.update({ 'currentAccountStatus.expires_date': Date.now() - 1000 });
  // Of the two employers only the present one may come back when the month has run out, though the
  // former one's access was replaced in the same way.
  await statusOf(member.uid).toMatchObject({ display_source: 'Yard' });

  await call('consumeAccessCode', { accessCode: yearly });
  // As the portal removes somebody.
  await record.update({ 'account.orgId': null, 'entitlements.allowPremium': null });
  // The removal cleared allowPremium. That the yearly code is found there again shows that the
  // entitlement comes back along with the status.
  await expect
    .poll(async () => (await record.get()).get('entitlements.allowPremium.code'), { timeout: 120_000 })
    .toBe(yearly);
  await statusOf(member.uid).toMatchObject({ display_source: 'Acme', subscription_status: 'expiring' });
  await close();
});

it('a cancelled subscription ends on its day, and whoever comes back before keeps the months that are paid', async () => {
  // An active subscription that no longer renews: it keeps its access until expires_date, which
  // the caller sets.
  const cancelled = (expires_date: number) => ({
    ...activeSubscription(),
    subscription_status: 'expiring' as const,
    auto_renew_status: false,
    expires_date,
  });
  // No call is needed to end it: the stored document with a past date is enough for the check to
  // turn expiring into expired.
  const lapsed = await createMember({ userDoc: { currentAccountStatus: cancelled(Date.now() - 1000) } });
  await statusOf(lapsed.uid).toMatchObject({ subscription_status: 'expired', is_active_subscriber: false });

  const member = await createMember({ userDoc: { currentAccountStatus: cancelled(Date.UTC(2099, 0, 15)) } });
  const { call, close } = await openClient(member);
  const order = { promoId: 'fresh-start', line_items: [{ price: 'promoMonthly' }] };
  const { id } = (await call('stripeLaunchCheckout', order)) as { id: string };
  const checkout = `${deployment.emulators.functionsUrl}/checkoutPage?session=${id}`;
  // The same checkout is confirmed twice at once, as by a double click. Redirects are left alone
  // because only the POST matters here.
  await Promise.all([0, 1].map(() => fetch(checkout, { method: 'POST', redirect: 'manual' })));
  // Months count from zero, so the paid time runs to 15 January 2099 and the bought month makes it
  // 15 February. Counting from today would give a much earlier date, and counting both POSTs would
  // give 15 March.
  await statusOf(member.uid).toMatchObject({ subscription_status: 'active', expires_date: Date.UTC(2099, 1, 15) });
  await close();
});

it("a code's last seat goes to one member, and a checkout is its buyer's alone", async () => {
  const accessCode = randomUUID().toUpperCase();
  await arrange({ [`accessCodes/${accessCode}`]: { sponsor: 'Acme', seats: 1, redeemedBy: [] } });
  const clients = await Promise.all([0, 1].map(async () => openClient(await createMember())));
  // Both members ask for the only seat at once.
  const answers = await Promise.all(clients.map(({ call }) => call('consumeAccessCode', { accessCode })));
  // There are two answers and both kinds must occur, so one member got in and one was refused,
  // whichever it was.
  expect(answers).toEqual(expect.arrayContaining([{ error: false }, { error: true, code: 'CODE_ALREADY_USED' }]));

  const [buyer, other] = clients;
  const launch = (promoId?: string) =>
    buyer.call('stripeLaunchCheckout', { promoId, line_items: [{ price: 'promoYearly' }] });
  // The price is sold only together with a valid promo: without one, or with one that isn't
  // accepted, the launch answers with err and gives no session.
  for (const promoId of [undefined, 'last-season']) expect(await launch(promoId)).toHaveProperty('err');
  const { id: sessionId } = (await launch('fresh-start')) as { id: string };
  // The session is marked as paid directly, so the test needs no visit to the checkout page.
  await services.firestore.doc(`checkoutSessions/${sessionId}`).update({ isPaid: true });
  await expect(buyer.call('stripeGetCheckoutSession', { sessionId })).resolves.toHaveProperty('line_items');
  // The session id is the same and correct, so the refusal depends only on who asks.
  await expect(other.call('stripeGetCheckoutSession', { sessionId })).rejects.toThrow();
  await Promise.all(clients.map(({ close }) => close()));
});
