/*
 * Checks what pages show when the database falls silent and that they recover unaided once it
 * answers. Both tests seed workout logs, open a page, silence the database, wait for the failure
 * notice, then restore the connection without reloading.
 */
import { randomUUID } from 'node:crypto';
import { expect, it } from 'vitest';
import { openPage } from './support/browser';
import { createMember, createSubscriber } from './support/members';
import { persistentCacheUrl as baseURL, silenceDatabase } from './support/network';
import { createOrganization } from './support/organizations';

/**
 * Ages are counted back from now in days of 86,400,000 ms, so log(40) lies 3,456,000,000 ms in the
 * past.
 */
const log = (daysAgo: number, id: string = randomUUID()) => ({
  id,
  slug: 'core',
  type: 'strength' as const,
  logType: 'kvworkout' as const,
  minutesCompleted: 10,
  timestampMillis: Date.now() - daysAgo * 86_400_000,
});

it('a member’s report never takes the part of a period that the device has for all of it', async () => {
  const { admin, members, path } = await createOrganization({
    members: [{ firstName: 'Mia', lastName: 'Moss', workoutLogs: [log(0), log(40)] }],
  });
  const page = await openPage({ member: admin, baseURL, path: `${path}/members-report/${members[0].uid}` });
  const report = page.locator('kv-member-report-page');
  const showDays = (days: number) =>
    report.evaluate(
      (element, startDate) => {
        Object.assign(element, { dateRange: { startDate: new Date(startDate), endDate: new Date() } });
      },
      Date.now() - days * 86_400_000,
    );
  // One day takes in the log of today but not the one 40 days old, so the device now holds just
  // part of the longer period asked for next.
  await showDays(1);
  await expect.poll(() => report.locator('kv-workout-log-item').count()).toBe(1);

  const restore = await silenceDatabase(page);
  await showDays(60);
  await report.locator('kv-load-failed').first().waitFor();
  // Zero, not one: showing today's log alone would pass off a partial result as the whole 60 days.
  expect(await report.locator('kv-workout-log-item').count()).toBe(0);
  await restore();
  await expect.poll(() => report.locator('kv-workout-log-item').count()).toBe(2);
});

it('a shared log that had no network opens by itself once the database answers', async () => {
  const id = randomUUID();
  await createMember({ workoutLogs: [log(0, id)] });
  const page = await openPage({ member: await createSubscriber(), path: '/help' });
  // The application is loaded before the silence begins, and the log's page is first visited
  // during it.
  const restore = await silenceDatabase(page);
  await page.goto(`/group-workout/${id}`);
  const shared = page.locator('kv-add-workout-log-page');
  await shared.locator('kv-load-failed').waitFor();
  await restore();
  await shared.locator('kv-load-failed').waitFor({ state: 'detached' });
  await shared.locator('kv-workout-log-item').waitFor();
});
