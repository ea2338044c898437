import type { Page } from 'playwright';
import { afterAll, expect, it } from 'vitest';
import { CONTENT_DATA_TYPES } from '../src/packages/kv-api';
import { closeBrowser, openPage } from './support/browser';

afterAll(closeBrowser);

/** Notes the data types that the page downloads from now on, of those that the delivery function serves. */
function noteDownloads(page: Page): () => string[] {
  const downloads: string[] = [];
  page.on('request', (request) => {
    const url = new URL(request.url());
    if (url.pathname.endsWith('/serveData')) downloads.push(url.searchParams.get('dataType') ?? '');
  });
  return () => downloads.splice(0).sort();
}

/** Waits until the content client has every data type, and tells how many items each holds. */
async function loadedContent(page: Page): Promise<Record<string, number>> {
  const counts = await page.waitForFunction((dataTypes) => {
    const { kvApi } = window as unknown as { kvApi?: Record<string, { data: unknown[] } | undefined> };
    const entries = dataTypes.map((dataType) => [dataType, kvApi?.[dataType]?.data.length] as const);
    return entries.every(([, count]) => count !== undefined) && Object.fromEntries(entries);
  }, CONTENT_DATA_TYPES);
  return (await counts.jsonValue()) as Record<string, number>;
}

it('downloads all content once, and later only what was published since', async () => {
  const page = await openPage({ path: '/manifest.json' });
  const downloads = noteDownloads(page);
  await page.goto('/');
  const first = await loadedContent(page);
  for (const [dataType, count] of Object.entries(first)) expect(count, dataType).toBeGreaterThan(0);
  // The learning library comes from Firestore.
  expect(downloads()).toEqual(CONTENT_DATA_TYPES.filter((dataType) => dataType !== 'learningLibrary').sort());

  await page.reload();
  expect(await loadedContent(page)).toEqual(first);
  expect(downloads()).toEqual([]);

  await page.route('**/meditationsDataVersions.json', async (route) => {
    const versions: Record<string, number> = await (await route.fetch()).json();
    const raised = Object.entries(versions).map(([environment, version]) => [environment, version + 1]);
    await route.fulfill({ json: Object.fromEntries(raised) });
  });
  await page.reload();
  await loadedContent(page);
  expect(downloads()).toEqual(['meditations']);
});
