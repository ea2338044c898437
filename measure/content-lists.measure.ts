/*
 * Fills the exercise collection with 2,000 documents and measures staff's list of them: the time
 * to show a search, the number of rows in the page after a long scroll, and repeated downloads of
 * build data. The filters are opened up before the searches are timed. Whatever happens in
 * between, the pages are closed and the documents deleted at the end, so that other measurements
 * don't meet them.
 */
import { expect } from 'vitest';
import { closePages, openPage } from '../e2e/support/browser';
import { createMember, services } from '../e2e/support/members';
import { writeDocuments } from '../local-cloud/documents';
import { machineAtRest, measure } from './support/figures';
import { timeSearches } from './support/time-searches';

const WORDS = ['Heron', 'Otter', 'Badger', 'Falcon', 'Walrus'];
const ROWS = 'kv-content-list .row';

/** Flagged for nothing, so that no build takes them. */
const DOCUMENTS = new Map(
  Array.from({ length: 2000 }, (_, index) => {
    // The five words take turns: documents 0, 5 and 10 are "Heron 0", "Heron 5" and "Heron 10", so
    // each word stands in 400 names.
    const name = `${WORDS[index % WORDS.length]} ${index}`;
    const description = 'Stand tall, breathe out, and lower yourself slowly until your thighs are level.';
    return [`exercises/measured-${index}`, { slug: `measured-${index}`, name, description }];
  }),
);

measure("Staff's list of exercises, with 2,000 documents", async () => {
  await writeDocuments(services.firestore, DOCUMENTS);
  try {
    await machineAtRest();
    const page = await openPage({
      member: await createMember({ claims: { kavoraAdmin: true } }),
      path: 'about:blank',
      viewport: { width: 1280, height: 800 },
    });
    // Both pages ask which builds are current, for the application and for three environments.
    const builds: string[] = [];
    // Attached before the first visit, so that requests of both pages are gathered in one list.
    page.on('request', (request) => request.url().includes('/serveData?') && builds.push(request.url()));
    await page.goto('/data-admin');
    await page.locator('a[href="/exercise-admin"]').click();
    await page.locator(`${ROWS} .deployed`).first().waitFor();
    for (const filter of ['Environment', 'Customer']) {
      await page.locator('kv-content-list ion-select', { hasText: filter }).click();
      await page.getByRole('radio', { name: 'All', exact: true }).click();
      // The popover has to be gone before the next filter can be pressed.
      await page.locator('ion-popover').waitFor({ state: 'detached' });
    }

    await page.evaluate(timeSearches, ROWS);
    const times = () => page.evaluate(() => performance.getEntriesByName('search').map(({ duration }) => duration));
    for (const [index, word] of WORDS.entries()) {
      await page.locator('kv-searchbar input').fill(word);
      // Waits for one more measure per word; typing the next word earlier could mix two searches
      // into one figure.
      await expect.poll(times, { message: word }).toHaveLength(index + 1);
    }
    await page
      .locator('kv-content-list ion-content')
      .evaluate((list: HTMLIonContentElement) => list.scrollToPoint(0, 20_000, 500));
    // The slowest word counts here, not the median. For the builds, five requests to three
    // different addresses would give 2.
    return [
      { name: 'the result is shown after, slowest term', value: Math.max(...(await times())), unit: 'ms', limit: 100 },
      { name: 'a row is drawn, far down the list', value: await page.locator(ROWS).count(), unit: 'times', limit: 25 },
      { name: 'a build is downloaded again', value: builds.length - new Set(builds).size, unit: 'times', limit: 0 },
    ];
  } finally {
    // While a page listens, the emulator takes minutes over this.
    await closePages();
    const batch = services.firestore.batch();
    // Each exercise's English translation goes too. Deleting a document that doesn't exist is no
    // error in Firestore.
    for (const path of DOCUMENTS.keys()) {
      for (const written of [path, `${path}/translations/en`]) batch.delete(services.firestore.doc(written));
    }
    await batch.commit();
  }
});
