import type { Page } from 'playwright';
import { openPage } from '../e2e/support/browser';
import { createSubscriber } from '../e2e/support/members';
import { serveEmptyKitPage } from './support/empty-kit-page';
import { measure, median, repeat } from './support/figures';
import { markWhenShown, timeShown } from './support/first-frame';

const FIRST_SCREEN = 'body:not(:has(> kv-loading)) .ion-page:not(.ion-page-invisible) .feed kv-progress-cards.hydrated';
const EMPTY_SCREEN = 'ion-app.hydrated ion-content.hydrated';

/** The median milliseconds from opening an address to its screen, on a device that has been there before. */
async function timeToScreen(page: Page, address: string, selector: string): Promise<number> {
  await page.addInitScript(markWhenShown, selector);
  const openOnce = async () => {
    await page.goto('about:blank');
    await page.goto(address);
    return timeShown(page);
  };
  await repeat(2, openOnce);
  return median(await repeat(7, openOnce));
}

/** What the screen's files took to send, pictures aside. */
const kilobytesBeforeScreen = (page: Page): Promise<number> =>
  page.evaluate(() => {
    const [shown] = performance.getEntriesByName('shown');
    const files = [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')];
    return (files as PerformanceResourceTiming[])
      .filter(({ name, responseEnd }) => name.startsWith(location.origin) && responseEnd < shown.startTime)
      .filter(({ name }) => !/\.(svg|png|jpe?g|mp4)$/.test(name))
      .reduce((sum, { encodedBodySize }) => sum + encodedBodySize / 1000, 0);
  });

measure('Start of a returning member', async () => {
  const emptyPage = await openPage({ path: 'about:blank' });
  const empty = await timeToScreen(emptyPage, await serveEmptyKitPage(), EMPTY_SCREEN);

  const page = await openPage({ member: await createSubscriber(), path: 'about:blank' });
  const start = await timeToScreen(page, '/', FIRST_SCREEN);
  return [
    { name: 'the first screen stands after', value: start, unit: 'ms', limit: 1500 },
    { name: 'an empty page of the UI kit stands after', value: empty, unit: 'ms' },
    { name: 'the first screen against the empty page', value: start / empty, unit: 'times', limit: 7.5, goal: 5 },
    { name: 'compressed files before it', value: await kilobytesBeforeScreen(page), unit: 'kB', limit: 500 },
  ];
});
