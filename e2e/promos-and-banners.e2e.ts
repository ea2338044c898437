/*
 * Drives the staff editors for promos and challenge banners in a browser and checks the documents
 * they leave in the database. The helpers carry both tests: they pick an entry from a row's action
 * sheet, save and wait for the page to leave, and find the stored document by a value unique to
 * the run. Both tests also change the document directly while its editor is open, so a save that
 * wrote back stale fields would fail.
 */
import { randomUUID } from 'node:crypto';
import { FieldValue } from 'firebase-admin/firestore';
import type { Page } from 'playwright';
import { expect, it, onTestFinished } from 'vitest';
import { accessibilityFaults } from './support/accessibility';
import { fillIn } from './support/fill-in';
import { services } from './support/members';
import { openAsStaff } from './support/staff';

/**
 * Exact matching keeps 'Add' from also finding 'Add Challenge'; a regular expression ignores that
 * option. The last match wins, so a dialog or page further down the document is preferred to one
 * that stands before it.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();

/**
 * Waiting for the sheet to leave the document keeps it from catching the caller's next click.
 */
async function chooseFor(page: Page, row: string, entry: string) {
  await page.locator('.kv-plain-list ion-item', { hasText: row }).click();
  await button(page, entry).click();
  await page.locator('ion-action-sheet').waitFor({ state: 'detached' });
}

/** Saves the editor, or a page that it has opened. */
async function saveAndLeave(page: Page, tag: string) {
  await page.locator(`${tag} ion-header`).getByRole('button', { name: 'Save' }).click();
  await page.locator(tag).waitFor({ state: 'detached' });
}

/**
 * The polled read only waits for the write to arrive. Deletion is registered before the length is
 * checked, so if a save had produced two documents, both would be removed even though the test
 * fails.
 */
async function findOnly(collection: string, field: string, value: string) {
  const query = services.firestore.collection(collection).where(field, '==', value);
  await expect.poll(async () => (await query.get()).empty).toBe(false);
  const { docs } = await query.get();
  onTestFinished(async () => void (await Promise.all(docs.map(({ ref }) => ref.delete()))));
  expect(docs).toHaveLength(1);
  return docs[0];
}

it('a promo is refused a taken id, gets one of its own, and is edited and viewed', async () => {
  const couponId = randomUUID();
  const page = await openAsStaff('/view-promos');
  await button(page, 'Add').click();
  await fillIn(page.getByLabel('Promo Id'), 'fresh-start');
  await fillIn(page.getByLabel('Coupon Id'), couponId);
  await button(page, /Custom HTML/).click();
  await fillIn(page.getByLabel('(en)'), '<h2>Spring is here</h2>');
  await saveAndLeave(page, 'kv-edit-translations-page');
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);
  await button(page, 'Save').click();
  await page.getByText('A promo already exists with this ID').waitFor();
  await button(page, 'OK').click();
  // With the id left empty the save goes through, and the promo gets an id that the test can't
  // know in advance. The random coupon id is what finds it.
  await fillIn(page.getByLabel('Promo Id'), '');
  await saveAndLeave(page, 'kv-edit-promo-page');
  const { id, ref } = await findOnly('promos', 'couponId', couponId);

  await chooseFor(page, id, 'Edit Promo');
  await fillIn(page.getByLabel('Coupon Id'), '');
  await button(page, 'Remove plan 1').click();
  // This lands while the editor is open. The save must drop the coupon id and a plan without
  // putting the old expiry back.
  await ref.update({ expires: '2999-05-01' });
  await saveAndLeave(page, 'kv-edit-promo-page');
  const stored = async () => (await ref.get()).data();
  // The editor started with periods 12 and 1, so removing plan 1 leaves period 1. Arrays must
  // agree in length here too: a plan left over would fail.
  await expect
    .poll(stored)
    .toMatchObject({ promoId: id, expires: '2999-05-01', paymentPlans: [{ period: 1, price: '$9.99' }] });
  expect(await stored()).not.toHaveProperty('couponId');

  await chooseFor(page, 'Expires on May 1, 2999', 'View Promo');
  await page.getByRole('heading', { name: 'Spring is here' }).waitFor();
  await page.locator('kv-promo-page').getByText('$9.99').first().waitFor();

  // Without plans it sells nothing. The editor shows the usual ones, so they are what a save stores.
  await ref.update({ paymentPlans: FieldValue.delete() });
  await page.goBack();
  await chooseFor(page, id, 'Edit Promo');
  await button(page, 'Remove plan 2').waitFor();
  await saveAndLeave(page, 'kv-edit-promo-page');
  await expect.poll(stored).toMatchObject({ paymentPlans: [{ period: 12 }, { period: 1 }] });
});

it('a banner keeps its texts by language, and is previewed as members see it', async () => {
  const title = `Banner ${randomUUID()}`;
  const page = await openAsStaff('/view-challenge-banners');
  await button(page, 'Add').click();
  await fillIn(page.getByLabel('Challenge Name'), title);
  await button(page, 'Description').click();
  await page.locator('.ql-editor[contenteditable=true]').fill('Walk with us');
  await page.locator('kv-edit-banner-description ion-select').click();
  await page.getByRole('radio', { name: '(de)' }).click();
  // The editor turns blank once it has switched to German, which has no text yet. Filling it
  // earlier would replace the English text.
  await page.locator('.ql-editor.ql-blank[contenteditable=true]').waitFor();
  await page.locator('ion-popover').waitFor({ state: 'detached' });
  await page.locator('.ql-editor[contenteditable=true]').fill('Geh mit');
  await saveAndLeave(page, 'kv-edit-banner-description');
  await page.locator('quill-viewer', { hasText: 'Walk with us' }).waitFor();

  // Without a first day to show it, no other journey's member meets the banner.
  await button(page, 'Challenge Starts').click();
  const otherDays = page.locator(
    '.datetime-ready .calendar-month:nth-child(2) .calendar-day:not(.calendar-day-active)',
  );
  // The calendar is still growing, and may turn its page under the first tap.
  const midMonth = /^1[56]$/;
  // A tap counts only if a 15 or 16 is active afterwards; otherwise the poll taps again. Active
  // days are left out of the candidates, so if the 15 is already active, the 16 is tapped. Either
  // satisfies the stored date's pattern below.
  await expect
    .poll(async () => {
      await otherDays.filter({ hasText: midMonth }).first().click();
      return page.locator('.calendar-day-active').filter({ hasText: midMonth }).count();
    })
    .toBeGreaterThan(0);
  await page.locator('kv-date').getByRole('button', { name: 'Save' }).click();
  await button(page, 'Add Challenge').click();
  await page.getByLabel('Challenge ID').waitFor();
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);
  await saveAndLeave(page, 'kv-edit-banner-page');
  const banner = await findOnly('challenge-banners', 'title.en', title);
  expect(banner.data()).toMatchObject({
    id: banner.id,
    active: ['dev', 'alpha', 'beta', 'prod'],
    description: { en: '<p>Walk with us</p>', de: '<p>Geh mit</p>', fr: '' },
    challengeStartDate: expect.stringMatching(/^\d{4}-\d\d-1[56]$/),
    challengeOptions: [{ challengeId: null }],
  });

  const preview = page.locator('.join-banner', { hasText: title });
  await chooseFor(page, title, 'Preview Challenge Banner');
  await preview.waitFor();
  await chooseFor(page, title, 'Edit Banner');
  await fillIn(page.getByLabel('Background image'), 'https://kavora.example/banner.jpg');
  // Narrowed behind the open editor: the save adds the image and must leave this one-entry list as
  // it is.
  await banner.ref.update({ active: ['dev'] });
  await saveAndLeave(page, 'kv-edit-banner-page');
  await expect
    .poll(async () => (await banner.ref.get()).data())
    .toMatchObject({
      active: ['dev'],
      backgroundImageUrl: 'https://kavora.example/banner.jpg',
    });
  await chooseFor(page, title, 'Hide Banner');
  await preview.waitFor({ state: 'detached' });
});
