import { afterAll, expect, it, vi } from 'vitest';
import { closeBrowser, openPage } from './support/browser';
import { activeSubscription, createMember, services } from './support/members';

afterAll(closeBrowser);

it.each([
  { seconds: 44, minutes: 0, isTicked: false },
  { seconds: 45, minutes: 1, isTicked: false },
  { seconds: 75, minutes: 1.5, isTicked: true },
])('a workout of $seconds seconds counts $minutes minutes', async ({ seconds, minutes, isTicked }) => {
  const member = await createMember({ userDoc: { currentAccountStatus: activeSubscription() } });
  const page = await openPage({ member });
  await page.clock.install();
  await page.goto('/collections/mornings/runners-stretch/player/5');
  await page.locator('#workout-play-button:not([disabled])').click();
  const played = () => page.evaluate(() => globalThis.kv!.totalTimeCompleted);
  while ((await played()) < seconds) await page.clock.runFor(1000);

  await page.locator('kv-workout-player-page ion-header ion-button').click();
  await page.clock.runFor(1000);
  await page.locator('ion-alert button').last().click();
  await page.clock.runFor(1000);
  await page.locator('kv-end-workout-page').waitFor();

  const read = async (collection: string) =>
    (await services.firestore.collection(`users/${member.uid}/${collection}`).get()).docs;
  if (minutes) await vi.waitFor(async () => expect(await read('workoutLogs')).toHaveLength(1), { timeout: 10_000 });
  const logs = await read('workoutLogs');
  expect(logs.map((log) => log.get('minutesCompleted'))).toEqual(minutes ? [minutes] : []);
  for (const log of logs) expect(log.get('id')).toBe(log.id);

  if (isTicked) await vi.waitFor(async () => expect(await read('collectionWorkoutsCompleted')).toHaveLength(1));
  const ticks = await read('collectionWorkoutsCompleted');
  expect(ticks.map((tick) => tick.get('workoutLogId'))).toEqual(isTicked ? [logs[0].id] : []);
});
