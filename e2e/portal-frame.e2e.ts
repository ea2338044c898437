/*
 * Browser tests of who gets into an organisation's portal: an administrator of two organisations,
 * and a member without a role. Each test creates its data first, then drives a page and checks
 * addresses and texts. Rights come from an organisation's `editors` and take effect with a delay,
 * so both tests poll for the derived document or claim before the browser relies on it.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import { openPage } from './support/browser';
import { services } from './support/members';
import { createOrganization } from './support/organizations';

const viewport = { width: 1280, height: 800 };

/**
 * Narrowed to the first visible match, because a text can occur several times in the document and
 * Playwright refuses to act on an ambiguous locator.
 */
const shown = (page: Page, text: string | RegExp) => page.getByText(text).filter({ visible: true }).first();

it('an administrator of two organisations switches, and meets no page that the second one hides', async () => {
  const first = await createOrganization({ fields: { name: 'First Works' } });
  const second = await createOrganization({
    fields: { name: 'Second Bank', hideAllMemberData: true, editors: [first.admin.uid] },
  });
  // The portal is opened only once both organisations are listed for this administrator; earlier,
  // there might be nothing to switch to.
  await expect
    .poll(async () => (await services.firestore.doc(`orgAdmins/${first.admin.uid}`).get()).get('orgIds'))
    .toHaveLength(2);

  const page = await openPage({ member: first.admin, path: '/organization', viewport });
  await page.waitForURL(`**${first.path}/dashboard`);
  await page.getByRole('link', { name: 'Member reports' }).waitFor();
  await page.getByRole('link', { name: 'Organization details' }).click();
  const details = page.locator('kv-organization-details-page');
  await details.getByText('Alex Admin').waitFor();
  await expect.poll(() => details.getByText('Visible', { exact: true }).count()).toBe(5);

  await page.getByRole('button', { name: 'Switch organization' }).click();
  await page.locator('kv-organizations-page').getByText('Second Bank').click();
  await page.waitForURL(`**${second.path}`);
  await details.getByText('Second Bank').waitFor();
  await expect.poll(() => details.getByText('Hidden', { exact: true }).count()).toBe(5);
  await expect.poll(() => page.getByRole('link', { name: /Reports|Manage members/ }).count()).toBe(0);

  // Going by address bypasses the menu, so this checks the page's own guard.
  await page.goto(`${second.path}/members-report`);
  await page.waitForURL(`**${second.path}/missing-permission`);
  await page.getByRole('button', { name: 'Try again' }).click();
  await details.getByText('Second Bank').waitFor();
});

it('a plain member is told of the missing permission, and stays there until given a role', async () => {
  const { orgId, path, members } = await createOrganization({ members: [{ firstName: 'Pat' }] });
  const page = await openPage({ member: members[0], path, viewport });
  await shown(page, members[0].email).waitFor();
  const tryAgain = page.getByRole('button', { name: 'Try again' });
  await tryAgain.click();
  await page.locator('ion-toast').getByText('Missing permission').waitFor();
  expect(new URL(page.url()).pathname).toBe(`${path}/missing-permission`);

  await services.firestore.doc(`organizations/${orgId}`).update({ editors: [members[0].uid] });
  // The claim follows the change of `editors` with a delay. Pressing the button before it is there
  // could end in the same refusal as above.
  await expect.poll(async () => (await services.auth.getUser(members[0].uid)).customClaims?.orgAdmin).toEqual([orgId]);
  await tryAgain.click();
  await shown(page, 'Alex Admin').waitFor();
});
