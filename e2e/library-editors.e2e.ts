/*
 * Plays staff's work on the library and the AI audio through a real browser, and checks the
 * outcome both on screen and in the Firestore documents behind it. Each journey opens an admin
 * page as staff, and small helpers press, choose and fill in its overlays. Values that arrive some
 * time after a click are polled. The journeys share one database, so new entries carry a random
 * slug or filename, while the import clears its fixed document first.
 */
import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { chooseFile } from './support/choose-file';
import { services } from './support/members';
import { openAsStaff } from './support/staff';

const library = services.firestore.collection('learningLibrary');

/**
 * The last match in document order wins, so that an overlay's button is taken before one of the
 * same name on the page beneath. `exact` has no effect on a regular expression.
 */
const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true }).last();
/**
 * Unlike `button`, this has no last(): Playwright throws if two open modals offer the same field,
 * so one editor at a time must match.
 */
const field = (page: Page, name: string) => page.locator('ion-modal').getByRole('textbox', { name, exact: true });
const documentsOf = async (slug: string) => (await library.where('slug', '==', slug).get()).docs;

/** Presses a button that closes what holds it. */
async function answer(page: Page, holder: string, name: string) {
  await button(page.locator(holder), name).click();
  await page.locator(holder).waitFor({ state: 'detached' });
}

async function choose(page: Page, label: string, option: string) {
  await page.locator('ion-select', { hasText: label }).last().click();
  await page.locator('ion-popover').getByRole('radio', { name: option, exact: true }).click();
  await page.locator('ion-popover').waitFor({ state: 'detached' });
}

async function add(page: Page, what: string) {
  await button(page, 'Add').click();
  await answer(page, 'ion-action-sheet', what);
}

it('staff import a post, translate it, make a video in two languages and deploy', async () => {
  // Takes the translations along, which a plain delete of the document would leave behind, so a
  // repeated run starts from nothing.
  await services.firestore.recursiveDelete(library.doc('106'));
  const page = await openAsStaff('/learning-library-admin');
  await page.getByRole('link', { name: 'Video' }).first().waitFor();
  await add(page, 'Import Article From Wordpress');
  await button(page, 'Import reading-a-food-label').click();
  await page.locator('article', { hasText: 'Reading a Food Label' }).getByRole('img', { name: 'Imported' }).waitFor();
  await answer(page, 'ion-modal', 'Done');

  // The blog has the last word on its own fields.
  await library.doc('106').update({ name: 'Tampered' });
  await expect.poll(async () => (await library.doc('106').get()).get('name')).toBe('Reading a Food Label');

  // An emptied text is taken out, so that the English one shows.
  await library.doc('106/translations/de').set({ shortDescription: 'Veraltet' });
  await choose(page, 'Language', 'German');
  await button(page, /^Reading a Food Label/).click();
  // Waits until the stored translation is in the field. Cleared sooner, the text could still
  // arrive and undo the clearing.
  await expect.poll(() => field(page, 'Short Description').inputValue()).toBe('Veraltet');
  await field(page, 'Short Description').clear();
  await field(page, 'Translated Name').fill('Etiketten lesen');
  await page.getByRole('checkbox', { name: 'Kids' }).click();
  await answer(page, 'ion-modal', texts.SAVE);
  // toEqual compares the whole document, so a shortDescription kept as an empty string or null
  // would fail here.
  await expect
    .poll(async () => (await library.doc('106/translations/de').get()).data())
    .toEqual({ language: 'de', name: 'Etiketten lesen' });
  // Kids was ticked while German was selected, yet it has to end up on the original, whose
  // language stays English.
  await expect
    .poll(async () => (await library.doc('106').get()).data())
    .toMatchObject({
      language: 'en',
      isKids: true,
      customKeys: ['kavora'],
      content: expect.stringContaining('Ingredients'),
    });

  const slug = `video-${randomUUID()}`;
  await library.add({ slug, language: 'de', mediaType: 'video', name: 'Schon da' });
  await add(page, 'New Video');
  await field(page, 'Name').fill('Plate');
  await field(page, 'Slug').fill(slug);
  await field(page, 'Slug').blur();
  await button(page, texts.SAVE).click();
  const languages = page.locator('ion-alert');
  await expect.poll(() => languages.getByRole('checkbox', { name: 'German' }).isDisabled()).toBe(true);
  await expect
    .poll(async () => {
      // The next one would close the editor.
      if (await languages.count()) await page.keyboard.press('Escape');
      return languages.count();
    })
    .toBe(0);
  expect(await field(page, 'Name').inputValue()).toBe('Plate');
  await button(page, texts.SAVE).click();
  // all() does not wait, so without this the loop could run over an empty list.
  await languages.getByRole('checkbox').first().waitFor();
  for (const box of await languages.getByRole('checkbox').all()) {
    // Unticks what is ticked beyond English and French, which leaves two copies to make.
    // dispatchEvent sends the click straight to the box, even if something covers it.
    if ((await box.isChecked()) && !/English|French/.test(await box.innerText())) await box.dispatchEvent('click');
  }
  await button(languages, texts.OK).click();
  await page.locator('ion-modal').waitFor({ state: 'detached' });
  // Each document becomes one line, such as "en Plate kavora". The German one was added without
  // customKeys, hence its "undefined", and sorting makes up for the random document ids.
  const copies = (await documentsOf(slug)).map(
    (copy) => `${copy.get('language')} ${copy.get('name')} ${copy.get('customKeys')}`,
  );
  expect(copies.sort()).toEqual(['de Schon da undefined', 'en Plate kavora', 'fr Plate kavora']);

  // No other journey reads this environment.
  await choose(page, 'Environment', 'Kids');
  // The label's last word is the number: "Deploy kids version 7" gives 7, and after the deployment
  // the button has to say 8.
  const version = Number((await page.getByText(/^Deploy kids version/).textContent())?.split(' ').at(-1));
  await button(page, `Deploy kids version ${version}`).click();
  // The wait begins before the click, as a load that came first would be missed.
  await Promise.all([page.waitForEvent('load'), button(page, texts.YES).click()]);
  await choose(page, 'Environment', 'Kids');
  await button(page, `Deploy kids version ${version + 1}`).waitFor();
});

it('a CSV file makes a document with its translation, and keeps the row that has no original', async () => {
  const slug = `csv-${randomUUID()}`;
  const page = await openAsStaff('/learning-library-admin');
  await add(page, 'New Video');
  await button(page, 'ADD MULTIPLE').click();
  const [template] = await Promise.all([page.waitForEvent('download'), button(page, texts.DOWNLOAD_TEMPLATE).click()]);
  expect(await readFile(await template.path(), 'utf8')).toMatch(/^slug,language,name,category,/);

  // The columns stand in another order than in the template, so they have to be matched by their
  // headings. Row 1 has a space in its slug, row 2 translates the slug that row 1 gets later, and
  // row 3 has no English partner. The first row's name is the slug, for the search at the end.
  const lines = [
    'slug,language,category,mediaType,name',
    `a b,en,learningLibrary,article,${slug}`,
    `${slug},de,learningLibrary,article,Suppe`,
    `lone-${slug},de,learningLibrary,article,Waise`,
  ];
  await chooseFile(button(page, texts.IMPORT_CSV), {
    name: 'a.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from(lines.join('\n')),
  });
  await page.locator('kv-table [aria-invalid=true]').waitFor();
  await expect.poll(() => button(page, 'Save Data').isDisabled()).toBe(true);
  await field(page, 'slug, row 1').fill(slug);
  await button(page, 'Save Data').click();
  await page.getByText('Skipped: this slug has no English document.').waitFor();
  // The two saved rows have left the table, so the former row 3 is now row 1.
  await expect.poll(() => field(page, 'slug, row 1').inputValue()).toBe(`lone-${slug}`);

  const [english, ...others] = await documentsOf(slug);
  // Arrays have to match in length too, so a German entry stored as a second document would fail.
  expect([english.data(), ...others]).toMatchObject([{ category: 'nutrition', customKeys: ['kavora'] }]);
  expect((await english.ref.collection('translations').doc('de').get()).get('name')).toBe('Suppe');
  await answer(page, 'ion-modal', texts.CANCEL);
  await page.getByPlaceholder('Search Content').fill(slug);
  await button(page, new RegExp(`^${slug}`)).waitFor();
});

it('staff write a script, have it and its translation spoken, and hear it', async () => {
  const filename = `${randomUUID()}.mp3`;
  const page = await openAsStaff('/ai-audio-admin');
  const sample = page.locator('gcs-ai-audio-item', { hasText: 'sample-take-a-break' });
  await sample.getByText('Take a break').waitFor();
  await button(sample, 'Play sample-take-a-break.mp3').waitFor();
  await button(page, 'assessment-exercises').click();
  await sample.waitFor({ state: 'detached' });
  await button(page, 'Remove filter assessment-exercises').click();

  const save = 'Save English Script to Firestore';
  await button(page, 'Add').click();
  await field(page, 'Filename').fill('no-extension');
  await field(page, 'English Copy').fill('One two three four five six');
  await expect.poll(() => button(page, save).isDisabled()).toBe(true);
  await field(page, 'Filename').fill(filename);
  await choose(page, 'Data Type', 'Assessments');
  await answer(page, 'ion-modal', save);

  await page.getByPlaceholder('Search AI Audio').fill(filename);
  const row = page.locator('kv-ai-audio-admin-page gcs-ai-audio-item', { hasText: filename });
  await button(row, `Generate ${filename}`).click();
  await answer(page, 'ion-alert', 'Generate');
  await button(row, `Play ${filename}`).click();
  // `duration` is NaN until the file's data has arrived, and NaN > 2 is false, so this holds once
  // a recording of real length plays.
  await expect
    .poll(() => row.locator('audio').evaluate((audio: HTMLAudioElement) => audio.currentTime > 0 && audio.duration > 2))
    .toBe(true);

  const [script] = (await services.firestore.collection('aiAudio').where('filename', '==', filename).get()).docs;
  await script.ref.collection('translations').doc('de').set({ language: 'de', script: 'Eins zwei' });
  await button(row, `More for ${filename}`).click();
  await answer(page, 'ion-action-sheet', 'Edit audio');
  await button(page, 'Create Speech for Translations').click();
  await answer(page, 'ion-alert', texts.YES);
  const german = page.locator('ion-modal gcs-ai-audio-item', { hasText: 'Eins zwei' });
  await button(german, `Play ${filename}`).waitFor();
  // Both recordings have the same filename, and the folder tells the languages apart.
  expect(await german.locator('audio').getAttribute('src')).toContain('/ai-audio/de/');

  // A colleague's change of another field stays.
  await script.ref.update({ slug: 'theirs' });
  await field(page, 'English Copy').fill('Seven');
  await answer(page, 'ion-modal', save);
  // The slug was written while the dialog was open, so a save of everything the dialog had loaded
  // would lose it.
  await expect.poll(async () => (await script.ref.get()).data()).toMatchObject({ script: 'Seven', slug: 'theirs' });

  // A script that a colleague has deleted stays deleted.
  await button(row, `More for ${filename}`).click();
  await answer(page, 'ion-action-sheet', 'Edit audio');
  await field(page, 'English Copy').fill('Eight');
  await services.firestore.recursiveDelete(script.ref);
  await button(page, save).click();
  await page.getByText('there has been an error').waitFor();
  expect((await script.ref.get()).exists).toBe(false);

  // The list knows of the translation that was recorded in the dialog.
  await answer(page, 'ion-modal', 'Close');
  await choose(page, 'Filter Language', 'German');
  // The document is gone by now, so the row and its German recording come from what the page
  // holds.
  await button(row, `Play ${filename}`).waitFor();
});
