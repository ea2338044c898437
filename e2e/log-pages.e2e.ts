/*
 * Follows a member's activity log through the browser: an activity logged by hand, the list of
 * logs, a log taken over from someone else, and the year in review. Each journey makes a member
 * whose stored data give known figures, opens the app as that member, and compares the screen or
 * Firestore with what should follow from them. Shared pictures are downloaded and then examined
 * back in the page, where the browser can decode them.
 */
import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import type { WorkoutLog } from '../src/global/workout-logs/workout-log';
import { accessibilityFaults } from './support/accessibility';
import { openPage } from './support/browser';
import { fillIn } from './support/fill-in';
import { tapTwice } from './support/gestures';
import { createMember, services, type TestMember } from './support/members';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();

/**
 * The order is that of the random ids, not of time, so callers should not rely on it.
 */
const storedLogs = async ({ uid }: TestMember) =>
  (await services.firestore.collection(`users/${uid}/workoutLogs`).get()).docs.map((log) => log.data());

/**
 * The 99 calories mark a log put there by a test: the page's own reckoning gives 136, 164 or 170
 * in these journeys.
 */
const walk = (timestampMillis: number): WorkoutLog => ({
  id: randomUUID(),
  type: 'external-activity',
  logType: 'external-activity',
  activityKey: 'walking',
  name: 'Walking',
  minutesCompleted: 30,
  calories: 99,
  timestampMillis,
});

/** Keeps December's prompt away. */
const meta = { lastShareYearInReviewAsked: new Date().getFullYear() };

/** Taps the share modal's button, and tells the saved picture's size and whether it has white words on it. */
async function sharedPicture(page: Page) {
  const share = page.locator('kv-share-svg-modal').getByRole('button', { name: texts.SHARE });
  const [download] = await Promise.all([page.waitForEvent('download'), share.click()]);
  await page.locator('ion-loading').waitFor({ state: 'detached' });
  return page.evaluate(
    async (base64) => {
      // Before decoding ends there may be no size to read and nothing to draw, hence the wait.
      const picture = Object.assign(new Image(), { src: `data:image/png;base64,${base64}` });
      await picture.decode();
      const { width, height } = picture;
      const canvas = new OffscreenCanvas(width, height).getContext('2d')!;
      canvas.drawImage(picture, 0, 0);
      const { data } = canvas.getImageData(0, 0, width, height);
      // data[3] is the alpha of the top left pixel. Seen as 32-bit numbers each pixel is one
      // entry, and 0xffffffff has all four channels at 255, an opaque white, whatever the byte
      // order.
      return { width, height, isOpaque: data[3] === 255, hasWords: new Uint32Array(data.buffer).includes(0xffffffff) };
    },
    await readFile(await download.path(), 'base64'),
  );
}

it('an activity is logged by hand, and as the tenth session it is celebrated', async () => {
  // Nine stored logs make the one saved by hand the tenth.
  const member = await createMember({
    workoutLogs: Array.from({ length: 9 }, (_, index) => walk(1_000_000 + index)),
    userDoc: { meta, profile: { weightInLbs: 150 } },
  });
  const page = await openPage({ member, path: '/my-kavora' });
  await button(page, texts.LOG_ACTIVITY).click();
  const choose = page.locator('kv-log-external-activity-choose');
  await expect.poll(() => choose.locator('ion-item').count()).toBe(105);
  await expect.poll(() => choose.locator('.kv-activity-log-icon').count()).toBe(12);

  await choose.getByRole('searchbox').fill('Moon hopping');
  await button(page, texts.ACTIVITY_NOT_FOUND).click();
  const details = page.locator('kv-log-external-activity-details');
  await expect.poll(() => details.getByLabel(texts.ACTIVITY_NAME).inputValue()).toBe('Moon hopping');
  await fillIn(details.getByLabel(texts.NOTES), 'Low gravity');
  // After typing, going back asks first, so Discard is needed to return to the choice.
  await details.getByRole('button', { name: texts.GO_BACK }).click();
  await button(page, texts.DISCARD).click();
  await details.waitFor({ state: 'detached' });
  await choose.getByRole('searchbox').fill('walk');
  await button(page, texts.walking).click();

  const calories = () => details.getByLabel('Calories').inputValue();
  await fillIn(details.getByLabel(texts.DURATION), 'half an hour');
  await expect.poll(() => button(page, texts.SAVE).isDisabled()).toBe(true);
  // Unlike words, too large a number leaves Save enabled and is answered on saving with the limit
  // of 1,440 minutes, which is 24 × 60.
  await fillIn(details.getByLabel(texts.DURATION), '3030');
  await button(page, texts.SAVE).click();
  await details.getByText('1,440').waitFor();
  await fillIn(details.getByLabel(texts.DURATION), '30');
  await expect.poll(calories).toBe('136');
  // A figure typed by hand gives way when the intensity changes: 500 becomes 170, above the 136 of
  // the first setting.
  await fillIn(details.getByLabel('Calories'), '500');
  await details.locator('ion-select').click();
  await page.getByRole('radio', { name: texts.HIGH }).click();
  await expect.poll(calories).toBe('170');
  await page.locator('ion-popover').waitFor({ state: 'detached' });
  // A double tap must store one log; the list checked next has to have exactly one entry.
  await tapTwice(button(page, texts.SAVE));

  await expect
    .poll(async () => (await storedLogs(member)).filter(({ calories }) => calories !== 99))
    .toMatchObject([
      { logType: 'external-activity', activityKey: 'walking', minutesCompleted: 30, calories: 170, note: null },
    ]);
  const shield = page.locator('#congrats-badge');
  // The shield may be there before it can be seen, so its opacity is awaited too. getComputedStyle
  // gives it as a string.
  await expect
    .poll(() => shield.evaluate((badge) => [badge.textContent, getComputedStyle(badge).opacity]))
    .toEqual(['10', '1']);
  // It would lie over the shield.
  await page.locator('kv-logged-activity-toast').waitFor({ state: 'detached' });
  await button(page, texts.SHARE).click();
  expect(await sharedPicture(page)).toEqual({ width: 1080, height: 1080, isOpaque: true, hasWords: true });
  await page.locator('kv-share-svg-modal ion-segment-button').first().click();
  expect(await sharedPicture(page)).toEqual({ width: 1080, height: 1920, isOpaque: true, hasWords: true });
});

it('the list of logs reads on after a failure, and follows notes and deletions', async () => {
  // Two more than the first load of 100. After one deletion 99 rows remain on show of 101 stored
  // logs, and reading on adds the last two: 99 + 2 = 101.
  const member = await createMember({ workoutLogs: Array.from({ length: 102 }, (_, index) => walk(1000 + index)) });
  const page = await openPage({ member, path: '/my-kavora/workout-log' });
  const list = page.locator('kv-workout-log-page');
  const rows = list.locator('kv-workout-log-item', { hasText: texts.walking });
  await expect.poll(() => rows.count()).toBe(100);

  await rows.first().click();
  await button(page, texts.ADD_NOTE).click();
  await page.locator('kv-workout-note textarea').fill('Up to the last word');
  await button(page, texts.SAVE).click();
  await rows.first().getByText('Up to the last word').click();
  await button(page, texts.EDIT_NOTE).click();
  await expect.poll(() => page.locator('kv-workout-note textarea').inputValue()).toBe('Up to the last word');
  await page.locator('kv-workout-note').getByRole('button', { name: texts.CANCEL }).click();
  // flatMap drops logs without a note, so this also shows that no other log got one.
  await expect
    .poll(async () => (await storedLogs(member)).flatMap(({ note }) => note ?? []))
    .toEqual(['Up to the last word']);

  await rows.nth(1).click();
  await button(page, texts.DELETE_WORKOUT).click();
  await expect.poll(() => rows.count()).toBe(99);
  await expect.poll(() => storedLogs(member)).toHaveLength(101);

  // Journeys run without the service worker, which would hold the notice's code.
  await page.evaluate(async () => {
    const notice = document.body.appendChild(document.createElement('kv-load-failed'));
    // componentOnReady resolves once the component has loaded, so the notice can appear offline.
    await (notice as unknown as { componentOnReady(): Promise<unknown> }).componentOnReady();
    notice.remove();
  });
  await page.context().setOffline(true);
  await rows.last().scrollIntoViewIfNeeded();
  await list.getByText(texts.LOAD_FAILED).waitFor();
  await page.context().setOffline(false);
  await expect
    .poll(async () => {
      // Pressed anew in each round, as a try may fail again just after the network is back. With
      // no notice on show `?.` does nothing.
      await list.locator('kv-load-failed ion-button').evaluateAll((again: HTMLElement[]) => again[0]?.click());
      return rows.count();
    })
    .toBe(101);
  await expect.poll(() => list.locator('ion-infinite-scroll').count()).toBe(0);
});

it('a shared log is taken over once, with the calories of who takes it, and keeps what they write on it', async () => {
  const shared = { ...walk(Date.now()), note: 'Theirs' };
  await createMember({ workoutLogs: [shared] });
  const member = await createMember({ userDoc: { meta, profile: { weightInLbs: 180 } } });
  const page = await openPage({ member, path: '/group-workout/nothing' });
  await page.getByText(texts.ERROR_LOADING_LOG).waitFor();
  // The first round copies the log with its note and reckons 164 calories for 180 lb instead of
  // the 99. The note is then changed to Mine, and the second round must still find one log, with
  // that note.
  for (const note of ['Theirs', 'Mine']) {
    await page.goto(`/group-workout/${shared.id}`);
    await button(page, texts.ADD_TO_MY_LOG).click();
    await page.locator('kv-logged-activity-toast').getByText('30 minutes of Walking').waitFor();
    expect(new URL(page.url()).pathname).toBe('/my-kavora');
    await expect.poll(() => storedLogs(member)).toMatchObject([{ id: shared.id, calories: 164, note }]);
    await services.firestore.doc(`users/${member.uid}/workoutLogs/${shared.id}`).update({ note: 'Mine' });
  }
});

it('the year in review shows the cards that the member has figures for', async () => {
  const december = new Date(2020, 11, 20, 12);
  // The first log falls on the first moment of 2020, the second an hour before it, so one session
  // of 30 minutes counts.
  const member = await createMember({
    workoutLogs: [walk(new Date(2020, 0, 1).getTime()), walk(new Date(2019, 11, 31, 23).getTime())],
    stepLogs: [
      {
        stepDay: '2020-12-31',
        stepCount: 1_234_567,
        distanceMeters: 5_000_000,
        source: 'apple-health',
        lastSyncTimestampMillis: 0,
      },
    ],
    userDoc: { meta, profile: { distanceUnit: 'kilometers' } },
  });
  const change = (fields: object) => services.firestore.doc(`users/${member.uid}`).set(fields, { merge: true });
  // The manifest has the app's origin but does not start the app, so the clock can be set to
  // December 2020 before the app's code runs.
  const page = await openPage({ member, path: '/manifest.json' });
  await page.clock.setSystemTime(december);
  await page.goto('/my-kavora');
  const review = page.locator('kv-year-in-review-page');
  const offer = page.getByText(texts.SEE_MY_YEAR_IN_REVIEW.replace('%{year}', '2020'));
  const words = () => review.locator('text').allTextContents();
  const tap = (name: string) => review.getByRole('button', { name, exact: true }).click();

  await offer.click();
  await expect.poll(words).toEqual(expect.arrayContaining(['2020', '1', '30']));
  // Written while the review is open: without a streak or a step source two cards are left, and
  // Next on the second closes it.
  await change({ allTimeStats: { workoutStreakWeeks: 0 } });
  await expect.poll(() => review.locator('.pages ion-button').count()).toBe(2);
  await tap(texts.NEXT);
  await expect.poll(words).toContain(texts.TOP_CATEGORY);
  await tap(texts.NEXT);
  await review.waitFor({ state: 'detached' });

  // Now the steps and the streak have cards as well. 5,000,000 metres read as 5,000 kilometres,
  // and the step count of the 31st is included though the page's clock says the 20th.
  await change({ account: { stepSource: 'apple-health' }, allTimeStats: { workoutStreakWeeks: 7 } });
  await offer.click();
  await tap(texts.CELEBRATE_YOUR_JOURNEY);
  await expect.poll(words).toEqual(expect.arrayContaining(['5,000', '1,234,567', '96.2']));
  await tap(texts.CHEERS_TO_PROGRESS);
  await expect.poll(words).toContain('7');
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);
  await tap(texts.SHARE);
  expect(await sharedPicture(page)).toEqual({ width: 1080, height: 1920, isOpaque: true, hasWords: true });
  await page.locator('kv-share-svg-modal').getByRole('button', { name: texts.CLOSE }).click();
  await tap(texts.SHARE_YEAR_IN_REVIEW);
  await tap(texts.GO_BACK);
  await review.waitFor({ state: 'detached' });
});
