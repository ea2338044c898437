/*
 * Browser tests of managing the people of an organisation: one works on existing members, the
 * other on invitations and uploaded files. The helpers at the top press buttons, answer overlays
 * and pass files, and the tests string them together, so each step starts from the list that the
 * step before left behind. Results are read from the visible rows and, where the stored data
 * matters, from Firestore as well. Both are polled, as neither changes at the moment of the click.
 */
import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { fillIn } from './support/fill-in';
import { sentInvite } from './support/invites';
import { services } from './support/members';
import { createOrganization } from './support/organizations';

const viewport = { width: 1280, height: 800 };

/**
 * Takes the last match in document order, since a button of the same name may also exist further
 * up in the document. The exact name keeps a label from matching a longer one that contains it.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
const press = (page: Page, name: string) => button(page, name).click();
const rows = (page: Page) => page.locator('.kv-person-row:visible');
const row = (page: Page, text: string) => rows(page).filter({ hasText: text });
/**
 * Compares the whole visible list, order included, so it also proves that nobody else is listed.
 * It polls until the names agree or the time runs out.
 */
const expectNames = (page: Page, ...names: string[]) =>
  expect.poll(() => rows(page).locator('kv-member-name > :first-child').allTextContents()).toEqual(names);
const stored = async (path: string) => (await services.firestore.doc(path).get()).data();

/**
 * Finds the overlay by the button it holds, so another one on the screen is not mistaken for it.
 * It returns only when that overlay has left the document, as it could otherwise catch the next
 * click.
 */
async function answer(page: Page, name: string) {
  const overlay = page
    .locator('ion-alert, ion-action-sheet')
    .filter({ has: page.getByRole('button', { name, exact: true }) });
  await overlay.getByRole('button', { name, exact: true }).click();
  await overlay.waitFor({ state: 'detached' });
}

/**
 * The wait for the chooser starts before the click; the other way round, the event could pass
 * unheard.
 */
async function chooseFile(page: Page, text: string) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, texts.IMPORT_CSV)]);
  await chooser.setFiles({ name: 'people.csv', mimeType: 'text/csv', buffer: Buffer.from(text) });
}

async function downloadTemplate(page: Page) {
  const [download] = await Promise.all([page.waitForEvent('download'), press(page, texts.DOWNLOAD_TEMPLATE)]);
  return readFile(await download.path(), 'utf8');
}

it('an administrator finds, renames, promotes and removes members', async () => {
  const { orgId, path, admin, members } = await createOrganization({
    fields: { adminSeatLimit: 3, accessCode: 'WORKS' },
    members: [
      { firstName: 'Bo', lastName: 'Zander', groups: ['Dock'] },
      { firstName: 'Cy', lastName: 'Moor' },
    ],
  });
  const permissions = ['clipboard-read', 'clipboard-write'];
  const page = await openPage({ member: admin, path: `${path}/manage-members`, viewport, permissions });
  await press(page, texts.COPY);
  await expect
    .poll(() => page.evaluate(() => navigator.clipboard.readText()))
    .toBe('https://app.kavora.example/redeem/WORKS');
  await page.getByRole('link', { name: texts.ALL_MEMBERS }).click();
  await expectNames(page, 'Alex Admin', 'Bo Zander', 'Cy Moor');

  await page.getByPlaceholder(texts.SEARCH_MEMBERS).fill('moor');
  await expectNames(page, 'Cy Moor');
  await page.getByPlaceholder(texts.SEARCH_MEMBERS).fill('');
  await press(page, texts.FILTER_BY_GROUP);
  // The first press limits the list to the group, the second one below lifts that limit: the
  // sorted list has all three names again.
  await press(page, 'Dock');
  await expectNames(page, 'Bo Zander');
  await press(page, 'Dock');
  await press(page, texts.SORT_BY);
  await page.getByText(`${texts.LAST_NAME} (Z-A)`).click();
  // Sorting by last name also turns the names round, to last name first. The new name Reed later
  // keeps the middle place, between Zander and Admin.
  await expectNames(page, 'Zander, Bo', 'Moor, Cy', 'Admin, Alex');

  // The tick outlasts the report of the new name.
  await page.getByRole('checkbox', { name: 'Bo Zander' }).check();
  await press(page, 'Edit Cy Moor');
  await answer(page, texts.EDIT_MEMBER_DETAILS);
  await fillIn(page.getByLabel(texts.LAST_NAME, { exact: true }), 'Reed');
  await press(page, texts.SAVE);
  await expectNames(page, 'Zander, Bo', 'Reed, Cy', 'Admin, Alex');
  // The row may show the new name before it is stored, hence a separate poll of the document.
  await expect
    .poll(() => stored(`organizations/${orgId}/members/${members[1].uid}`))
    .toMatchObject({ firstName: 'Cy', lastName: 'Reed' });
  // Nobody has been ticked since the renaming, so the one member counted here is Bo.
  await press(page, 'Make 1 member an admin');
  await answer(page, texts.OK);
  await row(page, 'Zander').locator('.chip').waitFor();

  await press(page, texts.ADD_MEMBERS);
  await answer(page, texts.ADD_EXTERNAL_ADMIN);
  await page.locator('add-org-admins-page').getByText('Cy Reed').click();
  await press(page, 'Yes');
  await page.getByText(texts.NOT_ENOUGH_SEATS).waitFor();
  // Cy gets no seat and stays a plain member, which the count of two removals further down depends
  // on.
  await answer(page, texts.CANCEL);

  await page.getByRole('checkbox', { name: 'Bo Zander' }).check();
  await press(page, 'Remove 1 admin');
  await answer(page, texts.REMOVE);
  // The chip marks an administrator. Losing it leaves Bo in the list as a member.
  await row(page, 'Zander').locator('.chip').waitFor({ state: 'detached' });
  // A loading overlay covers the page and would keep the next click from its target.
  await page.locator('ion-loading').waitFor({ state: 'detached' });

  await page.getByRole('checkbox', { name: texts.SELECT_ALL }).click();
  // Three rows are listed but two members are counted, Bo and Cy: the administrator Alex can't be
  // removed this way and remains.
  await press(page, 'Remove 2 members');
  await answer(page, texts.REMOVE);
  await expectNames(page, 'Admin, Alex');
});

it('an administrator invites by form and by file, and an invited member joins with the group', async () => {
  const { orgId, path, admin } = await createOrganization({ fields: { eligibilityFileGcsBucket: randomUUID() } });
  // A fresh address for each run, since both the invitation and the account are looked up by it
  // later.
  const newcomer = `${randomUUID()}@kavora.example`;
  const page = await openPage({ member: admin, path: `${path}/manage-members/all`, viewport });
  await press(page, texts.ADD_MEMBERS);
  await answer(page, 'Invite a member');
  await fillIn(page.getByLabel(texts.FIRST_NAME), 'Nia');
  await press(page, 'Send invitation');
  await page.getByText(texts.INVITE_NEEDS_EMAIL).waitFor();
  // Names under `.invalid` are reserved and never resolve, so this invitation can't be delivered.
  // It is listed all the same, with the error in its row.
  await fillIn(page.getByLabel(texts.EMAIL), 'nia@nowhere.invalid');
  await press(page, 'Send invitation');
  await row(page, 'Nia').getByText(texts.EMAIL_ERROR).waitFor();

  await press(page, texts.ADD_MEMBERS);
  await answer(page, texts.INVITE_MULTIPLE_MEMBERS);
  // The template is downloaded before the chooser opens, as arguments are evaluated first. The
  // blank lines added at its end must not become people: only Alex joins Nia in the list.
  await chooseFile(page, `${await downloadTemplate(page)}\r\n\r\n`);
  await answer(page, texts.CREATE_GROUPS);
  // An address without a full domain keeps the sending button disabled.
  await fillIn(page.getByLabel(`${texts.EMAIL} 1`), 'alex@nowhere');
  await expect.poll(() => button(page, 'Send invitations').isDisabled()).toBe(true);
  await fillIn(page.getByLabel(`${texts.EMAIL} 1`), newcomer);
  await press(page, 'Send invitations');
  await expectNames(page, 'Alex S', 'Nia');

  const invite = await sentInvite(newcomer);
  // Opened without a member, so the invitation is followed by a visitor who has no account yet.
  const invited = await openPage({ path: `/invite/${invite.id}` });
  await press(invited, texts.ACTIVATE_NOW);
  await press(invited, texts.CREATE_ACCOUNT);
  await invited.locator('ion-modal input[name=password]').fill('correct horse');
  await invited.locator('ion-modal form > ion-button').click();
  await press(invited, texts.APPLY);
  // The administrator's page was not reloaded: the accepted invitation leaves its list by itself.
  await expectNames(page, 'Nia');
  // Signing up writes no address into the member's document.
  const { uid } = await services.auth.getUserByEmail(newcomer);
  await expect
    .poll(() => stored(`organizations/${orgId}/members/${uid}`))
    .toMatchObject({ email: newcomer, groups: invite.get('groups') });
  expect(await stored(`groups/${invite.get('groups')[0]}`)).toMatchObject({ name: 'Team 1' });

  await page.getByRole('checkbox', { name: 'Nia' }).check();
  await press(page, 'Cancel 1 invitation');
  await answer(page, texts.REMOVE);
  await page.getByText(texts.NO_INVITES).waitFor();

  await press(page, texts.ADD_MEMBERS);
  await answer(page, texts.UPLOAD_ELIGIBILITY_FILE);
  // A file with nothing but a name column is answered with a notice. The import can then be tried
  // again from the same place, this time with the template.
  await chooseFile(page, 'Name\nLou');
  await answer(page, texts.OK);
  await chooseFile(page, await downloadTemplate(page));
  await expectNames(page, 'Alex Sample');
});
