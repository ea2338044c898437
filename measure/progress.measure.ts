import { subDays } from 'date-fns';
import { openPage } from '../e2e/support/browser';
import { createMember } from '../e2e/support/members';
import { sampleWorkoutLog } from '../local-cloud/members/sample-logs';
import { toDayKey } from '../src/global/clock/days';
import { integerRange } from '../src/global/utils/lists';
import { measure, median, repeat } from './support/figures';

/** 500 logs a year, and steps for every day. */
function memberOf(years: number) {
  const yoga = { name: 'Yoga', category: 'yoga', collectionSlug: 'yoga', minutes: 20 };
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
  ReadableStreamDefaultReader.prototype.read = async function () {
    const chunk = await read.call(this);
    const isMonths = chunk.value instanceof Uint8Array && new TextDecoder().decode(chunk.value).includes('monthYear');
    if (isMonths && shown === '0') start = performance.now();
    return chunk;
  };
  addEventListener('click', () => (start = performance.now()), true);
  new MutationObserver(() => {
    const steps = document.querySelector<HTMLElement>('kv-progress-monthly .column:last-child [data-target]');
    if (!steps || steps.dataset.target === shown) return;
    shown = steps.dataset.target ?? '';
    if (start) requestAnimationFrame(() => setTimeout(() => performance.measure('figures', { start })));
  }).observe(document, { subtree: true, childList: true, attributeFilter: ['data-target'] });
}

async function timeHub(years: number) {
  const page = await openPage({ member: await memberOf(years), path: 'about:blank' });
  await page.addInitScript(timeFigures);
  async function nextTime() {
    const time = await page.waitForFunction(() => performance.getEntriesByName('figures')[0]?.duration);
    await page.evaluate(() => performance.clearMeasures('figures'));
    return time.jsonValue();
  }
  const arrivals = await repeat(3, async () => {
    await page.goto('/my-kavora');
    return nextTime();
  });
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
    { name: 'those of another month after a tap', value: month, unit: 'ms', limit: 100 },
    { name: 'three years against one', value: arrival / oneYear.arrival, unit: 'times', limit: 3 },
  ];
});
