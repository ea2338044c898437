/*
 * Checks signing up, signing in and signing out through the pages, and compares the outcome with
 * the stored user document. Most steps go through one small wrapper around the sign-in widget,
 * which fills the inputs by name and submits the form. Accounts get random addresses, so tests
 * don't meet each other's members. The last two tests deal with what the browser keeps: a session
 * must outlive a network failure, but nothing of a member may outlive signing out.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright';
import { describe, expect, it } from 'vitest';
import { ports } from '../local-cloud/addresses';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { mailedLink } from './support/mail';
import { createMember, services } from './support/members';

const newAddress = () => `${randomUUID()}@kavora.example`;

/** The sign-in widget of the page that is shown. */
function signInWidget(page: Page) {
  // The last widget in the document is taken, since an earlier page may still hold one. The
  // locator resolves again at each use.
  const widget = page.locator('kv-firebase-ui-wrapper').last();
  return {
    widget,
    alert: widget.getByRole('alert'),
    async submit(fields: Record<string, string>) {
      for (const [name, value] of Object.entries(fields)) await widget.locator(`input[name=${name}]`).fill(value);
      await widget.locator('form > ion-button').click();
    },
  };
}

/** The member whose pages are shown, as the application has stored it. */
const signedInAs = (page: Page) => page.locator('kv-account-page main');

/**
 * The document may not be written yet when the account exists. The result is then undefined, which
 * the callers' polling treats as one more failed attempt.
 */
async function userDocOf(email: string) {
  const { uid } = await services.auth.getUserByEmail(email);
  return (await services.firestore.doc(`users/${uid}`).get()).data();
}

/** Answers the dialog that stands in for a provider's window. */
async function signInWithProvider(page: Page, provider: string, name: string, email: string) {
  await signInWidget(page).widget.getByText(texts.SIGN_UP_WITH_PROVIDER.replace('%{provider}', provider)).click();
  await page.locator('ion-alert input[type=text]').fill(name);
  await page.locator('ion-alert input[type=email]').fill(email);
  await page.locator('ion-alert button.alert-button-role-confirm').click();
  await signInWidget(page).widget.waitFor({ state: 'detached' });
}

describe('a new account', () => {
  it('has language and names, and stays signed in', async () => {
    const page = await openPage({ path: '/onboarding/profile', locale: 'de-DE' });
    // The browser's de-DE is expected to be stored as plain de, and the single name field to be
    // split into Anna and Smith.
    const email = newAddress();
    await signInWidget(page).submit({ name: 'Anna Smith', email, password: 'correct horse' });
    await signInWidget(page).widget.waitFor({ state: 'detached' });
    await expect
      .poll(() => userDocOf(email))
      .toMatchObject({
        account: { locale: 'de' },
        profile: { firstName: 'Anna', lastName: 'Smith' },
      });

    // A full page load drops what was held in memory, so the name can only appear if the session
    // was kept in the browser.
    await page.goto('/account');
    await signedInAs(page).getByText('Anna Smith').waitFor();
  });

  it.each([
    ['Google', {}],
    [
      'Personify Health™',
      {
        currentAccountStatus: { source: 'personify-health' },
        entitlements: { allowPremium: { source: 'personify-health' } },
      },
    ],
  ])('can be one of %s', async (provider, access) => {
    const page = await openPage({ path: '/onboarding/profile' });
    const email = newAddress();
    await signInWithProvider(page, provider, 'Ben Jones', email);
    // For Google the extra object is empty, so only the names are compared; the other provider
    // must also have given its account status and premium access.
    await expect
      .poll(() => userDocOf(email))
      .toMatchObject({ profile: { firstName: 'Ben', lastName: 'Jones' }, ...access });
  });
});

describe('a password', () => {
  it('that is wrong signs nobody in and costs one sentence', async () => {
    const { email, password } = await createMember();
    const page = await openPage({ path: '/login' });
    const { alert, submit, widget } = signInWidget(page);
    await submit({ email, password: 'wrong one' });
    // Comparing the whole list proves that there is exactly one alert, where a search for the text
    // would also accept two.
    await expect.poll(() => alert.allTextContents()).toEqual([texts.WRONG_EMAIL_OR_PASSWORD]);
    expect(await widget.locator('input[name=email]').inputValue()).toBe(email);

    // The sentence from the first refusal may still be on the page, so the check waits for the
    // second response and for a form that is no longer busy. An unknown address must get the same
    // words as a wrong password.
    await Promise.all([page.waitForResponse(/signInWithPassword/), submit({ email: newAddress(), password })]);
    await widget.locator('form[aria-busy=false]').getByText(texts.WRONG_EMAIL_OR_PASSWORD).waitFor();
    expect(new URL(page.url()).pathname).toBe('/login');

    await submit({ email, password });
    await page.waitForURL('/');
  });

  it('that is forgotten is replaced by a link that works once', async () => {
    const { email, password } = await createMember();
    const page = await openPage({ path: '/login' });
    const { submit, widget } = signInWidget(page);
    await widget.getByText(texts.FORGOT_PASSWORD).click();
    await widget.getByText(texts.SEND_RESET_LINK).waitFor();
    // An address without an account gets the same confirmation as a real one, so the page doesn't
    // reveal who is a member.
    for (const address of [newAddress(), email]) {
      await submit({ email: address });
      await widget.getByRole('status').getByText(texts.RESET_LINK_SENT.replace('%{email}', address)).waitFor();
    }

    const link = await mailedLink(email);
    // The reset is carried out by requesting the link with the new password appended. The first
    // request uses the link up and returns 200, the second returns 400.
    const choose = async (newPassword: string) => (await fetch(`${link}&newPassword=${newPassword}`)).status;
    expect(await choose('new-password')).toBe(200);
    expect(await choose('another-password')).toBe(400);

    // Trying the old password first shows that the reset replaced it rather than adding a second
    // one.
    await widget.getByText(texts.ALREADY_MEMBER).click();
    await submit({ email, password });
    await signInWidget(page).alert.getByText(texts.WRONG_EMAIL_OR_PASSWORD).waitFor();
    await submit({ email, password: 'new-password' });
    await page.waitForURL('/');
  });
});

it('a member whose token has run out gets in without the network, and a new token once it is back', async () => {
  const member = await createMember({ firstName: 'Ada', lastName: 'First' });
  const page = await openPage({ member, path: '/account' });
  await signedInAs(page).getByText('Ada First').waitFor();

  const signInService = `http://localhost:${ports.authentication}/**`;
  // Set on the browser context, the block also holds through the reload. Only the sign-in service
  // is cut off; the application itself can still load.
  await page.context().route(signInService, (request) => request.abort('internetdisconnected'));
  // Firebase ID tokens last one hour, so a clock two hours ahead makes the stored one expired. It
  // is installed before the reload so that the application starts up with the later time.
  await page.clock.install({ time: Date.now() + 2 * 60 * 60 * 1000 });
  await page.reload();
  await signedInAs(page).getByText(member.email).waitFor();

  await page.context().unroute(signInService);
  const newToken = page.waitForResponse(/securetoken/);
  // The browser itself never lost its connection and would not fire this event. The wait for the
  // response is set up first, so a quick answer can't be missed.
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  expect((await newToken).ok()).toBe(true);
});

it('signing out ends it in every tab, and leaves nothing for the next member', async () => {
  const ada = await createMember({ firstName: 'Ada', lastName: 'First', favorites: ['upper-body-dumbbells'] });
  const ben = await createMember({ firstName: 'Ben', lastName: 'Second' });
  const page = await openPage({ member: ada, path: '/account' });
  await signedInAs(page).getByText('Ada First').waitFor();
  const secondTab = await page.context().newPage();
  await secondTab.goto('/account');
  await signedInAs(secondTab).getByText('Ada First').waitFor();

  // The load event is awaited together with the click, because the page load that signing out
  // causes could be over before a later wait began.
  await Promise.all([page.waitForEvent('load'), signedInAs(page).getByText(texts.SIGN_OUT).click()]);
  await page.waitForURL('/welcome');
  // Nothing was done in the second tab: its sign-in form has to appear because of the first tab
  // alone.
  await signInWidget(secondTab).widget.waitFor();
  await page.goto('/');
  await page.waitForURL('/welcome');

  await page.goto('/account');
  await signInWidget(page).submit({ email: ben.email, password: ben.password });
  await signedInAs(page).getByText('Ben Second').waitFor();
  const stored = () => page.evaluate(() => JSON.stringify({ ...localStorage }));
  // The state is written to the device a moment after it is shown.
  await expect.poll(stored).toContain(ben.uid);
  // These absences mean something only after Ben's uid has been seen in storage; before that, the
  // check could pass on a state that was not yet written.
  for (const trace of [ada.uid, ada.email, 'upper-body-dumbbells']) expect(await stored()).not.toContain(trace);
});
