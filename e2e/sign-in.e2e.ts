import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright';
import { afterAll, describe, expect, it, vi } from 'vitest';
import { ports, projectId } from '../local-cloud/addresses';
import { closeBrowser, openPage } from './support/browser';
import { createMember, services } from './support/members';

afterAll(closeBrowser);

const newAddress = () => `${randomUUID()}@kavora.example`;

/** The sign-in widget of the page that is shown. */
function signInWidget(page: Page) {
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

async function userDocOf(email: string) {
  const { uid } = await services.auth.getUserByEmail(email);
  return (await services.firestore.doc(`users/${uid}`).get()).data();
}

describe('a new account', () => {
  it('has language and names, and stays signed in', async () => {
    const page = await openPage({ path: '/onboarding/profile', locale: 'de-DE' });
    const email = newAddress();
    await signInWidget(page).submit({ name: 'Anna Smith', email, password: 'correct horse' });
    await signInWidget(page).widget.waitFor({ state: 'detached' });
    await vi.waitFor(
      async () =>
        expect(await userDocOf(email)).toMatchObject({
          account: { locale: 'de' },
          profile: { firstName: 'Anna', lastName: 'Smith' },
        }),
      { timeout: 10_000 },
    );

    await page.goto('/account');
    await signedInAs(page).getByText('Anna Smith').waitFor();
  });

  it('can be that of a provider', async () => {
    const page = await openPage({ path: '/onboarding/profile' });
    await signInWidget(page).widget.locator('.google').click();
    const email = newAddress();
    await page.locator('ion-alert input[type=text]').fill('Ben Jones');
    await page.locator('ion-alert input[type=email]').fill(email);
    await page.locator('ion-alert button.alert-button-role-confirm').click();
    await signInWidget(page).widget.waitFor({ state: 'detached' });
    await vi.waitFor(async () =>
      expect(await userDocOf(email)).toMatchObject({ profile: { firstName: 'Ben', lastName: 'Jones' } }),
    );
  });
});

describe('a password', () => {
  it('that is wrong signs nobody in and costs one sentence', async () => {
    const { email, password } = await createMember();
    const page = await openPage({ path: '/login' });
    const { alert, submit, widget } = signInWidget(page);
    await submit({ email, password: 'wrong one' });
    await alert.filter({ hasText: /./ }).waitFor();
    const sentence = await alert.textContent();
    expect(await widget.locator('input[name=email]').inputValue()).toBe(email);

    await submit({ email: newAddress(), password });
    await vi.waitFor(async () => expect(await widget.locator('form').getAttribute('aria-busy')).toBe('false'));
    expect(await alert.textContent()).toBe(sentence);
    expect(new URL(page.url()).pathname).toBe('/login');

    await submit({ email, password });
    await page.waitForURL('/');
  });

  it('that is forgotten is replaced by a link that works once', async () => {
    const { email, password } = await createMember();
    const page = await openPage({ path: '/login' });
    const { submit, widget } = signInWidget(page);
    await widget.locator('.modes ion-button').first().click();
    const stranger = newAddress();
    await submit({ email: stranger });
    const answer = widget.getByRole('status');
    await answer.filter({ hasText: stranger }).waitFor();
    const toStranger = await answer.textContent();
    await submit({ email });
    await answer.filter({ hasText: email }).waitFor();
    expect(await answer.textContent()).toBe(toStranger?.replace(stranger, email));

    const link = await resetLink(email);
    const choose = async (newPassword: string) => (await fetch(`${link}&newPassword=${newPassword}`)).status;
    expect(await choose('new-password')).toBe(200);
    expect(await choose('another-password')).toBe(400);

    await widget.locator('.modes ion-button').click();
    await submit({ email, password });
    await signInWidget(page).alert.filter({ hasText: /./ }).waitFor();
    await submit({ email, password: 'new-password' });
    await page.waitForURL('/');
  });
});

async function resetLink(email: string): Promise<string> {
  const response = await fetch(`http://localhost:${ports.authentication}/emulator/v1/projects/${projectId}/oobCodes`);
  const { oobCodes } = (await response.json()) as { oobCodes: { email: string; oobLink: string }[] };
  return oobCodes.findLast((code) => code.email === email)!.oobLink;
}

it('signing out ends it in every tab, and leaves nothing for the next member', async () => {
  const ada = await createMember({ firstName: 'Ada', lastName: 'First', favorites: ['upper-body-dumbbells'] });
  const ben = await createMember({ firstName: 'Ben', lastName: 'Second' });
  const page = await openPage({ member: ada, path: '/account' });
  await signedInAs(page).getByText('Ada First').waitFor();
  const secondTab = await page.context().newPage();
  await secondTab.goto('/account');
  await signedInAs(secondTab).getByText('Ada First').waitFor();

  await signedInAs(page).locator('ion-button').click();
  await signInWidget(page).widget.waitFor();
  await signInWidget(secondTab).widget.waitFor();
  await page.goto('/');
  await page.waitForURL('/welcome');

  await page.goto('/account');
  await signInWidget(page).submit({ email: ben.email, password: ben.password });
  await signedInAs(page).getByText('Ben Second').waitFor();
  const stored = await page.evaluate(() => JSON.stringify({ ...localStorage }));
  expect(stored).toContain(ben.uid);
  for (const trace of [ada.uid, ada.email, 'upper-body-dumbbells']) expect(stored).not.toContain(trace);
});
