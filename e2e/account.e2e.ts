/*
 * Takes members through their account in a browser: photo and profile, address and password, the
 * sponsor's gate for unconfirmed addresses, settings, and deletion. The tests act on the page
 * through helpers that find buttons and fields by their translated texts, and check the outcome in
 * the stored user document or by signing in. Some steps change the account from outside while the
 * page is open, to show that page and stored data come to agree. Each test makes its own members,
 * so none relies on what another has left.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { signIn } from '../local-cloud/members/accounts';
import { accessibilityFaults } from './support/accessibility';
import { openPage } from './support/browser';
import { chooseFile } from './support/choose-file';
import { memberArrived, writesArrived } from './support/in-page';
import { mailedLink } from './support/mail';
import { activeSubscription, createMember, services, type TestMember } from './support/members';

const userDoc = ({ uid }: TestMember) => services.firestore.doc(`users/${uid}`);
/**
 * The page's writes arrive after the click that caused them, so the document is read again until
 * it matches.
 */
const stored = (member: TestMember) => expect.poll(async () => (await userDoc(member).get()).data());
const newAddress = () => `${randomUUID()}@kavora.example`;

/**
 * Ionic keeps earlier pages in the document beneath the current one, so a name can match several
 * times; the last match is the one on top.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name }).last();
/**
 * The label alone can match more than the input itself, so the matches are narrowed to visible
 * inputs.
 */
const field = (page: Page, name: string) => page.getByLabel(name).and(page.locator('input:visible')).last();

async function choose(page: Page, label: string, option: string) {
  await page.locator('ion-select', { has: page.getByText(label, { exact: true }) }).click();
  // The options show up as radio buttons once the select is open. The exact match keeps an option
  // from being taken for a longer one that contains its name.
  await page.getByRole('radio', { name: option, exact: true }).click();
}

async function submitEmail(page: Page, password: string, email: string) {
  await field(page, texts.CURRENT_PASSWORD).fill(password);
  await field(page, texts.NEW_EMAIL).fill(email);
  // Found by its place in the form and not by its label, so the helper works the same wherever the
  // page is opened from.
  await page.locator('kv-edit-email-page form > ion-button').click();
}

it('a member sets a photo and edits the profile while the document changes', async () => {
  const member = await createMember({ userDoc: { account: { authType: 'saml.acme-health' } } });
  const page = await openPage({ member, path: '/account' });
  await page.getByText('Acme Health').waitFor();
  await chooseFile(button(page, texts.CHANGE_PROFILE_PHOTO), 'src/public/assets/img/athlete.jpg');
  // The picture is stored in the profile itself as a JPEG data URL, not as a link to a file.
  await stored(member).toMatchObject({ profile: { photo: expect.stringMatching(/^data:image\/jpeg/) } });
  // The reload drops what the page held in memory, so the photo measured next comes from the
  // stored profile.
  await page.reload();
  const photo = page.getByAltText('Profile Photo');
  const longestSide = () => photo.evaluate((img: HTMLImageElement) => Math.max(img.naturalWidth, img.naturalHeight));
  // The measure is the image's own size, not its size on screen: the longer side is brought to 500
  // pixels, whichever side that is.
  await expect.poll(longestSide).toBe(500);

  await page.goto('/account/profile');
  await field(page, texts.FIRST_NAME).fill('Ada');
  // The first name is typed but not saved when the document changes from elsewhere. The typed name
  // must survive, and the foreign last name must not be overwritten by the page's older copy.
  await userDoc(member).update({ 'profile.lastName': 'Elsewhere', 'profile.workoutMinutesGoal': 235 });
  // The random address on the page may hold the same digits.
  await page.locator('kv-edit-profile-page').getByRole('button', { name: / 235$/ }).waitFor();
  // The weight is typed before the unit is chosen, so the 80 has to be read as kilograms: 80 ×
  // 2.2046 is about 176.4, stored as 176 pounds.
  await field(page, texts.CURRENT_WEIGHT).fill('80');
  await choose(page, texts.UNIT, texts.KGS);

  await page.locator('summary', { hasText: texts.WORKOUT_INTEREST }).click();
  await button(page, texts.YOGA).click();
  // Save hasn't been pressed yet, so this shows that the page stores while it is edited. The
  // untouched injuries stay null.
  await stored(member).toMatchObject({
    profile: { firstName: 'Ada', lastName: 'Elsewhere', weightInLbs: 176, workoutInterest: ['yoga'], injuryArea: null },
  });

  await page.locator('summary', { hasText: texts.INJURIES }).click();
  await button(page, texts.KNEE_GROUP).click();
  await page.locator('summary', { hasText: texts.PAIN_SCALE }).click();
  await button(page, texts.MODERATE).click();
  // Checked with several sections unfolded, so that their contents are examined as well.
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);
  await button(page, texts.SAVE).click();
  await page.waitForURL('/account');
  // The pain scale is kept per injured area and as a number: moderate is stored as 2 for the knee.
  await stored(member).toMatchObject({ profile: { injuryArea: ['knee'], painScale: { knee: 2 } } });
});

it('address and password change for whoever knows the password, also when the mail fails', async () => {
  const [member, other] = await Promise.all([createMember(), createMember()]);
  const page = await openPage({ member, path: '/account/profile/email' });
  const email = newAddress();
  await submitEmail(page, 'a guess', email);
  await page.getByText(texts.PASSWORD_ERROR).waitFor();
  // The password is right this time, so what is refused is the address, which belongs to the other
  // member.
  await submitEmail(page, member.password, other.email);
  await page.getByText(texts.EMAIL_IN_USE).waitFor();

  // Only the request for the mail is cut off. The change of the address comes through, and the
  // page must say that just the mail is missing.
  await page.route(/sendOobCode/, (request) => request.abort());
  await submitEmail(page, member.password, email);
  await page.getByText(texts.CONFIRM_EMAIL_NOT_SENT).waitFor();
  await page.waitForURL('/account/profile');
  // The new address is stored despite the failed mail, so the page must not treat the two as one
  // step.
  await stored(member).toMatchObject({ account: { email } });

  await page.unroute(/sendOobCode/);
  const confirmRow = page.locator('kv-edit-profile-page').getByText(texts.PLEASE_CONFIRM_EMAIL);
  await confirmRow.click();
  await page.getByText(texts.CONFIRM_EMAIL_SENT).waitFor();
  // The link is opened outside the page, as in a mail program. The page learns of it only after
  // Done, when the row that asks for confirmation goes away.
  await fetch(await mailedLink(email));
  await button(page, texts.DONE).click();
  await confirmRow.waitFor({ state: 'detached' });

  await button(page, texts.CHANGE_PASSWORD).click();
  await field(page, texts.CURRENT_PASSWORD).fill(member.password);
  await field(page, texts.NEW_PASSWORD).fill('a new password');
  // The button is on only a drawing later, and Enter doesn't wait for that.
  await page.locator('kv-change-password-page form > ion-button').click();
  await page.getByText(texts.PASSWORD_CHANGED_SUCCESS).waitFor();
  // A sign-in with both new values shows that address and password really changed, and the next
  // line that the old password no longer works.
  await signIn(email, 'a new password');
  await expect(signIn(email, member.password)).rejects.toThrow();
});

it('a device that missed a change of the address asks for a new sign-in, and not for another password', async () => {
  const member = await createMember();
  const page = await openPage({ member, path: '/account/profile/update' });
  await field(page, texts.CURRENT_PASSWORD).fill(member.password);
  await field(page, texts.NEW_PASSWORD).fill('a new password');
  // The change is made after the page has loaded and the fields are filled, so this device still
  // goes by the old address. The password typed is correct, and blaming it would mislead the
  // member.
  await services.auth.updateUser(member.uid, { email: newAddress() });
  await services.auth.revokeRefreshTokens(member.uid);
  await page.locator('kv-change-password-page form > ion-button').click();
  await page.getByText(texts.FORGOT_PASSWORD).waitFor();
});

it("the sponsor's gate takes a new address, and no page in it leads past it", async () => {
  // The sponsor asks for a confirmed address and this member has none, so the gate stands in front
  // of whatever path is opened, here /help.
  const entitlements = { allowPremium: { requireEmailVerification: true } };
  const member = await createMember({ emailVerified: false, userDoc: { entitlements } });
  const page = await openPage({ member, path: '/help' });
  const email = newAddress();
  await button(page, texts.CHANGE_EMAIL).click();
  // Goes into the confirmation page and out again by Done, which must lead back to the form and
  // not past the gate.
  await page.getByText(texts.PLEASE_CONFIRM_EMAIL).click();
  await button(page, texts.DONE).click();
  await page.locator('kv-confirm-email-page').waitFor({ state: 'detached' });
  await submitEmail(page, member.password, email);
  await page.locator('kv-edit-email-page').waitFor({ state: 'detached' });

  // The mail has to have gone to the new address; the link confirms that one, and only then does
  // the button open the gate.
  await fetch(await mailedLink(email));
  await button(page, 'I verified my email').click();
  await page.locator('kv-confirm-required-page').waitFor({ state: 'detached' });
});

it('an early member is thanked, finds no reminders in a browser, changes the language and signs out', async () => {
  // An ordinary active subscription with a different source; the source is what makes this an
  // early member.
  const currentAccountStatus = { ...activeSubscription(), source: 'before-paid-only' };
  const member = await createMember({ userDoc: { currentAccountStatus } });
  // On a device that knows nothing of the member's access yet.
  const page = await openPage({ member, path: '/login' });
  await page.getByText(texts.CHECK_OUT_NEW_KAVORA).waitFor();
  await page.goto('/reminders');
  await page.getByText(texts.NOTIFICATIONS_DISABLED).waitFor();

  await page.goto('/settings');
  await page.getByText(texts.OPEN_THE_MOBILE_APP).waitFor();
  // Counting doesn't wait, so it comes after a text that shows the page stands. Before that, a
  // count of zero would prove nothing.
  expect(await page.getByText(/Kavora Admin/).count()).toBe(0);
  await choose(page, texts.SELECT_LANGUAGE, 'Deutsch');
  await page.getByText('Weitere verbundene Apps').waitFor();
  // Signing out loads the page anew. The wait has to begin before the click, or the load could be
  // over before anybody listens. The button has its German name by now.
  await Promise.all([page.waitForEvent('load'), button(page, 'Abmelden').click()]);
  await page.waitForURL('/welcome');
});

it('a deleted account is signed out and stays deleted, its payments end, and what it had redeemed is free again', async () => {
  const currentAccountStatus = activeSubscription();
  const member = await createMember({
    userDoc: { account: { onboardingChoice: 'build-muscle' }, currentAccountStatus },
  });
  const entry = services.firestore.doc(`eligibilityFiles/${randomUUID()}`);
  // The entry is marked as redeemed directly, which is all that the cleaning up needs to find it
  // by.
  await entry.set({ orgId: randomUUID(), redeemedByUid: member.uid });
  const page = await openPage({ member, path: '/account' });
  await memberArrived(page);
  // The page's own writes must be through before the deletion; one that came later could bring the
  // document back and blur what is tested.
  await writesArrived(page, member);
  // As the account's website does it.
  await userDoc(member).delete();
  await services.auth.deleteUser(member.uid);
  await page.locator('kv-login-page, kv-welcome-page').first().waitFor();
  // Read once the page has signed out, to show that the open page didn't write the deleted
  // document again.
  expect((await userDoc(member).get()).exists).toBe(false);
  // The field itself has to go, not just turn null, so that the entry can be redeemed by somebody
  // else.
  await expect.poll(async () => (await entry.get()).get('redeemedByUid')).toBeUndefined();
  const customer = services.firestore.doc(`paymentCustomers/${member.uid}`);
  // The backend removes the customer some time after the deletion, so this is polled as well.
  await expect.poll(async () => (await customer.get()).exists).toBe(false);
});
