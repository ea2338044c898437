import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright';
import { openPage } from '../e2e/support/browser';
import { createSubscriber } from '../e2e/support/members';
import { pageUrl } from '../local-cloud/addresses';
import { serveEmptyKitPage } from './support/empty-kit-page';
import { measure, median, repeat } from './support/figures';

const FIRST_SCREEN = 'body:not(:has(> kv-loading)) .ion-page:not(.ion-page-invisible) .feed kv-progress-cards.hydrated';
const EMPTY_SCREEN = 'ion-app.hydrated ion-content.hydrated';

/** Runs in the page before anything else: marks the end of the first frame that shows the selector's element. */
function markWhenShown(selector: string) {
  performance.setResourceTimingBufferSize(5000);
  // A new observer reports just before the frame is painted, when all that is drawn in it has been drawn.
  const lookAtNextFrame = () => requestAnimationFrame(() => new ResizeObserver(look).observe(document.documentElement));
  const look = (_: unknown, observer: ResizeObserver) => {
    observer.disconnect();
    // A page that has loaded is still transparent until the frames around it have been let in.
    const isShown = document
      .querySelector(selector)
      ?.checkVisibility({ visibilityProperty: true, opacityProperty: true });
    if (isShown) setTimeout(() => performance.mark('shown'));
    else lookAtNextFrame();
  };
  lookAtNextFrame();
}

/** The median milliseconds from opening an address to its screen, on a device that has been there before. */
async function timeToScreen(page: Page, address: string, selector: string): Promise<number> {
  await page.addInitScript(markWhenShown, selector);
  const openOnce = async () => {
    await page.goto('about:blank');
    await page.goto(address);
    const shown = await page.waitForFunction(() => performance.getEntriesByName('shown')[0]?.startTime);
    return shown.jsonValue();
  };
  await repeat(2, openOnce);
  return median(await repeat(7, openOnce));
}

/** The application's files that arrived before the screen, pictures aside, compressed as a host would. */
async function kilobytesBeforeScreen(page: Page): Promise<number> {
  const arrived = await page.evaluate(() => {
    const [shown] = performance.getEntriesByName('shown');
    const resources = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return resources.filter(({ responseEnd }) => responseEnd < shown.startTime).map(({ name }) => name);
  });
  let bytes = 0;
  for (const url of new Set([pageUrl, ...arrived.filter((url) => url.startsWith(pageUrl))])) {
    const response = await fetch(url);
    const body = await response.arrayBuffer();
    if (!response.headers.get('Content-Type')?.startsWith('image/')) bytes += gzipSync(body).length;
  }
  return bytes / 1000;
}

measure('Start of a returning member', async () => {
  const emptyPage = await openPage({ path: 'about:blank' });
  const empty = await timeToScreen(emptyPage, await serveEmptyKitPage(), EMPTY_SCREEN);

  const page = await openPage({ member: await createSubscriber(), path: 'about:blank' });
  const start = await timeToScreen(page, '/', FIRST_SCREEN);
  return [
    { name: 'the first screen stands after', value: start, unit: 'ms', limit: 1500 },
    { name: 'an empty page of the UI kit stands after', value: empty, unit: 'ms' },
    { name: 'the first screen against the empty page', value: start / empty, unit: 'times', limit: 4.5 },
    { name: 'compressed files before it', value: await kilobytesBeforeScreen(page), unit: 'kB', limit: 500 },
  ];
});
