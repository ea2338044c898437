/*
 * Measures how soon the progress hub and the workout summary show figures for members with a long
 * history. Scripts put into the page before the application loads note when data arrives, or when
 * a tap falls, and record a performance entry after the frame with the new figures. The Node side
 * sets off each change, waits for that entry and clears it before the next round. Medians of five
 * rounds are reported, and the hub is also compared between one and three years.
 */
import { subDays } from 'date-fns';
import { openPage } from '../e2e/support/browser';
import { fillIn } from '../e2e/support/fill-in';
import { createMember } from '../e2e/support/members';
import texts from '../local-cloud/content/uiTranslations.json';
import { sampleWorkoutLog } from '../local-cloud/members/sample-logs';
import { toDayKey } from '../src/global/clock/days';
import { integerRange } from '../src/global/utils/lists';
import { measure, median, repeat } from './support/figures';

/** 500 logs a year, and steps for every day. */
function memberOf(years: number) {
  const yoga = { name: 'Yoga', category: 'yoga', collectionSlug: 'yoga', minutes: 20 };
  // The logs are spread evenly with the newest first: logs 0 and 1 fall on today, log 2 on
  // yesterday, and log 499 lies 364 days back. Slugs are numbered, so no two logs of a member
  // share one.
  return createMember({
    workoutLogs: integerRange(0, years * 500 - 1).map((log) =>
      sampleWorkoutLog({ ...yoga, slug: `yoga-${log}`, daysAgo: Math.floor((log * 365) / 500) }),
    ),
    stepLogs: integerRange(0, years * 365 - 1).map((daysAgo) => ({
      stepDay: toDayKey(subDays(new Date(), daysAgo)),
      stepCount: 8000 + daysAgo,
      distanceMeters: 6000,
      source: 'fitbit',
      lastSyncTimestampMillis: Date.now(),
    })),
  });
}

/** Runs in the page: measures from the last bytes of the months, or from a tap, to the frame with other figures. */
function timeFigures() {
  let start = 0;
  let shown = '0';
  const { read } = ReadableStreamDefaultReader.prototype;
  // Wrapping the prototype's method reaches readers that the application creates later. The
  // original needs the reader as its receiver, and the chunk is handed on unchanged.
  ReadableStreamDefaultReader.prototype.read = async function () {
    const chunk = await read.call(this);
    // The last read of a stream has no value, hence the check of its type before decoding.
    const isMonths = chunk.value instanceof Uint8Array && new TextDecoder().decode(chunk.value).includes('monthYear');
    // Until a figure other than 0 has been shown, a further piece with months moves the start on,
    // so the last one counts. After that only taps set it.
    if (isMonths && shown === '0') start = performance.now();
    return chunk;
  };
  // Listening in the capture phase sets the start before handlers on the tapped element do their
  // work.
  addEventListener('click', () => (start = performance.now()), true);
  new MutationObserver(() => {
    const steps = document.querySelector<HTMLElement>('kv-progress-monthly .column:last-child [data-target]');
    // The initial 0 is no result, so it is passed over. A month with the same figure as the one
    // before would give no measure either.
    if (!steps || steps.dataset.target === shown) return;
    shown = steps.dataset.target ?? '';
    // The callback runs before the frame is painted and the timeout after it, so the frame's own
    // work is included.
    if (start) requestAnimationFrame(() => setTimeout(() => performance.measure('figures', { start })));
  }).observe(document, { subtree: true, childList: true, attributeFilter: ['data-target'] });
}

async function timeHub(years: number) {
  // The page starts out blank because an init script takes effect only in documents that are
  // loaded after it was added.
  const page = await openPage({ member: await memberOf(years), path: 'about:blank' });
  await page.addInitScript(timeFigures);
  async function nextTime() {
    const time = await page.waitForFunction(() => performance.getEntriesByName('figures')[0]?.duration);
    // Without this the next round would find the old entry at once and return its duration again.
    await page.evaluate(() => performance.clearMeasures('figures'));
    return time.jsonValue();
  }
  // Each visit loads a new document, in which the script starts over with no figure shown.
  const arrivals = await repeat(5, async () => {
    await page.goto('/my-kavora');
    return nextTime();
  });
  // These rounds stay in the document of the last visit, so each tap is compared with the figures
  // that the round before left behind.
  const months = await repeat(5, async () => {
    await page.locator('kv-calendar .active').first().waitFor();
    await page.locator('kv-calendar ion-button').first().click();
    return nextTime();
  });
  await page.close();
  return { arrival: median(arrivals), month: median(months) };
}

measure('The progress hub, with three years of history', async () => {
  const oneYear = await timeHub(1);
  const { arrival, month } = await timeHub(3);
  return [
    { name: 'figures stand after their data has arrived', value: arrival, unit: 'ms', limit: 500 },
    { name: 'those of another month after a tap', value: month, unit: 'ms', limit: 150, goal: 100 },
    { name: 'three years against one', value: arrival / oneYear.arrival, unit: 'times', limit: 3 },
  ];
});

/** Runs in the page: measures from the last bytes of the answers to the frame with the summary's figures. */
function timeSummaries() {
  let start = 0;
  let shown: Element | null = null;
  const { read } = ReadableStreamDefaultReader.prototype;
  ReadableStreamDefaultReader.prototype.read = async function () {
    const chunk = await read.call(this);
    // An answer is whole with its token, and an empty one has nothing else.
    if (chunk.value instanceof Uint8Array && /documentChange|resumeToken/.test(new TextDecoder().decode(chunk.value))) {
      start = performance.now();
    }
    return chunk;
  };
  new MutationObserver(() => {
    const figure = document.querySelector('kv-user-summary-card [data-target]');
    // Here a new element counts as the change, not a new number, so two ranges with equal totals
    // are still told apart.
    if (!figure || figure === shown) return;
    shown = figure;
    // Keeps the start as it is now, since an answer that arrives before the timeout would move it.
    const arrival = { start };
    requestAnimationFrame(() => setTimeout(() => performance.measure('summary', arrival)));
  }).observe(document, { subtree: true, childList: true, attributeFilter: ['data-target'] });
}

measure('The summary of workouts, with three years of history', async () => {
  const page = await openPage({ member: await memberOf(3), path: 'about:blank' });
  await page.addInitScript(timeSummaries);
  await page.goto('/my-kavora/workouts-summary');
  const nextTime = async () =>
    (await page.waitForFunction(() => performance.getEntriesByName('summary')[0]?.duration)).jsonValue();
  // The first summary belongs to the opening of the page and is waited for, but not counted.
  await nextTime();
  let end = new Date();
  const ranges = await repeat(5, async () => {
    // Each range covers thirty days, both ends included, and ends 60 days before the last one, so
    // none overlap. The fifth reaches from 329 to 300 days ago, well within the three years of
    // logs.
    end = subDays(end, 60);
    await page.evaluate(() => performance.clearMeasures('summary'));
    await page.locator('ion-header').getByRole('button', { name: texts.CHANGE_DATE_RANGE }).click();
    await page.getByRole('button', { name: texts.CUSTOM_DATE_RANGE }).click();
    await fillIn(page.getByLabel(texts.START_DATE), toDayKey(subDays(end, 29)));
    await fillIn(page.getByLabel(texts.END_DATE), toDayKey(end));
    await page.getByRole('button', { name: texts.SAVE }).click();
    return nextTime();
  });
  return [
    { name: 'another thirty days stand after their data', value: median(ranges), unit: 'ms', limit: 150, goal: 100 },
  ];
});
