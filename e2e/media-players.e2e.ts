/*
 * Plays a studio class, a meditation and a lesson under a faked clock and checks what reaches the
 * member's collections in Firestore. A test opens the app with the clock already in place, lets
 * minutes pass at once, ends the player and then polls the database, since a log may arrive after
 * the end page. The played time is kept apart from pauses, doubled endings and cancelled ones,
 * which must not change the log. Two tests differ: one stops at the subscription dialog, the other
 * ends all three players offline and waits for the network to return.
 */
import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage, type PageOptions } from './support/browser';
import { memberArrived } from './support/in-page';
import { createMember, createSubscriber, services, type TestMember } from './support/members';

/** Two minutes in every log, with room for the real seconds of a busy machine. */
const TWO_MINUTES = 106_000;

/**
 * The clock has to be installed before the app's scripts start, so the first address is a plain
 * file of the same origin and the app is loaded only afterwards. The options are spread last: a
 * path among them would replace the manifest.
 */
async function visit(path: string, options: PageOptions): Promise<Page> {
  const page = await openPage({ path: '/manifest.json', ...options });
  await page.clock.install();
  await page.goto(path);
  return page;
}

/**
 * The exact match keeps a short label from also finding buttons whose longer names contain it.
 */
const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });

/** By keyboard, for which controls that have faded away come back. A key doesn't wait until there is something to play. */
async function press(within: Page | Locator, name: string) {
  await expect.poll(() => button(within, name).isEnabled()).toBe(true);
  // Any key brings them back first, and with them the focus to where it was: a frame later, until which keys are lost.
  const page = button(within, name).page();
  await page.keyboard.press('Shift');
  // Resolves with the next animation frame, which comes by itself because an installed clock goes
  // on running.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  await button(within, name).press('Space');
}

/**
 * Reads past the browser, so it works whatever state the page is in. A collection without
 * documents gives an empty array.
 */
const stored = async ({ uid }: TestMember, collection: string) =>
  (await services.firestore.collection(`users/${uid}/${collection}`).get()).docs.map((found) => found.data());

/** Plays for two minutes, then pauses for one. */
async function playAndPause(page: Page) {
  // The pause button stands there only while something plays, so the clock isn't moved on before
  // playback has begun.
  await button(page, texts.PAUSE).waitFor();
  // These are 106 seconds, 14 short of two minutes. The real seconds before the pause come on top,
  // and the logs are still expected to say 2.
  await page.clock.runFor(TWO_MINUTES);
  await press(page, texts.PAUSE);
  await button(page, texts.PLAY).waitFor();
  // Now 166 seconds have gone by on the clock, of which a log may count only the part before the
  // pause.
  await page.clock.runFor(60_000);
}

it('a class is found in the studio, played with subtitles, and logged once', async () => {
  const member = await createSubscriber();
  const page = await visit('/studio-workouts', { member });
  const cardNames = (within: Locator) => within.locator('kv-workout-card .label').allTextContents();
  const landing = page.locator('kv-studio-all-page');
  await expect.poll(() => landing.locator('kv-scrollable-row').count()).toBe(3);
  await landing.getByRole('link', { name: texts.VIEW_ALL }).first().click();
  const collection = page.locator('kv-studio-collection-page');
  await expect.poll(() => cardNames(collection)).toContain('Core on the Mat');
  await collection.getByRole('link', { name: 'Strong Start' }).click();

  const recommended = page.locator('kv-studio-page kv-recommended-workouts');
  await expect.poll(() => cardNames(recommended)).toContain('Latin Dance');
  // Comes after the check for another class, as a list that is still empty would pass this one at
  // once.
  await expect.poll(() => cardNames(recommended)).not.toContain('Strong Start');
  // The player's element may not be registered before a class is started, so its code isn't loaded
  // for mere browsing.
  expect(await page.evaluate(() => customElements.get('media-player'))).toBeUndefined();
  await page.locator('kv-studio-page ion-footer').getByText(texts.SELECT_WORKOUT).click();

  await page.locator('media-player[data-playing]').waitFor();
  // The keys work before anything was tapped.
  await page.locator('media-player:focus').waitFor();
  // The class is already playing, so the first press pauses and the second plays on. The order
  // matters: playAndPause needs a running player.
  for (const state of ['[data-paused]', '[data-playing]']) {
    await page.keyboard.press('Space');
    await page.locator(`media-player${state}`).waitFor();
  }
  await playAndPause(page);
  // The faked clock doesn't move the video itself, so it is put to a second at which a subtitle is
  // due. It is paused and stays there, and the same moment then shows the other language.
  await page.locator('media-player video').evaluate((video: HTMLVideoElement) => (video.currentTime = 2));
  await page.locator('media-captions').getByText('Welcome').waitFor();
  await press(page, texts.SUBTITLES);
  await page.locator('kv-language').getByText('Deutsch').click();
  await page.locator('media-captions').getByText('Willkommen').waitFor();

  // The video runs out while the member is asked.
  await button(page, texts.END_WORKOUT).click();
  await page.getByText(texts.CONFIRM_END_WORKOUT).waitFor();
  // Half a second before its end the video plays on beneath the question. It ends without an
  // answer, so the alert must go away by itself and the workout may be logged only once.
  await page.locator('media-player video').evaluate((video: HTMLVideoElement) => {
    video.currentTime = video.duration - 0.5;
    return video.play();
  });
  await page.locator('kv-end-workout-page').getByText('Strong Start').waitFor();
  await page.locator('ion-alert').waitFor({ state: 'detached' });
  await button(page, texts.INVITE_COMPANION).waitFor();
  await expect.poll(() => stored(member, 'workoutLogs')).toHaveLength(1);
  const logs = await stored(member, 'workoutLogs');
  expect(logs).toMatchObject([
    { slug: 'strong-start-with-bram', collectionSlug: 'studio-strength', logType: 'studio', minutesCompleted: 2 },
  ]);
  // The completion has to point at the very log that was read above.
  await expect
    .poll(() => stored(member, 'collectionWorkoutsCompleted'))
    .toMatchObject([{ completed: true, workoutLogId: logs[0].id }]);

  // The class was played through another collection, yet its last completion has to show here too.
  await page.goto('/studio-workouts/recommended-studio/strong-start-with-bram');
  await page.getByText(`${texts.LAST_COMPLETED}: `).waitFor();
  await page.locator('kv-studio-page ion-back-button').click();
  await page.waitForURL('**/studio-workouts');
});

it('a class asks a member without access to subscribe', async () => {
  const path = '/studio-workouts/studio/latin-dance-class';
  const page = await visit(path, { member: await createMember(), viewport: { width: 1280, height: 800 } });
  await button(page.locator('kv-scroll-away-content'), texts.SELECT_WORKOUT).click();
  // Waited for first, because the address would also be unchanged before the tap had any effect.
  await page.locator('ion-modal ion-nav').waitFor();
  expect(page.url()).toMatch(new RegExp(`${path}$`));
});

it('a meditation counts what was heard, stays paused after a cancel, and is logged once', async () => {
  const member = await createSubscriber();
  const page = await visit('/collections/mindfulness-and-meditations/body-scan', { member });
  await page.locator('kv-workout-page ion-footer ion-button').click();
  await playAndPause(page);
  await press(page, texts.PLAY);
  await button(page, texts.PAUSE).waitFor();
  await button(page, texts.END_WORKOUT_SM).click();
  await button(page, texts.CANCEL).click();
  await page.locator('ion-alert').waitFor({ state: 'detached' });
  // The meditation was playing when the end was asked for. The play button after the cancel shows
  // that it was paused and hasn't started again.
  await button(page, texts.PLAY).waitFor();
  await button(page, texts.END_WORKOUT_SM).click();
  await button(page, texts.END_MEDITATION).click();

  const end = page.locator('kv-end-meditation-page');
  await end.getByText(texts.I_JUST_COMPLETED).waitFor();
  await button(end, texts.INVITE_COMPANION).waitFor();
  // An array matches only with the same length, so a second log would fail here as well.
  await expect
    .poll(() => stored(member, 'workoutLogs'))
    .toMatchObject([{ slug: 'body-scan', type: 'meditation', minutesCompleted: 2 }]);
  await expect.poll(() => stored(member, 'collectionWorkoutsCompleted')).toHaveLength(1);
});

it('a lesson counts what was watched, is logged once, and leads to the next', async () => {
  const member = await createSubscriber();
  const player = '/collections/nutrition-and-wellness/build-a-balanced-plate/learning-library-player';
  const page = await visit(player, { member });
  const end = page.locator('kv-end-learning-library-page');
  // The lesson is started by hand, as playAndPause begins by waiting for the pause button.
  await press(page, texts.PLAY);
  await playAndPause(page);
  // Both events fire in one go, so the second arrives before any saving begun by the first can
  // have finished. One log must come of it.
  await page.locator('video').evaluate((video) => {
    video.dispatchEvent(new Event('ended'));
    video.dispatchEvent(new Event('ended'));
  });
  await end.getByText(texts.JUST_WATCHED).waitFor();
  await expect
    .poll(() => stored(member, 'learningLibraryLogs'))
    .toMatchObject([{ slug: 'build-a-balanced-plate', logType: 'content', minutesCompleted: 2 }]);
  await end.getByRole('link', { name: texts.UP_NEXT }).click();
  await page.locator('kv-workout-page').getByRole('heading', { name: 'Drinking Enough Water' }).waitFor();
});

it('without a network all three still end, and the class is logged when it is back', async () => {
  const member = await createSubscriber();
  const page = await visit('/studio-workouts', { member, serviceWorkers: 'allow' });
  // Goes through the app's router and loads no new document, so the running app is kept while the
  // network is gone.
  const open = (path: string) => page.evaluate((to) => document.querySelector('ion-router')?.push(to), path);
  // Or the next page would start from a stored state without access, and its button lead to the paywall.
  await memberArrived(page);
  // Once a worker is active, the page loaded next is under its control from the start.
  await page.evaluate(() => navigator.serviceWorker.ready);
  await page.goto('/studio-workouts/studio/latin-dance-class');
  await page.getByText(texts.SELECT_WORKOUT).click();
  await page.locator('media-player[data-playing]').waitFor();
  // 35 seconds are enough for a log, which is expected to say one minute.
  await page.clock.runFor(35_000);
  // The last of the content: without it the lesson would have no name.
  await page.waitForFunction('kvApi.learningLibrary?.data.length');
  await page.context().setOffline(true);
  await press(page, texts.END_WORKOUT);
  await button(page.locator('ion-alert'), texts.END_WORKOUT).click();
  await page.locator('kv-end-workout-page').getByText('Latin Dance').waitFor();
  await page.clock.runFor(4000);
  await page.getByText(texts.LOG_PENDING).waitFor();

  await open('/collections/mindfulness-and-meditations/body-scan/meditation-player');
  // Ended right after opening, with nothing to speak of heard, so the end page only speaks of a
  // visit.
  await button(page, texts.END_WORKOUT_SM).click();
  await button(page, texts.END_MEDITATION).click();
  await page.locator('kv-end-meditation-page').getByText(texts.JUST_VISITING).waitFor();
  // Counted once the end page is there. Before that, zero would prove nothing.
  expect(await button(page, texts.INVITE_COMPANION).count()).toBe(0);

  await open('/collections/nutrition-and-wellness/snacks-that-last/learning-library-player');
  await press(page, texts.END_WORKOUT_SM);
  await page.locator('kv-end-learning-library-page').getByText('Snacks That Last').waitFor();

  await page.context().setOffline(false);
  // The class is the single entry expected here: the meditation that was ended at once adds none.
  await expect
    .poll(() => stored(member, 'workoutLogs'))
    .toMatchObject([{ collectionSlug: 'studio', minutesCompleted: 1 }]);
});
