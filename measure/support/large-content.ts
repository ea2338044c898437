import { deflateSync, inflateSync } from 'node:zlib';
import type { Page } from 'playwright';
import type { ContentDataType } from '../../src/packages/kv-api';

/** Fills the lists that this page downloads up to the given lengths, with numbered copies of the samples. */
export async function enlargeContent(page: Page, lengths: Partial<Record<ContentDataType, number>>): Promise<void> {
  for (const [dataType, length] of Object.entries(lengths)) {
    await page.route(
      ({ pathname, searchParams }) => pathname.endsWith('/serveData') && searchParams.get('dataType') === dataType,
      async (route) => {
        const response = await route.fetch();
        const samples: { slug: string; name: string }[] = JSON.parse(inflateSync(await response.body()).toString());
        const items = Array.from({ length }, (_, index) => {
          const sample = samples[index % samples.length];
          const copy = Math.floor(index / samples.length);
          return copy ? { ...sample, slug: `${sample.slug}-copy-${copy}`, name: `${sample.name} ${copy}` } : sample;
        });
        await route.fulfill({
          headers: { 'Access-Control-Allow-Origin': '*' },
          body: deflateSync(JSON.stringify(items)),
        });
      },
    );
  }
}
