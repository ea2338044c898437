/*
 * Tries the staff pages by using them as staff would: the editor for interface texts, and the
 * testers for recommendations, ads, billboards and colours. The editor's tests work on random keys
 * and compare what the page shows with what the collection holds, read directly through services.
 * Much of their care goes to when a field is saved, which happens on Enter or when it loses focus,
 * and to what must stay untouched meanwhile. Documents that a test sets directly and doesn't
 * remove through the page are deleted when it finishes, even if it fails.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright';
import { expect, it, onTestFinished } from 'vitest';
import { TRANSLATION_KEY_INDEX_PATH } from '../src/global/ui-texts/translation-key-index';
import type { KvApi } from '../src/packages/kv-api';
import { openPage } from './support/browser';
import { createMember, services } from './support/members';
import { openAsStaff } from './support/staff';

/**
 * Gives keys such as TEST_1A2B3C4D, so tests don't meet each other's texts in the shared
 * collection.
 */
const newKey = () => `TEST_${randomUUID().slice(0, 8).toUpperCase()}`;
const texts = services.firestore.collection('uiTranslations');
const storedText = async (key: string) => (await texts.doc(key).get()).data();

/**
 * Filling alone changes just the field. Enter makes the page take the value over, and on an
 * existing text that is enough to store it.
 */
async function enter(page: Page, label: string, text: string) {
  const field = page.getByRole('textbox', { name: label });
  await field.fill(text);
  await field.press('Enter');
}

/**
 * Waits until the popover has left the document. Otherwise it could cover the next control, or
 * offer its options alongside those of the next popover.
 */
async function choose(page: Page, label: string, option: string) {
  await page.locator('ion-select', { hasText: label }).click();
  await page.getByRole('radio', { name: option, exact: true }).click();
  await page.locator('ion-popover').waitFor({ state: 'detached' });
}

it('gives a key of the source its text, which reaches members once it is deployed', async () => {
  const key = newKey();
  // Starts on another staff page, so that the interception is ready before the editor loads its
  // index of keys.
  const page = await openAsStaff('/style-guide');
  await page.route(`**${TRANSLATION_KEY_INDEX_PATH}`, async (route) => {
    // Takes the real index and adds the new key, as if a source file used it. The rest of the list
    // stays as it is.
    const { items } = await (await route.fetch()).json();
    await route.fulfill({ json: { items: [...items, { key, files: ['global/new.ts'] }] } });
  });
  await page.goto('/ui-translation-admin');
  const search = page.getByRole('searchbox');
  // A locator is looked up again at each use, so the same constant later shows that the key has
  // left this section.
  const toTranslate = page
    .locator('section', { hasText: 'keys to translate' })
    .getByRole('button', { name: `Edit ${key}` });
  await toTranslate.click();
  await page.waitForURL(`/ui-translation-admin/${key}`);
  await page.getByRole('checkbox', { name: 'Alpha' }).click();
  await page.getByRole('checkbox', { name: 'kavora' }).click();
  // The blanks around the text are there to be trimmed: "Well done" is what gets stored.
  await page.getByRole('textbox', { name: 'English Translation' }).fill('  Well done ');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.waitForURL('/ui-translation-admin');
  await expect
    .poll(() => storedText(key))
    .toEqual({ id: key, translation: 'Well done', isAlpha: true, customKeys: ['kavora'] });
  // Read anew: busy with a list as long as this one, the database emulator may tell a page that a new document isn't there.
  await page.reload();
  const stored = page.locator('section', { hasText: 'firestore translations' });
  await stored.locator('.row').first().waitFor();
  await search.fill(key);
  await stored.getByRole('button', { name: `Edit ${key}` }).waitFor();
  expect(await toTranslate.count()).toBe(0);

  await search.fill('THERE_WAS_AN_ERROR');
  await page
    .locator('.row', { has: page.getByText('THERE_WAS_AN_ERROR', { exact: true }) })
    .locator('kv-source-mark')
    .hover();
  await page.getByRole('tooltip').getByText('global/toast/toast.ts').waitFor();
  await search.fill('qqqqzzzz');
  await page.getByText('No texts found').waitFor();

  await page.getByRole('button', { name: /^Deploy uiTranslations alpha/ }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByText('Data created!').waitFor();
  await page.close();
  // A member whose account is set to alpha, matching the flag of the text and the deployment just
  // made.
  const member = await openPage({ member: await createMember({ userDoc: { account: { env: 'alpha' } } }) });
  // Runs inside the page, where nothing of this test's scope exists, so the key comes in as an
  // argument. Until the texts are loaded the chain gives undefined, and the poll goes on.
  const deployedText = (wanted: string) =>
    (window as { kvApi?: KvApi }).kvApi?.uiTranslations?.data?.find(({ id }) => id === wanted)?.translation;
  await expect.poll(() => member.evaluate(deployedText, key)).toBe('Well done');
});

it('stores a text only under a proper key, and of a stored one only what changed', async () => {
  const [other, key, text] = [newKey(), `${newKey()}_&.dotted`, randomUUID()];
  const page = await openAsStaff('/ui-translation-admin');
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  await enter(page, 'English Translation', text);
  // With its slashes this key would be the path of a document below the other key. It has to be
  // refused, and the check further down makes sure that nothing was written there.
  await enter(page, 'Translation Key', `${other}/translations/de`);
  await page.getByText('Please enter a key without').waitFor();

  await texts.doc(other).set({ translation: 'Taken' });
  onTestFinished(async () => void (await texts.doc(other).delete()));
  await enter(page, 'Translation Key', other);
  await page.getByText(`${other} has a text already`).waitFor();
  await page.locator('ion-alert').getByRole('button', { name: 'Cancel' }).click();
  await page.locator('ion-alert').waitFor({ state: 'detached' });
  // "Save" is what takes the focus out of the field.
  await page.getByRole('textbox', { name: 'Translation Key' }).fill(` ${key} `);
  await page.getByRole('button', { name: 'Save' }).click();
  await page.locator('kv-edit-ui-translation').waitFor({ state: 'detached' });
  // Searches by the random text and not by the key, so a copy stored under a wrong or untrimmed
  // key would show up in the list.
  await expect
    .poll(async () => (await texts.where('translation', '==', text).get()).docs.map(({ id }) => id))
    .toEqual([key]);
  expect(await storedText(`${other}/translations/de`)).toBeUndefined();
  expect(await storedText(other)).toEqual({ translation: 'Taken' });

  // So does "Cancel", after which nobody is asked about the other text.
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  await page.getByRole('textbox', { name: 'Translation Key' }).fill(other);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.locator('kv-edit-ui-translation').waitFor({ state: 'detached' });
  expect(await page.locator('ion-alert').count()).toBe(0);

  // The key contains "&" and a dot, so this also shows that the editor finds a text by an encoded
  // address.
  await page.goto(`/ui-translation-admin/${encodeURIComponent(key)}`);
  await expect.poll(() => page.getByRole('textbox', { name: 'English Translation' }).inputValue()).toBe(text);
  // Changed behind the back of the open form, which still has the old customKeys. Saving the whole
  // form would wipe out "norvale", so the store must be sent the translation alone.
  await texts.doc(key).update({ customKeys: ['norvale'] });
  await enter(page, 'English Translation', 'Changed');
  await expect.poll(() => storedText(key)).toMatchObject({ translation: 'Changed', customKeys: ['norvale'] });
  await page.getByRole('button', { name: 'Delete this Firestore entry' }).click();
  await page.waitForURL('/ui-translation-admin');
  await expect.poll(() => storedText(key)).toBeUndefined();
});

it('takes what is typed while a key is looked up along to that key', async () => {
  const [former, key] = [newKey(), newKey()];
  // Registered before the first write, so both documents go even if the test stops halfway.
  // Deleting one that doesn't exist does no harm in Firestore.
  onTestFinished(async () => void (await Promise.all([former, key].map((id) => texts.doc(id).delete()))));
  await texts.doc(former).set({ id: former, translation: former });
  const page = await openAsStaff(`/ui-translation-admin/${former}`);
  await page.getByRole('textbox', { name: 'English Translation' }).waitFor();
  let answer = () => {};
  // Hands the resolve function out, so the test decides when the held requests may go on.
  const isAnswered = new Promise<void>((resolve) => (answer = resolve));
  await page.route(/google\.firestore/, async (route) => {
    await isAnswered;
    await route.continue();
  });
  await page.getByRole('textbox', { name: 'Translation Key' }).fill(key);
  // Leaving the key field starts the lookup, and its requests now wait in the handler above. Focus
  // is in the next field, whose text is selected so that typing replaces it.
  await page.keyboard.press('Tab');
  await page.keyboard.press('ControlOrMeta+A');
  await page.locator('ion-loading').waitFor();
  await page.keyboard.type('New');
  // Comes after the typing: "New" was entered while the page was still on the former key, and has
  // to be stored under the new one, with the former text unchanged.
  answer();
  await page.waitForURL(`/ui-translation-admin/${key}`);
  await page.keyboard.press('Tab');
  await expect.poll(() => storedText(key)).toMatchObject({ translation: 'New' });
  expect(await storedText(former)).toEqual({ id: former, translation: former });
  // Handlers may still be busy with a request when the test ends, and their errors say nothing
  // about the editor.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

it('tries the recommenders, the ad and the billboard, and shows the device and the colours', async () => {
  const page = await openAsStaff('/test-workout-recommendations');
  await page.locator('ion-select', { hasText: 'Workout Interest' }).click();
  for (const name of ['yoga', 'null']) await page.getByRole('checkbox', { name, exact: true }).click();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Get Recommendations' }).click();
  // The "s" flag lets the dot match line breaks, since the score and its parts may stand on
  // separate lines.
  await expect.poll(() => page.locator('kv-workout-item').first().textContent()).toMatch(/total: \d.*workoutInterest/s);

  await page.goto('/test-recommendations');
  const invitation = page.locator('kv-recommended-card').getByText('Find the right plan for me');
  await invitation.waitFor();
  await choose(page, 'Home Card Choice', 'daily-workouts');
  await invitation.waitFor({ state: 'detached' });
  // The tester pins none.
  await choose(page, 'Home Card Choice', 'pinned-collection');
  await expect.poll(() => page.locator('kv-recommended-card h2').textContent()).toBe('');

  await page.goto('/test-ads');
  await page.getByText('"id":"sample-ad"').waitFor();
  await page.locator('ion-segment-button', { hasText: 'Custom' }).click();
  await enter(page, 'Image Text', 'Under the picture');
  await page.locator('.paywall').getByText('Under the picture').waitFor();
  await page.locator('ion-select', { hasText: 'Language' }).click();
  await page.getByRole('radio', { name: /German|Deutsch/ }).click();
  // The sample ad gives way to the default one when the language changes to German.
  await page.getByText('"id":"default-ad"').waitFor();

  await page.goto('/test-billboards');
  await enter(page, 'Subtitle', 'Now with music');
  await enter(page, 'Version (metadata)', '10.2.0');
  // The version becomes one number with two digits each for the second and third part: 10.2.0
  // turns into 10, 02, 00, so 100200. The title was never entered and stays an empty string.
  await page.getByText('[{"title":"","subtitle":"Now with music","version":100200}]').waitFor();
  await page.getByRole('button', { name: 'Show Billboard' }).click();
  await page.locator('kv-feature-modal').getByText('Now with music').waitFor();

  await page.goto('/settings/debug-info');
  await page.getByText(/^"\S+@kavora.example"$/).waitFor();
  await page.getByText('"web"', { exact: true }).waitFor();

  await page.goto('/style-guide');
  const colors = () =>
    page.locator('.swatch').evaluateAll((all) => all.map((one) => getComputedStyle(one).backgroundColor));
  // A swatch without a colour would compute to a transparent rgba value, which the pattern doesn't
  // accept. The array also fixes the number of swatches at 13, so a new colour needs a change
  // here.
  await expect.poll(colors).toEqual(Array(13).fill(expect.stringMatching(/^rgb\(/)));
});
