/*
 * Follows a subscriber through collections: the month's challenge with its days and ticks, the
 * rows of the home feed, and the children's collection with its video. The tests read the sample
 * content and create a fresh subscriber each, so ticks and choices don't carry over. The first
 * test depends on its order: a tick is stored and the clock set before the application loads, and
 * each later count of ticks builds on the one before.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { monthIndexOfSlug } from '../src/global/workouts/slugs';
import { openPage } from './support/browser';
import { holdUntil } from './support/gestures';
import { createSubscriber, services } from './support/members';

const pathOf = (page: Page) => new URL(page.url()).pathname;

/** The sample content has one challenge with an item for every day: that of the month in which the cloud began. */
async function monthChallenge() {
  const { docs } = await services.firestore.collection('collections').where('collectionType', '==', 'challenge').get();
  // No month has fewer than 28 days, so the length tells the month's challenge from shorter ones.
  const challenge = docs.find((found) => found.get('collectionItems').length >= 28);
  return { slug: challenge?.get('slug') as string, items: challenge?.get('collectionItemSlugs') as string[] };
}

it('a challenge shows its days and today, is ticked by a long press or the keyboard, and starts over', async () => {
  const { slug, items } = await monthChallenge();
  const member = await createSubscriber();
  // The year stands in front of the slug, and it is the year to which the clock is set below. The
  // page must therefore show this tick, on the fourth card.
  const earlierTick = { completed: true, collectionSlug: `2021-${slug}`, workoutSlug: items[3] };
  await services.firestore
    .doc(`users/${member.uid}/collectionWorkoutsCompleted/2021-${slug}-${items[3]}`)
    .set(earlierTick);
  // The application starts only once the clock is set.
  const page = await openPage({ member, path: '/manifest.json' });
  // On the second of the month the second card is today's, which gives the badges 1, today, 3 and
  // 4. Noon leaves room for a browser in another time zone to have the same date.
  await page.clock.setSystemTime(new Date(2021, monthIndexOfSlug(slug) ?? 0, 2, 12));
  await page.goto(`/collections/${slug}`);
  const cards = page.locator('kv-collection-page').getByRole('listitem');
  const ticks = cards.getByRole('img', { name: texts.CARD_DONE, exact: true });
  const firstBadges = async () => (await cards.locator('.badge').allTextContents()).slice(0, 4);
  await expect.poll(firstBadges).toEqual(['1', texts.TODAY, '3', '4']);
  await ticks.waitFor();
  // Four rows of two are on the screen; the pictures of the next row are there before anybody scrolls.
  const pictureOfNextRow = cards.nth(10).locator('img');
  await expect.poll(() => pictureOfNextRow.evaluate((image: HTMLImageElement) => image.currentSrc)).not.toBe('');

  // The press is held until a second tick shows, next to the one stored beforehand.
  await holdUntil(cards.first(), () => ticks.nth(1).waitFor());
  // From the link of the third card the Tab key leads to its tick button, which Space then
  // presses: the third tick.
  await cards.nth(2).getByRole('link').focus();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  await expect.poll(() => ticks.count()).toBe(3);
  await expect.poll(() => cards.nth(2).getByRole('button', { pressed: true }).count()).toBe(1);
  // Neither the long press nor the key may have opened a workout.
  expect(pathOf(page)).toBe(`/collections/${slug}`);

  await page.getByRole('button', { name: texts.RESET_PLAN }).click();
  await expect.poll(() => ticks.count()).toBe(0);

  // The wait starts before the click, or the new tab could open unnoticed.
  const newTab = page.context().waitForEvent('page');
  await cards.first().click({ modifiers: ['ControlOrMeta'] });
  await (await newTab).waitForURL(`**/collections/${slug}/${items[0]}`);
  await (await newTab).close();
  await cards.nth(1).click();
  await page.locator('kv-workout-page').waitFor();
  expect(pathOf(page)).toBe(`/collections/${slug}/${items[1]}`);
});

it('on the home feed a pill or the sheet changes the rows, which lead on to categories and collections', async () => {
  const page = await openPage({ member: await createSubscriber() });
  const section = page.locator('kv-collection-categories');
  const rows = () => section.locator('kv-collection-divider').allTextContents();
  await expect.poll(rows).toEqual(['A Healthy Week', 'Small Breaks', 'Monthly Challenges', 'Dance and Boxing']);

  await section.getByRole('button', { name: 'Getting Started' }).click();
  await expect.poll(rows).toEqual(['Absolute Beginners', 'Strength', 'Cardio']);

  await section.getByRole('button', { name: texts.VIEW_ALL }).click();
  await page.getByRole('button', { name: texts.SELECT_CATEGORY_NAMED.replace('%{name}', 'Challenges') }).click();
  const pill = section.getByRole('button', { name: 'Challenges', pressed: true });
  // A pill chosen in the sheet has to scroll into sight by itself. The position is polled because
  // the row may still be moving.
  await expect.poll(async () => (await pill.boundingBox())?.x).toBeLessThan(390);

  await section.getByRole('link', { name: texts.VIEW_COLLECTION }).click();
  // Pages left behind can stay in the document, so only the visible one counts. The filter is
  // applied anew at each use and thus follows the change from the category to the collection.
  const category = page.locator('kv-collection-category-page').filter({ visible: true });
  await category.getByRole('link', { name: 'Monthly Challenges' }).click();
  await category.getByRole('heading', { name: 'Monthly Challenges', level: 1 }).waitFor();
  await category.getByRole('button', { name: texts.CARD_LOCKED }).first().click();
  await page.locator('ion-alert').getByText(texts.WORKOUTS_LOCKED_UNTIL).waitFor();
  // A locked card explains itself in an alert and leaves the member on the same page.
  expect(pathOf(page)).toBe('/discover/monthly-challenges');
});

it("the children's collection is free, plays its video and links to the initiative", async () => {
  const page = await openPage({ member: await createSubscriber(), path: '/collections/kids-workouts' });
  await page.getByText(texts.ALWAYS_FREE, { exact: true }).waitFor();
  expect(await page.getByRole('link', { name: texts.LEARN_MORE }).getAttribute('href')).toMatch(/^https:/);
  await page.getByText(texts.WATCH_VIDEO).click();
  const video = page.locator('kv-promo-video video');
  // A time above zero proves that the video really plays, which its mere presence would not.
  await expect.poll(() => video.evaluate((clip: HTMLVideoElement) => clip.currentTime)).toBeGreaterThan(0);
  await page.getByRole('button', { name: texts.CLOSE }).click();
  await video.waitFor({ state: 'detached' });
});
