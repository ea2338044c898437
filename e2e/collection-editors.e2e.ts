/*
 * Works through the staff's editors for collections, super categories and translations, and
 * compares the rows on the screen with the fields in Firestore. What matters most is when a change
 * is stored: a move is written at once, picks wait for a save or the next move, and a removal
 * waits in one editor but not in the other. The first test goes on to deploy its collection and
 * read it as a German member. The last one also calls the translation function directly, to see
 * who is refused.
 */
import { randomUUID } from 'node:crypto';
import type { DocumentReference } from 'firebase-admin/firestore';
import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import german from '../local-cloud/content/translations/de.json';
import texts from '../local-cloud/content/uiTranslations.json';
import { deployment } from '../src/global/deployment/deployment';
import { accessibilityFaults } from './support/accessibility';
import { openPage } from './support/browser';
import { chooseFile } from './support/choose-file';
import { activeSubscription, createMember } from './support/members';
import { dragRow, moveTo, openAsStaff, storeContent } from './support/staff';

/** A document with a slug of its own, which is gone again after the test. */
async function store(dataType: string, fields: object) {
  const slug = `edited-${randomUUID()}`;
  // The slug is also the name, so that a list can be searched for it and its buttons found by it.
  // The given fields come last and win over both.
  return { slug, document: await storeContent(dataType, { slug, name: slug, ...fields }) };
}

/**
 * Each try reads the document anew. A missing document or field gives undefined, so a check may
 * start before the editor has written anything.
 */
const stored = (document: DocumentReference, field: string) =>
  expect.poll(async () => (await document.get()).get(field));

/**
 * The name may be any part of the button's name, in upper or lower case, and the first match is
 * pressed. Short names such as 'All' therefore depend on the order in the document or on a narrow
 * place to search in.
 */
const press = (within: Locator | Page, name: string) => within.getByRole('button', { name }).first().click();

/**
 * Rows come in two forms, with the title in a heading or as the first child of the label. Both are
 * read, in the order on the screen.
 */
const listed = (editor: Locator) =>
  expect.poll(() => editor.locator('ion-reorder-group :is(h3, ion-label > :first-child)').allTextContents());

/**
 * A field sends its change event only when the focus leaves it, so filling it without the blur may
 * store nothing.
 */
async function type(within: Locator, label: string, text: string) {
  const field = within.getByRole('textbox', { name: label }).first();
  await field.fill(text);
  await field.blur();
}

/**
 * The options are looked up in the whole page because Ionic puts the popover outside the select.
 * It has to be gone before the next click, which its backdrop would catch.
 */
async function choose(select: Locator, option: string | RegExp) {
  await select.click();
  await select.page().getByRole('radio', { name: option, exact: true }).click();
  await select.page().locator('ion-popover').waitFor({ state: 'detached' });
}

/**
 * The exact text makes the click wait until the first result is the wanted one, as the results of
 * an earlier search may still be listed.
 */
async function pick(picker: Locator, name: string) {
  await picker.locator('kv-search-field input').fill(name);
  await picker.locator('kv-collection-item').first().getByText(name, { exact: true }).click();
}

async function warned(page: Page) {
  await page.getByText('Not able to add one or more selected content').waitFor();
  await press(page.locator('ion-alert'), texts.OK);
}

it('staff fill, group, translate and publish a collection, and a member reads it in German', async () => {
  const { slug, document } = await store('collections', { isBeta: true, collectionItems: [] });
  const page = await openAsStaff('/collection-admin');
  // The collection was stored with isBeta, hence this change of environment, and that of the
  // reader at the end.
  await choose(page.locator('kv-content-list ion-select', { hasText: 'Environment' }), 'Beta');
  await page.locator('kv-searchbar input').fill(slug);
  await press(page, `Edit ${slug}`);
  const editor = page.locator('kv-edit-collection');
  const picker = page.locator('kv-collection-add-content');

  await press(editor, 'Add Item');
  await pick(picker, 'Quick Core Boost');
  // The search bar has a button of the same name while it is focused.
  await press(picker.locator('ion-buttons'), texts.CANCEL);
  await picker.waitFor({ state: 'detached' });
  await listed(editor).toEqual([]);

  await press(editor, 'Add Item');
  await pick(picker, 'Quick Core Boost');
  // The second pick of the same item is the one that is warned about; the list below holds it
  // once.
  await pick(picker, 'Quick Core Boost');
  await warned(page);
  await pick(picker, 'Morning Yoga Flow');
  // A collection that holds a chosen item gives none of its items.
  await choose(picker.locator('ion-select'), 'Collections');
  await pick(picker, 'Strength');
  await warned(page);
  await choose(picker.locator('ion-select'), 'Meditations');
  await pick(picker, 'Body Scan');
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);
  await press(picker, texts.SAVE);
  await listed(editor).toEqual(['Quick Core Boost', 'Morning Yoga Flow', 'Body Scan']);

  await press(editor, 'Add Header');
  await page.getByPlaceholder('TRANSLATION_KEY').fill('BACK');
  await page.keyboard.press('Enter');
  await page.locator('ion-alert').waitFor({ state: 'detached' });
  // So far the picks and the header are in the editor alone.
  await stored(document, 'collectionItems').toEqual([]);
  // The header goes from the last of four rows to the second. The move writes the whole list,
  // picks included. The header is no item of its own there: the two items below it carry its key.
  await dragRow(editor, 3, 1);
  await stored(document, 'collectionItems').toEqual([
    { slug: 'quick-core-boost', dataType: 'workouts', subcollectionTranslationKey: '' },
    { slug: 'morning-yoga-flow', dataType: 'workouts', subcollectionTranslationKey: 'BACK' },
    { slug: 'body-scan', dataType: 'meditations', subcollectionTranslationKey: 'BACK' },
  ]);
  // Each type is listed once, in the order of its first item, though two of the three items are
  // workouts.
  await stored(document, 'collectionDataTypes').toEqual(['workouts', 'meditations']);
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);

  await press(editor, 'Edit Translations');
  const translations = page.locator('firestore-data-translation-edit');
  await type(translations, 'German', 'Eigene Sammlung');
  expect(new URL(page.url()).pathname).toBe(`/collection-admin/${slug}/translations`);
  await press(translations, texts.DONE);
  await translations.waitFor({ state: 'detached' });

  // Removals wait for a save.
  await press(editor, `Remove ${texts.BACK}`);
  await listed(editor).toEqual(['Quick Core Boost', 'Morning Yoga Flow', 'Body Scan']);
  await press(editor, 'Remove Body Scan');
  await listed(editor).toEqual(['Quick Core Boost', 'Morning Yoga Flow']);
  await press(editor, texts.CANCEL);
  await editor.waitFor({ state: 'detached' });
  // Cancelling drops the removals, so all three items are still stored.
  await stored(document, 'collectionItemSlugs').toHaveLength(3);

  await page.getByRole('button', { name: /Deploy collections beta version/ }).click();
  await press(page.locator('ion-alert'), texts.YES);
  await page.getByText('Data created!').waitFor();
  const member = await createMember({
    userDoc: { currentAccountStatus: activeSubscription(), account: { locale: 'de' } },
  });
  // The member's page opens only after the deployment has been reported as done, so that it can
  // load the new data.
  const read = await openPage({ member, path: '/workout-library', locale: 'de-DE' });
  await read.locator('kv-workout-item').first().waitFor();
  await moveTo(read, 'beta');
  // The router changes the page inside the running application, which keeps the environment just
  // chosen; no full load comes between.
  await read
    .locator('ion-router')
    .evaluate((router: HTMLIonRouterElement, path) => router.push(path), `/collections/${slug}`);
  await read.locator('kv-collection-page').getByText('Eigene Sammlung').filter({ visible: true }).first().waitFor();
  // The header was stored as a key and not as a text, so the reader gets it in the language of the
  // account.
  await read.locator('kv-collection-divider').getByText(german.uiTranslations.BACK).waitFor();
});

it('a super category stores a move and a removal at once, and its picks with "Save"', async () => {
  // A slug without a deployed collection stays in the list as an error row, and neither a move nor
  // a save drops it.
  const { slug, document } = await store('superCategories', { collectionSlugs: ['yoga', 'not-deployed', 'cardio'] });
  const page = await openAsStaff(`/super-category-admin/${slug}`);
  const editor = page.locator('kv-edit-super-category');
  await listed(editor).toEqual(['Yoga', 'Error not-deployed', 'Cardio']);
  await dragRow(editor, 2, 0);
  await stored(document, 'collectionSlugs').toEqual(['cardio', 'yoga', 'not-deployed']);
  await press(editor, 'Remove Yoga');
  await stored(document, 'collectionSlugs').toEqual(['cardio', 'not-deployed']);

  const picker = page.locator('kv-add-super-category');
  await press(editor, 'Add Item');
  await pick(picker, 'Healthy Aging');
  // A refresh of the data between two picks must not lose the first: both are in the list below.
  await page.evaluate(() => window.dispatchEvent(new Event('kvApiDataRefresh')));
  await pick(picker, 'Stretching');
  await press(picker, texts.SAVE);
  await press(editor, 'Preview');
  await press(page.locator('kv-preview-super-category'), 'Close');
  await listed(editor).toEqual(['Cardio', 'Error not-deployed', 'Healthy Aging', 'Stretching']);
  // Still the two that the removal left; the picks of the dialog reach the document only with the
  // editor's own save.
  await stored(document, 'collectionSlugs').toHaveLength(2);

  // The files hold nothing but zeros, so it is the type and the size that decide. 6,000,000 bytes
  // are too many even if 5 MB is read as 5 × 1,048,576 = 5,242,880.
  const upload = (mimeType: string, bytes: number) =>
    chooseFile(editor.locator('upload-image-to-gcs button'), {
      name: 'picture',
      mimeType,
      buffer: Buffer.alloc(bytes),
    });
  await upload('application/pdf', 10);
  await page.getByText('Please choose a JPEG').waitFor();
  await upload('image/jpeg', 6_000_000);
  await page.getByText('larger than 5 MB').waitFor();
  // With this header the page can read the answer as a 403; without it the browser would report a
  // failed cross-origin request instead.
  const refusal = { status: 403, headers: { 'Access-Control-Allow-Origin': '*' } };
  // Only one request is refused, so the same upload can succeed right afterwards.
  await page.route(/\/o\?name=/, (route) => route.fulfill(refusal), { times: 1 });
  await upload('image/jpeg', 10);
  await page.getByText('The image was not uploaded.').waitFor();
  await editor.getByText('Uploading').waitFor({ state: 'detached' });
  await upload('image/jpeg', 10);
  await editor.locator(`upload-image-to-gcs img[src*="${slug}.jpg"][src*="&update="]`).waitFor();

  await press(editor, texts.SAVE);
  await stored(document, 'collectionSlugs').toEqual(['cardio', 'not-deployed', 'healthy-aging', 'stretching']);
  await page.waitForURL('**/super-category-admin');

  // A card of the preview leads nowhere: the editor behind it has unsaved changes.
  await page.goto('/super-category-admin/challenges');
  const kids = editor.getByRole('checkbox', { name: 'Kids' });
  // This tick is never saved, which leaves the sample document as it was.
  await kids.click();
  await press(editor, 'Preview');
  await page.locator('kv-preview-super-category a').nth(1).click();
  await press(page.locator('kv-preview-super-category'), 'Close');
  await page.locator('kv-preview-super-category').waitFor({ state: 'detached' });
  expect([await kids.isChecked(), new URL(page.url()).pathname]).toEqual([true, '/super-category-admin/challenges']);
});

it('the machine translates for staff alone, and spares what a person wrote', async () => {
  const { slug, document } = await store('collectionCategories', { description: 'Calm', shortDescription: 'Short' });
  const inLanguage = (language: string) => document.collection('translations').doc(language);
  const page = await openAsStaff(`/collection-category-admin/${slug}/translations`);
  const editor = page.locator('firestore-data-translation-edit');
  await expect.poll(() => editor.getByRole('textbox').count()).toBe(16);
  // English is the source of the machine's translations, so it is shown here but can't be changed.
  await expect.poll(() => editor.getByRole('textbox', { name: 'English', exact: true }).isEditable()).toBe(false);

  await expect.poll(() => editor.locator('ion-toolbar').first().textContent()).toContain('Update Translation:');
  await expect
    .poll(() =>
      editor
        .locator('ion-select')
        .getByRole('button', { name: `name: ${slug}` })
        .count(),
    )
    .toBe(1);
  await choose(editor.locator('ion-select'), 'shortDescription: Short');
  await type(editor, 'German', 'Kurz');
  await stored(inLanguage('de'), 'shortDescription').toBe('Kurz');
  // The tick marks the text as a person's work. That is recorded for each field, here for
  // shortDescription alone, and takes away the button that would have it translated.
  await editor.getByRole('checkbox', { name: 'German' }).click();
  await editor.getByRole('button', { name: 'Create German' }).waitFor({ state: 'detached' });
  await stored(inLanguage('de'), 'translationSource').toEqual({ shortDescription: 'human' });
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);

  // Matching the question makes sure that the intended scope is confirmed: one field in one
  // language, or everything.
  const create = async (button: string, question: string) => {
    await press(editor, button);
    await press(page.locator('ion-alert', { hasText: question }), 'Create');
  };
  await create('Create French', 'Create French shortDescription translation(s)?');
  await expect.poll(() => editor.getByRole('textbox', { name: 'French' }).inputValue()).toBe('[fr] Short');
  // Neither another field nor another language may be touched by a request for one French text.
  expect((await inLanguage('fr').get()).get('description')).toBeUndefined();
  expect((await inLanguage('it').get()).exists).toBe(false);

  await create('All', 'Create all translations?');
  await stored(inLanguage('de'), 'description').toBe('[de] Calm');
  // 'Kurz' survives because it was marked as human, while the German description, which nobody had
  // written, is filled in.
  await stored(inLanguage('de'), 'shortDescription').toBe('Kurz');
  expect((await inLanguage('en_simplified').get()).exists).toBe(false);

  // Called directly, past the editor, the function must refuse a request without a token as well
  // as one with the valid token of an ordinary member.
  const address = `${deployment.emulators.functionsUrl}/updateTranslations?docCollection=collectionCategories&docId=${document.id}`;
  const headers = { Authorization: `Bearer ${(await createMember()).idToken}` };
  expect([(await fetch(address)).status, (await fetch(address, { headers })).status]).toEqual([403, 403]);

  // The open editor has to notice the missing source by itself, and a request made all the same
  // must end in a message.
  await inLanguage('en').delete();
  await editor.getByText('Add English Translations to generate other languages').waitFor();
  await create('All', 'Create all translations?');
  await page.getByText('There is no English text to translate.').waitFor();
  await press(editor, texts.DONE);
  await page.waitForURL('**/collection-category-admin');
});
