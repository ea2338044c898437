/*
 * Measures what one second of a playing workout costs the page's main thread. It opens the player,
 * starts the workout and waits until the completed time moves, then reads the browser's running
 * totals before and after each of fifteen one-second sleeps. The median of the differences becomes
 * the figure.
 */
import { expect } from 'vitest';
import { openPage } from '../e2e/support/browser';
import { createSubscriber } from '../e2e/support/members';
import { sleep } from '../src/global/utils/sleep';
import { measure, median, repeat } from './support/figures';

const SECONDS = 15;

measure('A played second', async () => {
  const member = await createSubscriber();
  const page = await openPage({ member, path: '/collections/mornings/runners-stretch/player/5' });
  const secondsPlayed = () => page.evaluate(() => globalThis.kv!.totalTimeCompleted);
  await page.locator('#workout-play-button:not([disabled])').click();
  await expect.poll(secondsPlayed).toBeGreaterThan(1);

  const devTools = await page.context().newCDPSession(page);
  // The main thread's processor time, without the turns of other programs.
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const spentSoFar = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return Object.fromEntries(metrics.map(({ name, value }) => [name, value]));
  };

  const playedBefore = await secondsPlayed();
  const seconds = await repeat(SECONDS, async () => {
    const before = await spentSoFar();
    await sleep(1000);
    return { before, after: await spentSoFar() };
  });
  // A workout that stood still would cost little and look fast, so more than 7.5 completed seconds
  // have to be added.
  expect((await secondsPlayed()) - playedBefore, 'the workout went on').toBeGreaterThan(SECONDS / 2);

  // The durations are running totals in seconds: 1.250 before and 1.253 after give 3 ms.
  const cost = (metric: string) => median(seconds.map(({ before, after }) => (after[metric] - before[metric]) * 1000));
  return [
    { name: 'script', value: cost('ScriptDuration'), unit: 'ms', limit: 4 },
    { name: 'the whole main thread, with video and animations', value: cost('TaskDuration'), unit: 'ms' },
  ];
});
