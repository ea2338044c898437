/*
 * Drives the pages for workouts, articles, video lessons, shared workouts and exercise previews as
 * a subscriber, and compares what they show with what is stored. Each test creates its own member,
 * so its logs start out empty. Firestore is used both to read what a page wrote and to change data
 * while that page is covered by another. Where the screen tells too little, a test reads the
 * application's state from globalThis.kv.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { leadTo } from './support/in-page';
import { createSubscriber, services } from './support/members';
import { playFor } from './support/play-for';

const RUNNERS = '/collections/mornings/runners-stretch';

/**
 * Covered pages stay in the document, so a bare tag could match several elements. The locator is
 * resolved anew at each use and therefore survives going back or reloading.
 */
const shown = (page: Page, tag: string) => page.locator(tag).filter({ visible: true }).last();

it('tells what a workout is like, previews its exercises, and remembers that it was played', async () => {
  const member = await createSubscriber();
  const page = await openPage({ member, path: RUNNERS });
  const workout = shown(page, 'kv-workout-page');
  await workout.getByRole('heading', { name: 'Stretches for Runners' }).waitFor();
  await workout.getByRole('button', { name: `${texts.DIFFICULTY} ${texts.BEGINNER}` }).waitFor();
  await workout.getByRole('button', { name: `${texts.EQUIPMENT} ${texts.FOAMROLLER}` }).waitFor();
  // count does not wait, so this relies on the heading and buttons above having been drawn
  // already.
  expect(await workout.locator('.last-log').count()).toBe(0);
  // The files load while the member reads.
  await page.waitForFunction(() => globalThis.kv?.workout?.slug === 'runners-stretch');
  const rows = workout.locator('kv-exercise-item');
  await expect.poll(() => rows.count()).toBe(6);

  await rows.first().hover();
  // The button stays down until the preview has appeared, which makes this a long press and not a
  // click. The preview must outlast the release, since it is closed by its own button.
  await page.mouse.down();
  const preview = page.locator('ion-modal.exercise-modal');
  await preview.getByText('Hip Flexor Stretch').first().waitFor();
  await page.mouse.up();
  await preview.getByRole('button', { name: texts.CLOSE }).click();
  await preview.waitFor({ state: 'detached' });

  await workout.getByRole('button', { name: texts.ADD_TO_FAVORITES }).click();
  await page.locator('ion-toast').getByText('Added to My Favorites').waitFor();
  await workout.getByRole('button', { name: texts.REMOVE_FROM_FAVORITES }).waitFor();

  // The page waits under the next one, while a log comes and goes elsewhere.
  const logs = services.firestore.collection(`users/${member.uid}/workoutLogs`);
  const lastCompleted = workout.getByText(`${texts.LAST_COMPLETED}: ${texts.TODAY}`);
  // The change is made only after the next page has appeared, so the workout page is covered when
  // the log comes or goes and has to be up to date on return.
  const returnAfter = async (change: () => Promise<unknown>) => {
    await workout.getByRole('link', { name: texts.SELECT_WORKOUT }).click();
    await page.locator('kv-time-select-page').waitFor();
    await change();
    await page.goBack();
  };
  await returnAfter(() => logs.doc('elsewhere').set({ slug: 'runners-stretch', timestampMillis: Date.now() }));
  await lastCompleted.waitFor();
  await returnAfter(() => logs.doc('elsewhere').delete());
  await lastCompleted.waitFor({ state: 'detached' });

  // The goto that follows loads the application again, so it starts with the installed clock.
  await page.clock.install();
  await page.goto(`${RUNNERS}/player/5`);
  await playFor(page, 50);
  // The log called elsewhere is already deleted, so the one counted here comes from the player.
  await expect.poll(async () => (await logs.get()).size).toBe(1);
  await page.goto(RUNNERS);
  await lastCompleted.waitFor();
});

it("asks how long a plan's workout is to last", async () => {
  const path = '/collections/leaner-beginner/leaner-beginner-steady-burn';
  const page = await openPage({ member: await createSubscriber(), path });
  await page.waitForFunction(() => globalThis.kv?.workout);
  await page.getByRole('button', { name: texts.SELECT_WORKOUT }).click();
  const choices = page.locator('ion-action-sheet button');
  await expect.poll(() => choices.allInnerTexts()).toEqual(['15 Minutes', '20 Minutes', '30 Minutes', texts.CANCEL]);
  // Counting starts at zero, so this picks "30 Minutes", the length expected in the state at the
  // end.
  await choices.nth(2).click();
  await page.waitForURL(`**${path}/music-select`);
  await page.waitForFunction(() => globalThis.kv?.isReady);
  await expect.poll(() => page.evaluate(() => globalThis.kv?.workout?.workoutLength)).toBe(30);
});

it('logs an article as read once a day', async () => {
  const member = await createSubscriber();
  const page = await openPage({ member, path: '/collections/nutrition-and-wellness/drinking-enough-water' });
  await page.locator('article h2').first().waitFor();
  await page.locator('kv-favorite-button').waitFor();
  const markAsRead = page.getByRole('button', { name: texts.MARK_AS_READ });
  // Two clicks in quick succession are to leave one log; the one-element arrays below match only
  // when there is exactly one document.
  await markAsRead.dblclick();

  const stored = async (name: string) =>
    (await services.firestore.collection(`users/${member.uid}/${name}`).get()).docs.map((entry) => entry.data());
  await expect.poll(() => stored('collectionWorkoutsCompleted')).toMatchObject([{ completed: true }]);
  await expect
    .poll(() => stored('learningLibraryLogs'))
    .toMatchObject([{ slug: 'drinking-enough-water', minutesCompleted: 3, logType: 'content' }]);

  // Whoever deletes the log may read it anew, also on the page that waited meanwhile.
  await leadTo(page, '/');
  await page.locator('kv-home-page').waitFor();
  const logs = await services.firestore.collection(`users/${member.uid}/learningLibraryLogs`).get();
  await Promise.all(logs.docs.map(({ ref }) => ref.delete()));
  await page.goBack();
  // Playwright clicks only an enabled button, so this waits until the page has noticed that the
  // log is gone.
  await markAsRead.click();
  await expect.poll(async () => (await stored('learningLibraryLogs')).length).toBe(1);

  await page.reload();
  await page.getByText(`${texts.LAST_VIEWED}: ${texts.TODAY}`).waitFor();
  // After the reload the page knows of today's reading only from the stored log.
  await expect.poll(() => markAsRead.isDisabled()).toBe(true);
});

it('opens a video lesson with the tap that logs it, once a day', async () => {
  const member = await createSubscriber();
  const path = '/collections/nutrition-and-wellness/build-a-balanced-plate';
  const page = await openPage({ member, path, viewport: { width: 1280, height: 800 } });
  await page.locator('kv-favorite-button').waitFor();
  // One tap has two effects: it opens the player and writes the log counted below.
  await page.getByRole('link', { name: texts.WATCH_VIDEO }).click();
  await page.locator('kv-learning-library-player-page video').waitFor();
  const logs = services.firestore.collection(`users/${member.uid}/learningLibraryLogs`);
  await expect.poll(async () => (await logs.get()).size).toBe(1);
  await page.goBack();
  await page.getByText(`${texts.LAST_VIEWED}: ${texts.TODAY}`).waitFor();
  // With today's log in place the link disappears, so a second tap cannot log the lesson again
  // that day.
  await page.getByRole('link', { name: texts.WATCH_VIDEO }).waitFor({ state: 'detached' });
});

it('offers another try when a shared workout could not be fetched, then a copy of it', async () => {
  const page = await openPage({ member: await createSubscriber(), path: '/custom' });
  await page.getByText(texts.NO_CUSTOM_WORKOUTS).waitFor();
  // The aborted request looks like a lost connection, while the rest of the page keeps working.
  await page.route('**/getCustomWorkout*', (request) => request.abort('internetdisconnected'));
  await page.locator('ion-router').evaluate((router: HTMLIonRouterElement) => router.push('/custom/-sample-sam-1'));
  const tryAgain = page.getByRole('button', { name: texts.TRY_AGAIN });
  await tryAgain.waitFor();
  // The block has to be lifted before the button is clicked, or the second attempt would fail like
  // the first.
  await page.unroute('**/getCustomWorkout*');
  await tryAgain.click();
  await page.locator('kv-custom-workout-modal').getByText(texts.SAVE_CUSTOM_WORKOUT, { exact: true }).waitFor();
});

it('leads from an exercise to a harder one and back, inside its window', async () => {
  const page = await openPage({ member: await createSubscriber(), path: '/collections/strength/push-up-ladder' });
  await page.locator('kv-exercise-item').first().click();
  // Resolves to the last visible preview, so the same locator follows the step to the harder
  // exercise and the way back.
  const preview = shown(page, 'ion-modal kv-exercise-preview-page');
  const close = preview.getByRole('button', { name: texts.CLOSE });
  await close.waitFor();
  await preview.locator('.variants button').last().click();
  // The slash before the name excludes clips whose names merely end in push-up.
  await expect.poll(() => preview.locator('video').getAttribute('src')).toMatch(/\/push-up\.mp4$/);
  // The inner preview offers a way back instead of a close button.
  await expect.poll(() => close.isVisible()).toBe(false);
  await preview.locator('ion-back-button').click();
  await expect.poll(() => preview.locator('video').getAttribute('src')).toMatch(/push-up-on-knee\.mp4$/);
  // Steps between exercises stay within the modal and must leave the page's address alone.
  expect(new URL(page.url()).pathname).toBe('/collections/strength/push-up-ladder');
});
