import { deflateSync, inflateSync } from 'node:zlib';
import type { Page } from 'playwright';
import type { ContentDataType } from '../../src/packages/kv-api';

interface Item {
  slug: string;
  name: string;
  plan?: unknown;
}

/** Fills the lists that this page downloads until a library shows the given lengths, with numbered copies of the samples. */
export async function enlargeContent(page: Page, lengths: Partial<Record<ContentDataType, number>>): Promise<void> {
  for (const [dataType, length] of Object.entries(lengths)) {
    await page.route(
      ({ pathname, searchParams }) => pathname.endsWith('/serveData') && searchParams.get('dataType') === dataType,
      async (route) => {
        const response = await route.fetch();
        const served: Item[] = JSON.parse(inflateSync(await response.body()).toString());
        // Most sample workouts are days of a plan, which no library lists.
        const samples = served.filter(({ plan }) => !plan);
        const items = Array.from({ length }, (_, index) => {
          const sample = samples[index % samples.length];
          const copy = Math.floor(index / samples.length);
          return copy ? { ...sample, slug: `${sample.slug}-copy-${copy}`, name: `${sample.name} ${copy}` } : sample;
        });
        await route.fulfill({
          headers: { 'Access-Control-Allow-Origin': '*' },
          body: deflateSync(JSON.stringify([...items, ...served.filter(({ plan }) => plan)])),
        });
      },
    );
  }
}
