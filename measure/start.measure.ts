/*
 * Measures how long the first screen takes to stand, in two situations. The first reloads it in an
 * open browser, in turns with an empty page of the UI kit that shows what the kit alone costs. The
 * second prepares a browser profile by visiting the application and then starts a new browser
 * process on it for each sample. Both also run with a slowed processor, and both take medians over
 * several rounds.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { onTestFinished } from 'vitest';
import { openPage } from '../e2e/support/browser';
import { createSubscriber } from '../e2e/support/members';
import { persistentCacheUrl } from '../e2e/support/network';
import { serveEmptyKitPage } from './support/empty-kit-page';
import { measure, median, repeat } from './support/figures';
import { markWhenShown, timeShown } from './support/first-frame';
import { enlargeContent } from './support/large-content';
import { type Start, timeInNewBrowser } from './support/new-browser';

/**
 * Asks for three things at once: no loading element directly in the body, a page that is not
 * marked invisible, and progress cards that are hydrated.
 */
const FIRST_SCREEN = 'body:not(:has(> kv-loading)) .ion-page:not(.ion-page-invisible) .feed kv-progress-cards.hydrated';
const EMPTY_SCREEN = 'ion-app.hydrated ion-content.hydrated';

const SLOW_PROCESSOR = 4;

/** What the screen's files took to send, pictures aside. */
const kilobytesBeforeScreen = (page: Page): Promise<number> =>
  page.evaluate(() => {
    // The mark has to exist already, so this may only be called after the screen was awaited.
    const [shown] = performance.getEntriesByName('shown');
    const files = [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')];
    // Counts what came from the page's own origin and had fully arrived before the mark. The sizes
    // are those of the compressed bodies, without headers.
    return (files as PerformanceResourceTiming[])
      .filter(({ name, responseEnd }) => name.startsWith(location.origin) && responseEnd < shown.startTime)
      .filter(({ name }) => !/\.(svg|png|jpe?g|mp4)$/.test(name))
      .reduce((sum, { encodedBodySize }) => sum + encodedBodySize / 1000, 0);
  });

measure('Reload of the first screen', async () => {
  const openings = [
    { page: await openPage({ path: 'about:blank' }), address: await serveEmptyKitPage(), selector: EMPTY_SCREEN },
    {
      page: await openPage({ member: await createSubscriber(), path: 'about:blank' }),
      address: '/',
      selector: FIRST_SCREEN,
    },
  ];
  for (const { page, selector } of openings) await page.addInitScript(markWhenShown, selector);
  const open = async ({ page, address }: (typeof openings)[number]) => {
    // Leaves the last document first, so that each opening begins from an empty page.
    await page.goto('about:blank');
    await page.goto(address);
    return timeShown(page);
  };
  // In turns, so that whatever else the machine does slows both.
  const both = async () => [await open(openings[0]), await open(openings[1])];
  // These three rounds fill the browser's cache and are thrown away.
  await repeat(3, both);
  const times = await repeat(11, both);
  // Every round gave a pair, so the first median is taken over the empty pages and the second over
  // the first screens.
  const [empty, start] = [0, 1].map((which) => median(times.map((pair) => pair[which])));

  const { page } = openings[1];
  const session = await page.context().newCDPSession(page);
  // The throttling stays on for this page, so the unslowed rounds have to be over by now. The file
  // sizes read below belong to the last slowed opening, which time does not alter.
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOW_PROCESSOR });
  const slow = median(await repeat(7, () => open(openings[1])));
  return [
    { name: 'it stands after', value: start, unit: 'ms', limit: 500 },
    { name: 'with the processor slowed fourfold', value: slow, unit: 'ms', limit: 3000, goal: 1400 },
    { name: 'an empty page of the UI kit stands after', value: empty, unit: 'ms' },
    { name: 'the first screen against the empty page', value: start / empty, unit: 'times', limit: 7, goal: 5 },
    { name: 'compressed files before it', value: await kilobytesBeforeScreen(page), unit: 'kB', limit: 500 },
  ];
});

/** A device of a member who has used the application, with service worker and the database's copy. */
async function returningMember(workouts?: number): Promise<Start> {
  const profile = await mkdtemp(join(tmpdir(), 'kavora-profile-'));
  // Registered right after the folder is made, so it is removed even if the preparation fails. The
  // retries help while a closing browser still writes to it.
  onTestFinished(() => rm(profile, { recursive: true, force: true, maxRetries: 3 }));
  const start = { profile, address: persistentCacheUrl, selector: FIRST_SCREEN };
  const member = await createSubscriber();
  const page = await openPage({ member, baseURL: persistentCacheUrl, profile, path: 'about:blank' });
  // This changes the downloads of this one page. The browsers started later on the profile run
  // without it.
  if (workouts) await enlargeContent(page, { workouts });
  await page.goto('/');
  await page.locator(FIRST_SCREEN).waitFor();
  // Two browser processes cannot share one profile, so this one has to be gone before the next
  // starts.
  await page.context().close();
  // The worker installs itself, and the browser keeps compiled code from the second visit on.
  await repeat(4, () => timeInNewBrowser({ ...start, settlesFor: 3000 }));
  return start;
}

measure('Start of a returning member, in a new browser', async () => {
  const samples = await returningMember();
  const thousand = await returningMember(1000);
  // Each round takes all three samples in turn, so that a busy spell of the machine touches them
  // alike.
  const times = await repeat(9, async () => ({
    here: await timeInNewBrowser(samples),
    slow: await timeInNewBrowser({ ...samples, slowness: SLOW_PROCESSOR }),
    thousand: await timeInNewBrowser(thousand),
  }));
  // The names stand in the order of the variables. The last median is reported only against the
  // first: 600 ms to 400 ms gives 1.5, which still holds.
  const [here, slow, large] = (['here', 'slow', 'thousand'] as const).map((which) =>
    median(times.map((one) => one[which])),
  );
  return [
    { name: 'the first screen stands after', value: here, unit: 'ms', limit: 600, goal: 350 },
    { name: 'with the processor slowed fourfold', value: slow, unit: 'ms', limit: 3000, goal: 1600 },
    { name: 'with a thousand workouts on the device', value: large / here, unit: 'times', limit: 1.5 },
  ];
});
