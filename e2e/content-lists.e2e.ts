/*
 * Takes staff through the admin lists of workouts and studio workouts: finding and playing a
 * draft, deploying to beta, and deleting an entry. Documents are written straight to Firestore,
 * and the open page is then expected to follow them. Random slugs keep the rows of one run apart
 * from those of another. Several steps wait for a state of the page before the next click, as the
 * lists, chips and buttons change after the data does.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import { accessibilityFaults } from './support/accessibility';
import { openAsStaff, storeContent } from './support/staff';

async function choose(page: Page, filter: string, option: string) {
  // The select is found by the text it shows, so the filter has to be given as its label reads on
  // the page.
  await page.locator('kv-content-list ion-select', { hasText: filter }).click();
  await page.getByRole('radio', { name: option, exact: true }).click();
  // An overlay that is still closing could catch the next click.
  await page.locator('ion-popover').waitFor({ state: 'detached' });
}

it('staff find a draft among the workouts, filter it away, and play it', async () => {
  const slug = `draft-${randomUUID()}`;
  const draft = await storeContent('workouts', { slug, name: slug, releaseTimestamp: 9e12, exercises: ['burpee'] });
  // The English translation is written by something other than this test, after the draft itself,
  // so the journey starts only once it exists.
  await expect.poll(async () => (await draft.collection('translations').doc('en').get()).get('name')).toBe(slug);

  const page = await openAsStaff('/data-admin');
  await expect.poll(() => page.getByRole('link', { name: 'Manage Data' }).count()).toBe(6);
  await page.locator('a[href="/workout-admin"]').click();
  const rows = page.locator('kv-content-list .row');
  await expect.poll(() => rows.first().textContent()).toContain(slug);
  await page.locator('env-chips .deployed').first().waitFor();
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);

  await page.locator('kv-searchbar input').fill(slug);
  await page.getByText('Nothing here').waitFor();
  // The slug stays in the search box while the environment filter is opened to "All"; the play
  // button is then looked for among what both let through.
  await choose(page, 'Environment', 'All');
  await page.getByText('Select Environment To Deploy Data').waitFor();
  await page.getByRole('button', { name: `Play ${slug}` }).click();
  await page.locator('kv-workout-player-page').waitFor();
});

it('two documents with one slug stop a deployment; then it colours the chip', async () => {
  const slug = `class-${randomUUID()}`;
  // Beta, which no other journey's members are in.
  const fields = { slug, name: slug, isBeta: true };
  // The two documents are alike, so either may go later to end the clash; only the second is kept
  // at hand for that.
  const [, twin] = await Promise.all([storeContent('studioWorkouts', fields), storeContent('studioWorkouts', fields)]);
  const page = await openAsStaff('/studio-workout-admin');
  // The name matches as a part of the label, but "Beta: deployed" does not occur in "Beta: not
  // deployed yet", so the two states can't be confused.
  const chip = (state: string) => page.locator('.row', { hasText: slug }).getByRole('img', { name: `Beta: ${state}` });
  // The version number depends on earlier deployments, so any number is accepted.
  const deploy = page.getByRole('button', { name: /Deploy studioWorkouts beta version \d+/ });

  await choose(page, 'Environment', 'Beta');
  await deploy.click();
  await page.getByText(`Found duplicate slugs: ${slug}`).waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await twin.delete();
  // Both twins had a row with this slug. A count of exactly one shows that the list has dropped
  // the deleted one before the deployment is tried again.
  await expect.poll(() => chip('not deployed yet').count()).toBe(1);

  await deploy.click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByText('Data created!').waitFor();
  await expect.poll(() => page.locator('simple-modal a').getAttribute('href')).toContain('env=beta');
  await page.getByRole('button', { name: 'Close' }).click();
  await chip('deployed').waitFor();
});

it('a draft that somebody publishes while its editor is open is not deleted', async () => {
  const slug = `draft-${randomUUID()}`;
  const draft = await storeContent('studioWorkouts', { slug, name: slug });
  const page = await openAsStaff(`/studio-workout-admin/${slug}`);
  const remove = page.getByRole('button', { name: 'Delete this Firestore entry' });
  await expect.poll(() => remove.isEnabled()).toBe(true);

  // The change comes from outside the page: the editor must follow the live document, locking the
  // button when the flag is set and freeing it when the flag is cleared.
  await draft.update({ isKids: true });
  await expect.poll(() => remove.isDisabled()).toBe(true);
  await draft.update({ isKids: false });
  await expect.poll(() => remove.isEnabled()).toBe(true);
  await remove.click();
  await page.locator('kv-content-list').waitFor();
  await expect.poll(async () => (await draft.get()).exists).toBe(false);
});
