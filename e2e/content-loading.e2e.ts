/*
 * Checks how content reaches the browser and how its versions rise when it is published. The
 * browser tests place their request handlers before the app starts, then compare what was
 * downloaded, held or shown while some answers are delayed, altered or refused. The last test
 * needs no browser: it runs the publisher on a copy of the content files and starts it twice to
 * stand for a restart. Versions link the two halves, since a browser downloads a data type again
 * when its version has risen.
 */
import { randomUUID } from 'node:crypto';
import { cpSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { getFirestore } from 'firebase-admin/firestore';
import type { Page } from 'playwright';
import { expect, it, onTestFinished } from 'vitest';
import { pageUrl, ports } from '../local-cloud/addresses';
import { contentFolder } from '../local-cloud/content/read-content';
import { ContentPublisher } from '../local-cloud/published-content/publisher';
import { DatabaseTree } from '../local-cloud/realtime/database-tree';
import { AssetBucket } from '../local-cloud/storage/bucket';
import { CONTENT_DATA_TYPES, type KvApi } from '../src/packages/kv-api';
import { openPage } from './support/browser';
import { leadTo } from './support/in-page';
import { services } from './support/members';

/** Notes the data types that the page downloads from now on, of those that the delivery function serves. */
function noteDownloads(page: Page): () => string[] {
  const downloads: string[] = [];
  page.on('request', (request) => {
    const url = new URL(request.url());
    if (url.pathname.endsWith('/serveData')) downloads.push(url.searchParams.get('dataType') ?? '');
  });
  // Reading also empties the list, so each call tells only what came since the one before. Sorting
  // makes the order of the requests irrelevant, while a type downloaded twice would still appear
  // twice.
  return () => downloads.splice(0).sort();
}

/** Other journeys publish meanwhile: this page keeps the versions that it saw first, until the answer raises one. */
async function holdVersions(page: Page): Promise<(dataType: string) => void> {
  const held = new Map<string, Record<string, number>>();
  const raised = new Set<string>();
  await page.route('**/*DataVersions.json', async (route) => {
    // The address names the data type: "meditationsDataVersions.json" gives "meditations". The
    // pattern of the route lets only such addresses in here.
    const [, dataType] = route
      .request()
      .url()
      .match(/(\w+)DataVersions/)!;
    // A connection that the server has just closed would leave the page waiting.
    if (!held.has(dataType)) held.set(dataType, (await (await route.fetch({ maxRetries: 3 })).json()) ?? {});
    // A raised type gets one more in each environment, so { alpha: 4 } is answered as { alpha: 5
    // }. The step is added to the held numbers, not stored, so further reloads still see 5.
    const step = raised.has(dataType) ? 1 : 0;
    const versions = Object.entries(held.get(dataType)!).map(([environment, version]) => [environment, version + step]);
    await route.fulfill({ json: Object.fromEntries(versions) });
  });
  return (dataType) => void raised.add(dataType);
}

/** Waits until the content client has every data type, and tells how many items each holds. */
async function loadedContent(page: Page): Promise<Record<string, number>> {
  // This function runs in the page, where the test's imports don't exist, so the list of data
  // types is handed over as an argument.
  const counts = await page.waitForFunction((dataTypes) => {
    const { kvApi } = window as unknown as { kvApi?: KvApi };
    const entries = dataTypes.map((dataType) => [dataType, kvApi?.[dataType]?.data.length] as const);
    // While a count is missing this is false and the wait goes on; afterwards it is the object
    // with the counts. A type with no items counts as loaded, since 0 is not undefined.
    return entries.every(([, count]) => count !== undefined) && Object.fromEntries(entries);
  }, CONTENT_DATA_TYPES);
  return (await counts.jsonValue()) as Record<string, number>;
}

it('downloads all content once, and later only what was published since', async () => {
  // The manifest lies on the app's origin but does not start the app, so the listeners below are
  // in place before the first content is asked for.
  const page = await openPage({ path: '/manifest.json' });
  const downloads = noteDownloads(page);
  const raiseVersion = await holdVersions(page);
  await page.goto('/');
  const first = await loadedContent(page);
  for (const [dataType, count] of Object.entries(first)) expect(count, dataType).toBeGreaterThan(0);
  // The learning library comes from Firestore.
  expect(downloads()).toEqual(CONTENT_DATA_TYPES.filter((dataType) => dataType !== 'learningLibrary').sort());

  await page.reload();
  // The versions are held, so the reload has no reason to download anything, and the counts must
  // come from what the browser kept.
  expect(await loadedContent(page)).toEqual(first);
  expect(downloads()).toEqual([]);

  raiseVersion('meditations');
  await page.reload();
  await loadedContent(page);
  expect(downloads()).toEqual(['meditations']);
});

it.each(['/collections/nutrition-and-wellness', '/collections/nutrition-and-wellness/build-a-balanced-plate'])(
  'lets a newcomer in before the database answers, and then shows the lessons on %s',
  async (path) => {
    // An empty page gives the route below time to be set before the app sends its first request.
    const page = await openPage({ path: 'about:blank' });
    let answer = () => {};
    // The promise runs its function at once, so "answer" is already the real resolver when the
    // next statement runs. Until it is called, each matching request waits; afterwards they pass
    // straight through.
    const answered = new Promise<void>((resolve) => (answer = resolve));
    await page.route(
      ({ port }) => Number(port) === ports.firestore,
      (route) => answered.then(() => route.continue()),
    );
    await page.goto(path);
    const lesson = page.locator('ion-content').getByText('Build a Balanced Plate').first();
    await page.locator('kv-collection-page, kv-workout-page').waitFor();
    // Both counts are taken while the database is silent: the page may show neither the lesson nor
    // a message that it does not exist.
    expect(await lesson.count()).toBe(0);
    expect(await page.getByText("couldn't find anything").count()).toBe(0);
    answer();
    await lesson.waitFor();
  },
);

it('calls nothing missing that is still on its way to a new device', async () => {
  const page = await openPage({ path: 'about:blank' });
  let answer = () => {};
  const answered = new Promise<void>((resolve) => (answer = resolve));
  // The closing "&" ends the value, so a data type whose name merely begins like one of these
  // three is held back as well.
  const isEssential = /dataType=(exercises|workouts|uiTranslations)&/;
  await page.route(
    ({ pathname, search }) => pathname.endsWith('/serveData') && !isEssential.test(search),
    (route) => answered.then(() => route.continue()),
  );
  await page.goto('/');
  await page.locator('kv-welcome-page').waitFor();
  const bodyScan = '/collections/mindfulness-and-meditations/body-scan';
  for (const [path, tag] of [
    ['/collections/mindfulness-and-meditations', 'kv-collection-page'],
    [bodyScan, 'kv-workout-page'],
    ['/studio-workouts/studio/sunrise-yoga-class/player', 'kv-studio-player-page'],
    [`${bodyScan}/end-meditation`, 'kv-end-meditation-page'],
  ]) {
    await leadTo(page, path);
    await page.locator(tag).waitFor();
    // The dots stand for the apostrophe, so a straight and a curly one both match. The check comes
    // after the page's element is there, as an earlier one could pass on the page before.
    expect(await page.getByText(/isn.t available|couldn.t find|^Select workout$/i).count(), path).toBe(0);
  }
  answer();
  // Still on the last path of the loop: once the held answers arrive, the waiting page must fill
  // itself without a reload.
  await page.getByRole('heading', { name: 'Body Scan' }).waitFor();
});

it('starts with the content that it holds when only the page answers, and says so', async () => {
  const page = await openPage();
  const online = await loadedContent(page);
  await page.route(
    ({ origin }) => origin !== pageUrl,
    (route) => route.abort('connectionrefused'),
  );
  // The route is set only after all content has loaded, so this start has a full store to fall
  // back on.
  await page.reload();
  await page.getByText('You seem to be offline').waitFor();
  expect(await loadedContent(page)).toEqual(online);
});

it('raises the version of an edited data type only, and never falls back after a restart', async () => {
  // Files, versions and a database of its own, so that no other journey gets to see the edits.
  const folder = mkdtempSync(join(tmpdir(), 'content-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const places = { contentFolder: join(folder, 'content'), versionsFile: join(folder, 'versions.json') };
  cpSync(contentFolder, places.contentFolder, { recursive: true });
  const firestore = getFirestore(services.auth.app, `edits-${randomUUID()}`);
  onTestFinished(() => firestore.terminate());

  // Each call makes a new database tree and publisher over the same files, versions file and
  // Firestore database, which is what a restart amounts to. The returned "versions" reads the tree
  // anew whenever it is called.
  async function start() {
    const tree = new DatabaseTree();
    const publisher = new ContentPublisher(firestore, tree, new AssetBucket(), places);
    await publisher.publishFiles();
    const versionOf = (dataType: string) => tree.read(`${dataType}DataVersions/alpha`) as number;
    const versions = () => Object.fromEntries(CONTENT_DATA_TYPES.map((dataType) => [dataType, versionOf(dataType)]));
    return { tree, publisher, versions };
  }

  const { tree, publisher, versions } = await start();
  const before = versions();
  const file = join(places.contentFolder, 'meditations.json');
  writeFileSync(file, readFileSync(file, 'utf8').replace('Body Scan', 'Body Journey'));
  // The first start has published everything, so a second pass names only the type whose file has
  // changed.
  expect(await publisher.publishFiles()).toEqual(['meditations']);
  const { meditations } = versions();
  expect(meditations).toBeGreaterThan(before.meditations);
  expect(versions()).toEqual({ ...before, meditations });
  expect(
    publisher.builds.get('meditations', { customer: 'kavora', environment: 'alpha' }, meditations, 'en'),
  ).toContainEqual(expect.objectContaining({ name: 'Body Journey' }));

  // What staff published is gone after a restart, so browsers that hold it must be given a newer build.
  const ofStaff = meditations + 100;
  // Written to beta, while the versions compared here are those of alpha. Had meditations reached
  // 5, beta would stand at 105 and the restart must put workouts at 106, past the highest number a
  // browser may hold. The other types keep theirs.
  tree.write('workoutsDataVersions/beta', ofStaff);
  expect((await start()).versions()).toEqual({ ...before, meditations, workouts: ofStaff + 1 });

  rmSync(join(places.contentFolder, 'translations/fr.json'));
  // The collection group takes in each "translations" collection of this database, under whatever
  // document it lies, and the document ids are the languages.
  const french = () =>
    firestore
      .collectionGroup('translations')
      .get()
      .then(({ docs }) => docs.some(({ id }) => id === 'fr'));
  // The file is already gone but nothing has been published since, so French is still there.
  // Without this check, the later "false" could come from a search that never finds anything.
  expect(await french()).toBe(true);
  await publisher.publishFiles();
  expect(await french()).toBe(false);
});
