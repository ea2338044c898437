/*
 * Walks a browser through the ways people gain access from outside: an employer's file, an
 * insurer's list, a lookup key, a partner's code, an invite, a token link, a partner's sign-in and
 * a TV code. A typical test writes its records with arrange, opens a link with openPage and works
 * through the page by its visible texts. It then checks the outcome in Firestore or Auth through
 * services, so that a friendly screen alone doesn't pass. Ids and addresses are mostly random,
 * which keeps runs apart on shared emulators. Interceptions have to be in place before the click
 * that sends the request.
 */
import { randomInt, randomUUID } from 'node:crypto';
import type { Page, Route } from 'playwright';
import { describe, expect, it } from 'vitest';
import { pageUrl } from '../local-cloud/addresses';
import texts from '../local-cloud/content/uiTranslations.json';
import { signIn } from '../local-cloud/members/accounts';
import { deployment } from '../src/global/deployment/deployment';
import { arrange } from './support/access';
import { openPage } from './support/browser';
import { fillIn } from './support/fill-in';
import { createMember, createSubscriber, services, type TestMember } from './support/members';

/**
 * The default of both createAccount and signInAgain, so a test that names no password signs in
 * again with the one it signed up with.
 */
const PASSWORD = 'correct horse';

const newAddress = () => `${randomUUID()}@kavora.example`;

/**
 * Ionic keeps earlier pages in the document, hidden, so without ":visible" a button of the page
 * underneath could match too, and Playwright refuses to click when there are two matches. The
 * exact match does the same for longer labels that contain the text.
 */
const button = (page: Page, text: string) => page.locator('ion-button:visible').getByText(text, { exact: true });
const press = (page: Page, text: string) => button(page, text).click();
/**
 * A text may stand in several places, and waitFor accepts a single match, hence the first one in
 * document order. That one has to become visible.
 */
const sees = (page: Page, text: string) => page.getByText(text).first().waitFor();
const field = (page: Page, label: string) => page.locator('ion-input', { hasText: label }).locator('input');
/**
 * Compares origin and path and leaves out query and hash, so parameters left in the address don't
 * matter here. Tests that care about them check page.url() themselves.
 */
const arrivesAt = (page: Page, path: string) =>
  page.waitForURL((url) => url.origin === pageUrl && url.pathname === path);
const submitButton = (page: Page) => page.locator('form > ion-button').first();
/** A new member is led on from there at once, to the questionnaire. */
const arrivesAtHome = (page: Page) => page.locator('kv-home-page').waitFor({ state: 'attached' });

/**
 * Reads past the page and its cache. A missing document gives undefined, which fails
 * toMatchObject, so a poll around it goes on trying.
 */
const userDoc = async (uid: string) => (await services.firestore.doc(`users/${uid}`).get()).data();

/** The member's document, once the login has been shown to work. */
async function signInAgain(email: string, password = PASSWORD) {
  // Comes before the lookup, so a login that is rejected ends the function here. Inside
  // expect.poll such a rejection counts as one more failed try and doesn't end the test.
  await signIn(email, password);
  return userDoc((await services.auth.getUserByEmail(email)).uid);
}

/**
 * Without an email the address field stays as it is, for links that bring the address along and
 * for a second try with the one typed before. The password is filled in anew on each call.
 */
async function createAccount(page: Page, email: string | undefined, password = PASSWORD) {
  if (email) await field(page, texts.EMAIL).fill(email);
  await field(page, texts.PASSWORD).fill(password);
  await submitButton(page).click();
}

/**
 * Needs a page that offers the sign-in button, as it does after reporting that an address has an
 * account. The selectors start at ion-modal because the sign-up form underneath has a password
 * field and a submit button of its own.
 */
async function signInInModal(page: Page, { email, password }: TestMember) {
  await press(page, texts.SIGN_IN);
  await page.locator('ion-modal input[name=email]').fill(email);
  await page.locator('ion-modal input[name=password]').fill(password);
  await page.locator('ion-modal form > ion-button').click();
}

/**
 * Fits alerts with a single button, since the click fails on two. It waits until the alert is out
 * of the document, because its backdrop would catch the next click.
 */
async function dismissAlert(page: Page, text: string) {
  await page.locator('ion-alert', { hasText: text }).getByRole('button').click();
  await page.locator('ion-alert').waitFor({ state: 'detached' });
}

/** As the service does when it is set to tell nobody which addresses have an account. */
const hideKnownAddresses = (page: Page) =>
  page.route('**/accounts:createAuthUri*', (route) =>
    route.fulfill({ json: {}, headers: { 'Access-Control-Allow-Origin': '*' } }),
  );

describe('a sponsored sign-up', () => {
  it('lets in who is on the employer’s file, once', async () => {
    const [orgId, email] = [randomUUID(), newAddress()];
    await arrange({
      [`organizations/${orgId}`]: { name: 'Harbour Mills' },
      [`eligibilityFileOrgs/${orgId}`]: {
        orgId,
        orgName: 'Harbour Mills',
        eligibilityFileLandingPagePath: `at-${orgId}`,
      },
      [`eligibilityFiles/${randomUUID()}`]: { orgId, uniqueId: '7', firstName: 'Ann', lastName: 'Lee', email },
    });
    // The link carries the unique id 7 and the name "Ann Li", while the file has "Ann Lee", so the
    // first lookup has to fail. The later "ann lee" is found, which shows that case doesn't
    // matter.
    const page = await openPage({ path: `/signup/${orgId}?id1=7&id2=Ann%20Li` });
    await sees(page, 'Harbour Mills');
    await press(page, texts.ACTIVATE_NOW);
    await press(page, texts.CONTINUE);
    await sees(page, texts.MATCHING_ACCOUNT_NOT_FOUND);
    // Until the cover has gone, the page takes neither text nor a second submit.
    await page.locator('ion-loading').waitFor({ state: 'detached' });
    await press(page, texts.TRY_AGAIN);
    await field(page, texts.NAME).fill('ann lee');
    await press(page, texts.CONTINUE);
    await press(page, texts.NO_CREATE_NEW_ACCOUNT);
    // No address is passed, because the form should have taken it from the employer's file. The
    // login with that address further down proves that it did.
    await createAccount(page, undefined);
    // The second click lands while the first is being dealt with, or after it. Neither may keep
    // the sign-up from reaching the success page.
    await button(page, texts.OK).dblclick();
    await arrivesAt(page, '/subscribe/success');
    expect(await signInAgain(email)).toMatchObject({
      account: { orgId, email },
      currentAccountStatus: { is_active_subscriber: true, display_source: 'Harbour Mills' },
    });

    // The same record, now by the landing page path instead of the organisation's id, and with the
    // right name from the start. What stops this visitor is therefore the earlier activation.
    const second = await openPage({ path: `/signup/at-${orgId}?id1=7&id2=Ann%20Lee` });
    await press(second, texts.ACTIVATE_NOW);
    await press(second, texts.CONTINUE);
    await sees(second, texts.ACCOUNT_ALREADY_ACTIVE);
  });

  it('signs an insurer’s member in once the account has a login, and nobody before', async () => {
    const [uniqueId, email, taken] = [randomUUID().toUpperCase(), newAddress(), await createMember()];
    await arrange({
      [`insurerMemberships/${randomUUID()}`]: { uniqueId, lastName: 'Lee', source: 'zorvan', insurerName: 'Zorvan' },
    });
    const page = await openPage({ path: `/zorvan?id1=${uniqueId}&id2=Lee` });
    await press(page, texts.ACTIVATE_NOW);
    await press(page, texts.CONTINUE);
    await press(page, texts.NO_CREATE_NEW_ACCOUNT);
    // The refused password must not use up the address: the same email creates the account a few
    // steps later.
    await createAccount(page, email, 'weak');
    await sees(page, texts.PASSWORD_TOO_SHORT);
    // From here on the address lookup answers with an empty object, so the news that the address
    // is taken has to come from a later step of the sign-up.
    await hideKnownAddresses(page);
    await createAccount(page, taken.email);
    await sees(page, `There is already an account for ${taken.email}`);
    // A refused sign-up must leave nobody signed in. When Firebase keeps a user in localStorage,
    // the record holds an accessToken, so the whole store is searched for that word.
    expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('accessToken');
    await press(page, texts.USE_ANOTHER_EMAIL);
    await createAccount(page, email);
    await press(page, 'Apply Zorvan access');
    await arrivesAt(page, '/subscribe/success');
    expect(await signInAgain(email)).toMatchObject({ currentAccountStatus: { source: 'zorvan' } });
  });

  it('lets Solera’s member try again after a reload', async () => {
    const [key, email] = [randomUUID(), newAddress()];
    // The document's id is the lookupKey of the link, and the user in it has an email, which is
    // why the form is sent without typing one.
    await arrange({ [`soleraKeys/${key}`]: { user: { email, enrollmentId: key, programId: 'p' } } });
    const page = await openPage({ path: `/solera?lookupKey=${key}` });
    await press(page, texts.ACTIVATE_NOW);
    await createAccount(page, undefined, 'weak');
    await sees(page, texts.PASSWORD_TOO_SHORT);
    // The reload drops what the page held in memory after the failed try, so the second try has to
    // start from the link alone.
    await page.reload();
    await press(page, texts.ACTIVATE_NOW);
    await createAccount(page, undefined);
    await arrivesAt(page, '/subscribe/success');
    // Polled, since locale and access status may reach the document at different moments, and the
    // success page may show before both are there.
    await expect
      .poll(() => signInAgain(email))
      .toMatchObject({ account: { locale: 'en' }, currentAccountStatus: { source: 'solera' } });

    // Without a lookupKey there is nothing to redeem, so the member, by now signed in, is led to
    // the root.
    await page.goto('/solera');
    await arrivesAt(page, '/');
  });

  it('leads a member into their own account, when only the link finds the address taken', async () => {
    const [key, member] = [randomUUID(), await createMember()];
    // This key's user has no email, unlike the one in the test before, so the address has to be
    // typed and can turn out to be somebody's.
    await arrange({ [`soleraKeys/${key}`]: { user: { enrollmentId: key, programId: 'p' } } });
    const page = await openPage({ path: `/solera?lookupKey=${key}` });
    await hideKnownAddresses(page);
    await press(page, texts.ACTIVATE_NOW);
    await createAccount(page, member.email);
    await press(page, texts.USE_ANOTHER_EMAIL);
    // The address is left as the form has it after "use another email". The member's address is
    // still in it, so the same conflict has to be reported a second time and not pass unnoticed.
    await createAccount(page, undefined);
    await sees(page, `There is already an account for ${member.email}`);
    await signInInModal(page, member);
    await press(page, texts.APPLY_ACCESS);
    await arrivesAt(page, '/subscribe/success');
    // Read once, without polling: the source has to be stored by the time the success page shows.
    expect(await userDoc(member.uid)).toMatchObject({ currentAccountStatus: { source: 'solera' } });
  });

  it('finds a known address that the service keeps to itself, and says why a partner’s code is refused', async () => {
    // The access that a member has is no reason to leave a code unused.
    const member = await createSubscriber();
    // This test doesn't arrange the code. It relies on the local data holding one by this name
    // that is already spent.
    const page = await openPage({ path: '/partners/USED-UP' });
    await hideKnownAddresses(page);
    await press(page, texts.ACTIVATE_NOW);
    await createAccount(page, member.email);
    await sees(page, `There is already an account for ${member.email}`);
    await signInInModal(page, member);
    await press(page, texts.APPLY);
    // Two alerts follow each other: a warning for a member who is paying, which needs a yes, and
    // then the refusal. dismissAlert finds the second by its text, so it can't mistake the first,
    // still closing, for it.
    await sees(page, texts.ATTENTION_PAYING);
    await page.locator('ion-alert').getByRole('button', { name: texts.YES }).click();
    await dismissAlert(page, texts.CODE_ALREADY_USED.replace('%{code}', 'USED-UP'));
  });

  it('redeems a partner’s code for the address in its link', async () => {
    const [code, email] = [randomUUID().toUpperCase(), newAddress()];
    // One seat and nobody in redeemedBy, so exactly one redemption is left for this test.
    await arrange({ [`accessCodes/${code}`]: { sponsor: 'Club', seats: 1, redeemedBy: [] } });
    // The address travels as base64url, whose characters need no escaping in a query. The gpw_id
    // of the link has to end up as account.gymPassId.
    const page = await openPage({
      path: `/partners/${code}?encryptedEmail=${Buffer.from(email).toString('base64url')}&gpw_id=w7`,
    });
    await press(page, texts.ACTIVATE_NOW);
    await createAccount(page, undefined);
    await arrivesAt(page, '/subscribe/success');
    await expect
      .poll(() => signInAgain(email))
      .toMatchObject({ account: { gymPassId: 'w7' }, currentAccountStatus: { display_source: 'Club' } });
  });
});

it('an invite says what it changes, brings organisation, groups and role, also when the answer is lost, and is gone', async () => {
  const [id, orgId] = [randomUUID(), randomUUID()];
  // The member already belongs to an organisation, which is what makes the page ask before the
  // invite moves them to another.
  const member = await createMember({ userDoc: { account: { orgId: 'former' } } });
  // The second group belongs to a different organisation and has to be dropped on the way: of the
  // two groups in the invite, the member's document may end up with the first alone. toMatchObject
  // compares the length of an array too, so an extra group would fail.
  await arrange({
    [`organizations/${orgId}`]: { name: 'Harbour Mills', adminSeatLimit: 2 },
    [`groups/dock-${id}`]: { orgId, name: 'Dock' },
    [`groups/foreign-${id}`]: { orgId: randomUUID(), name: 'Theirs' },
    [`invites/${id}`]: { id, orgId, email: member.email, groups: [`dock-${id}`, `foreign-${id}`], role: 'editor' },
  });
  const page = await openPage({ path: `/invite/${id}` });
  await press(page, texts.ACTIVATE_NOW);
  await sees(page, `There is already an account for ${member.email}`);
  await signInInModal(page, member);
  await sees(page, 'Harbour Mills invites you');
  // The request really goes through, so the invite is consumed on the server, but the page sees a
  // broken connection. With "times: 1" a repeated request gets its answer, and the page must reach
  // the success message without another click and although the invite is already used.
  const loseAnswer = async (route: Route) => {
    await route.fetch();
    await route.abort();
  };
  await page.route('**/consumeInvite', loseAnswer, { times: 1 });
  await press(page, texts.APPLY);
  await sees(page, texts.INVITE_LEAVES_ORG);
  await page.locator('ion-alert').getByRole('button', { name: texts.YES }).click();
  await sees(page, texts.INVITE_CODE_APPLIED);
  await arrivesAt(page, '/subscribe/success');
  expect(await userDoc(member.uid)).toMatchObject({ account: { orgId, groups: [`dock-${id}`] } });
  // The role arrives as a custom claim on the login, apart from the document, and may come later,
  // hence the poll.
  await expect
    .poll(async () => (await services.auth.getUser(member.uid)).customClaims)
    .toMatchObject({ orgId, orgAdmin: [orgId] });

  await page.goto(`/invite/${id}`);
  await press(page, texts.ACTIVATE_NOW);
  await sees(page, texts.INVITE_CODE_APPLIED);
  // The used invite gives two answers: the member who took it is told again that it is applied,
  // while a visitor without a login finds it invalid.
  const visitor = await openPage({ path: `/invite/${id}` });
  await press(visitor, texts.ACTIVATE_NOW);
  await sees(visitor, texts.INVITE_CODE_INVALID);
});

it('a user token leaves the address, sets a password, and never replaces who is signed in', async () => {
  const member = await createSubscriber();
  const link = async (uid: string) => `/auth/coralmere?user_token=${await services.auth.createCustomToken(uid)}`;
  const page = await openPage({ path: `${await link(member.uid)}&reset_password=1` });
  await sees(page, 'provided by Coralmere');
  await field(page, texts.FIRST_NAME).fill('Ann');
  // Five characters keep the form's button disabled and six enable it, so the limit is tested from
  // both sides.
  await field(page, texts.PASSWORD).fill('12345');
  expect(page.url()).not.toContain('user_token');
  // The state is read from the native button inside ion-button, which is the element that carries
  // "disabled".
  await expect.poll(() => submitButton(page).locator('button').isDisabled()).toBe(true);
  await createAccount(page, undefined, '123456');
  await arrivesAtHome(page);
  await expect.poll(() => signInAgain(member.email, '123456')).toMatchObject({ profile: { firstName: 'Ann' } });

  // A valid token for another account, opened while the member is signed in. It leads home without
  // a word, so the next page, which shows the address of whoever is signed in, tells whose session
  // survived.
  await page.goto(await link('sam'));
  await arrivesAtHome(page);
  await page.goto('/apple-tv');
  await sees(page, member.email);
});

it('a user token is gone before anything is tracked, and gives an account without an address a login', async () => {
  const [uid, email] = [randomUUID(), newAddress()];
  // A static file of the same origin, so that no app code has run before the init script is
  // registered. The script takes effect from the next navigation on.
  const page = await openPage({ path: '/assets/img/personify-logo.svg' });
  await page.addInitScript(() => {
    // Here the console stands in for the analytics service.
    const { debug } = console;
    console.debug = (...line) => {
      // Kept in sessionStorage because a variable would be lost with the next navigation. It lasts
      // for this tab and origin, so the single check at the end covers the loads in between.
      if (line[0] === 'track' && location.search.includes('user_token')) sessionStorage.setItem('token-seen', 'true');
      debug(...line);
    };
  });
  // No account has this uid yet. Firebase creates one when the token is used, and it has no
  // address, so the form has to ask for one.
  await page.goto(`/auth/coralmere?user_token=${await services.auth.createCustomToken(uid)}&reset_password=1`);
  await submitButton(page).waitFor();
  // Somebody else's link, in the same tab.
  await page.goto(`/auth/coralmere?user_token=${await services.auth.createCustomToken('sam')}&reset_password=1`);
  await arrivesAtHome(page);
  // The link without a token brings back the form for the first account, before and after a
  // reload. Had the other link replaced the session, the uid check at the end would fail.
  await page.goto('/auth/coralmere?reset_password=1');
  await submitButton(page).waitFor();
  await page.reload();
  await createAccount(page, email);
  await page.waitForURL((url) => !url.pathname.startsWith('/auth'));
  expect(await page.evaluate(() => sessionStorage.getItem('token-seen'))).toBeNull();
  await signIn(email, PASSWORD);
  // The address has to be added to the account that the token opened. A sign-up that made a fresh
  // account would show another uid here.
  expect((await services.auth.getUserByEmail(email)).uid).toBe(uid);
});

describe('a partner’s sign-in', () => {
  /** Ends the session as the browser might, and leaves the preferences. */
  async function loseSession(page: Page) {
    // The static file runs no app code, so no open connection of this page holds up the deletion
    // of the database, which would otherwise wait and never resolve the promise below.
    await page.goto('/assets/img/personify-logo.svg');
    await page.evaluate(async () => {
      // Object.keys returns a finished list, so removing entries during the loop skips none.
      for (const key of Object.keys(localStorage)) if (key.startsWith('firebase:')) localStorage.removeItem(key);
      await new Promise((resolve) => (indexedDB.deleteDatabase('firebaseLocalStorageDb').onsuccess = resolve));
    });
  }

  it('takes a code, returns to the partner by itself, and lets go after a cancel', async () => {
    const page = await openPage({
      path: `${deployment.emulators.functionsUrl}/partnerSignIn?redirect_uri=${pageUrl}/auth/personify`,
    });
    await fillIn(page.getByLabel('E-mail'), newAddress());
    await page.getByRole('button', { name: 'Continue' }).click();
    await arrivesAtHome(page);
    expect(page.url()).not.toContain('code=');

    await loseSession(page);
    // Waits just until the navigation is committed, because the page then leaves for the partner
    // by itself, which could interrupt a wait for its load event.
    await page.goto('/', { waitUntil: 'commit' });
    await page.getByRole('button', { name: 'Cancel' }).click();
    // After a cancel the app shows its own button and doesn't send the visitor off again, which
    // would trap them between the two sites.
    await sees(page, 'Sign in with Personify Health™');
    await press(page, texts.SIGN_IN_METHOD);
    await page.locator('kv-login-page').waitFor();
    expect(page.url()).toBe(`${pageUrl}/login`);
  });

  it('asks the partner who is there when its next member comes to a shared device', async () => {
    const ada = await createMember({ firstName: 'Ada', lastName: 'First' });
    const page = await openPage({ member: ada, path: '/account' });
    await sees(page, 'Ada First');
    const portal = `${deployment.emulators.functionsUrl}/partnerSignIn?redirect_uri=${pageUrl}/clever`;
    // The second time, after the member went back to the portal.
    for (const _ of [1, 2]) {
      await page.goto(portal);
      // The portal's button leads into the app while Ada is still signed in. The app has to go
      // back to the partner with a state of its own before it believes who is there, and the
      // address pattern waits for that.
      await page.getByRole('button', { name: 'Continue' }).click();
      // The partner knows its member, and sends them on at once. Here everybody says who they are.
      await page.waitForURL(/partnerSignIn.*&state=/);
    }
    const email = newAddress();
    await fillIn(page.getByLabel('E-mail'), email);
    // Set up before the click, since an answer that arrives quickly would otherwise be missed.
    const signedIn = page.waitForResponse('**/accounts:signInWithCustomToken*');
    await page.getByRole('button', { name: 'Continue' }).click();
    await signedIn;
    // Until then the page was the last member's.
    await page.waitForEvent('load');
    await page.goto('/apple-tv');
    await sees(page, email);
    const stored = await page.evaluate(() => JSON.stringify({ ...localStorage }));
    // Neither the uid nor the name of the previous member may remain anywhere in localStorage,
    // keys included.
    for (const trace of [ada.uid, 'Ada']) expect(stored).not.toContain(trace);
  });

  it('refuses a planted state, and accepts its own', async () => {
    const page = await openPage({
      path: `${deployment.emulators.functionsUrl}/partnerSignIn?redirect_uri=${pageUrl}/clever&state=planted`,
    });
    // The state in this link was not issued by the app, so coming back with it signs nobody in and
    // ends at the app's own partner button. The round started from that button carries a state the
    // app knows, and goes through.
    await page.getByRole('button', { name: 'Continue' }).click();
    await page.getByAltText('Clever Login').click();
    await fillIn(page.getByLabel('E-mail'), newAddress());
    await page.getByRole('button', { name: 'Continue' }).click();
    await arrivesAtHome(page);
  });

  it('by SAML brings the customer’s access', async () => {
    const email = newAddress();
    const page = await openPage({ path: '/saml/TVS?customToken=secret' });
    await press(page, 'Sign in with Tessaly Virtual Schools');
    // The customToken of the link has to be out of the address by the time the button has been
    // pressed.
    expect(page.url()).not.toContain('secret');
    await page.locator('ion-alert input[type=email]').fill(email);
    await page.locator('ion-alert button.alert-button-role-confirm').click();
    await arrivesAtHome(page);
    const { uid } = await services.auth.getUserByEmail(email);
    await expect.poll(() => userDoc(uid)).toMatchObject({ currentAccountStatus: { source: 'tvs' } });
  });
});

it('a TV is linked with the sixth character, and again with one corrected later, or before the answer', async () => {
  // The upper bound is exclusive, so the code runs from 200000 to 999998 and has six digits in all
  // cases, one for each box.
  const [code, member] = [String(randomInt(200_000, 999_999)), await createSubscriber()];
  await arrange({ [`tvCodes/${code}`]: {} });
  const page = await openPage({ member, path: '/apple-tv' });
  const sent: string[] = [];
  // Counting POST requests leaves out the preflights that the browser may send first. Aborted
  // requests count as well, since the event fires when a request is issued.
  page.on(
    'request',
    (request) => request.method() === 'POST' && request.url().includes('tvos-auth') && sent.push(request.url()),
  );
  const boxes = page.locator('kv-activate-apple-tv-page input');
  await page.route('**/tvos-auth/**', (route) => route.abort());
  await boxes.first().click();
  // Five right digits and a wrong last character: for 345678 this types 34567v. Focus moves on
  // from box to box, so one click is enough.
  await page.keyboard.type(`${code.slice(0, -1)}v`);
  await sees(page, texts.NO_CONNECTION);
  await page.unrouteAll();
  // The click selects what is in the box, so the typed character replaces it and the code is sent
  // again without a submit button.
  await boxes.last().click();
  await page.keyboard.type('x');
  await page.locator('input[aria-invalid=true]').first().waitFor();
  // A second tap takes the selection away.
  await boxes.last().click();
  await boxes.last().click();
  await page.keyboard.type('y');
  await expect.poll(() => sent.length).toBe(3);
  await page.locator('input[aria-invalid=true]').first().waitFor();
  // A slip that is corrected before the cover comes up.
  await boxes.last().evaluate((box: HTMLInputElement, character) => {
    for (const typed of ['z', character]) {
      box.value = typed;
      box.dispatchEvent(new Event('input', { bubbles: true }));
    }
  }, code.slice(-1));
  // Both input events were fired in one go, with no chance for the page to draw in between. The
  // wrong code is already on its way when the right one follows, and the later one has to win.
  await sees(page, texts.ACCOUNT_LINKED);
  // One request for each completed code: those ending in v, x, y and z, and then the right one.
  expect(sent).toHaveLength(5);
  expect((await services.firestore.doc(`tvCodes/${code}`).get()).get('redeemedByUid')).toBe(member.uid);

  // Whoever goes back from a silent network takes the cover along.
  await page.goto('/settings');
  await page.getByText(texts.LINK_APPLE_TV).click();
  // A handler that does nothing leaves the request open, so the cover stays until the member goes
  // back.
  await page.route('**/tvos-auth/**', () => {});
  await boxes.first().click();
  await page.keyboard.type(code);
  await page.locator('ion-loading').waitFor();
  await page.goBack();
  await page.locator('ion-loading').waitFor({ state: 'detached' });
});
