/*
 * Checks that the favourites on the page and the list in Firestore agree after editing, after
 * taking suggestions, after using the hearts and after a start without the database. The helpers
 * `cards` and `stored` hand back polling assertions that have no matcher yet, so a test completes
 * each one and awaits it. The cloud is cut off either by taking the whole browser context offline
 * or by aborting the database's requests alone.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { pressKey } from './support/gestures';
import { activeSubscription, createMember, services, type TestMember } from './support/members';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * The last part of each link's path is the slug, so the matcher compares slugs in the order shown.
 */
const cards = (page: Page) =>
  expect.poll(() =>
    page
      .locator('kv-favorites-page .workouts-wrapper-grid a')
      .evaluateAll((links) => links.map((link) => link.getAttribute('href')?.split('/').pop())),
  );

const stored = ({ uid }: TestMember) =>
  expect.poll(async () => {
    // A missing document or field gives undefined, which toEqual([]) refuses. An emptied list
    // therefore has to have been written as such.
    const list = await services.firestore.doc(`users/${uid}/collections/favorites`).get();
    return list.get('workouts')?.map(({ slug }: { slug: string }) => slug);
  });

const [RUNNERS, WATER, KIDS] = ['runners-stretch', 'drinking-enough-water', 'kids-animal-adventure'];

it('favourites are reordered and removed on saving only, and one that can’t be loaded stays', async () => {
  const member = await createMember({ favorites: [RUNNERS, WATER, KIDS, '-unreachable'] });
  const page = await openPage({ member, path: '/help' });
  // With its request aborted the fourth favourite has no card, yet it keeps a row in the editor:
  // three cards, four rows.
  await page.route('**/getCustomWorkout*', (route) => route.abort());
  await page.goto('/favorites');
  await cards(page).toEqual([RUNNERS, WATER, KIDS]);

  const editor = page.locator('kv-edit-favorites-page');
  const rows = editor.locator('ion-item');
  const remove = (row: number) => rows.nth(row).locator('ion-button').click();
  async function close(name: string) {
    await button(page, name).click();
    await editor.waitFor({ state: 'detached' });
  }

  await button(page, texts.EDIT).click();
  await remove(0);
  await expect.poll(() => rows.count()).toBe(3);
  await close(texts.CANCEL);

  // The editor is opened anew after the cancel. That a row with index 3 exists again shows that
  // the removal was dropped.
  await button(page, texts.EDIT).click();
  await rows.nth(3).getByText(texts.FAVORITE_UNAVAILABLE).waitFor();
  // Dragging the third row to the top gives KIDS, RUNNERS, WATER, '-unreachable'. Removing index 2
  // takes WATER out, and ArrowUp on the last row swaps it with RUNNERS, which leaves KIDS,
  // '-unreachable', RUNNERS.
  await rows.nth(2).locator('ion-reorder').dragTo(rows.first(), { steps: 10 });
  // Rows are addressed by position, so the drag has to have taken effect before the next removal.
  await rows.nth(2).getByText('Water').waitFor();
  await remove(2);
  await expect.poll(() => rows.count()).toBe(3);
  await pressKey(rows.nth(2).locator('ion-reorder'), 'ArrowUp');
  await rows.nth(1).getByText(texts.FAVORITE_UNAVAILABLE).waitFor();
  await close(texts.SAVE);
  await stored(member).toEqual([KIDS, '-unreachable', RUNNERS]);
  await cards(page).toEqual([KIDS, RUNNERS]);

  // Without a network the new list is left to the device, and the editor closes all the same.
  await page.context().setOffline(true);
  await button(page, texts.EDIT).click();
  await remove(0);
  await close(texts.SAVE);
  await cards(page).toEqual([RUNNERS]);
  await expect.poll(() => page.locator('ion-loading').count()).toBe(0);
});

it('without favourites recent workouts are suggested, and the hearts agree on every page', async () => {
  const log = (slug: string, day: number, type = 'stretching') => ({
    id: `log-${day}`,
    slug,
    name: slug,
    type,
    minutesCompleted: 5,
    timestampMillis: Date.UTC(2024, 4, day),
  });
  // Of these four logs two suggestions remain, the newest first: the external activity is left
  // out, and RUNNERS, which was played twice, appears once.
  const member = await createMember({
    userDoc: { currentAccountStatus: activeSubscription() },
    workoutLogs: [log(RUNNERS, 4), log('walk', 3, 'external-activity'), log(KIDS, 2), log(RUNNERS, 1)],
  });
  const page = await openPage({ member, path: '/favorites', viewport: { width: 1280, height: 800 } });
  const suggestions = page.locator('kv-suggested-favorites');
  await expect.poll(() => suggestions.locator('strong').allTextContents()).toEqual([RUNNERS, KIDS]);
  // The button's name holds the slug and the action it offers now. Asking for the removal
  // therefore waits until the addition has shown.
  const suggestion = (slug: string, action: string) =>
    suggestions.getByRole('button', { name: new RegExp(`${slug}.*${action}`) });
  await suggestion(KIDS, texts.ADD_TO_FAVORITES).click();
  await suggestion(RUNNERS, texts.ADD_TO_FAVORITES).click();
  await suggestion(KIDS, texts.REMOVE_FROM_FAVORITES).click();
  await button(page, texts.DONE).click();
  await cards(page).toEqual([RUNNERS]);

  await page.locator('kv-favorites-page kv-workout-card a').click();
  await page.locator('kv-workout-page').getByRole('button', { name: texts.REMOVE_FROM_FAVORITES }).click();
  // The favourites page is reached by going back, so it has to take notice of a heart that was
  // changed on another page.
  await page.goBack();
  await page.getByText(texts.NO_FAVORITES).waitFor();
  await stored(member).toEqual([]);

  // The same workout is opened on its end page by a full load, and the heart there starts from the
  // emptied list.
  await page.goto(`/collections/favorites/${RUNNERS}/end-workout/0/0`);
  await page.getByRole('button', { name: texts.ADD_TO_FAVORITES }).click();
  await stored(member).toEqual([RUNNERS]);
});

it('a start without the cloud loses no favourite, and a list that is unknown isn’t called empty', async () => {
  const member = await createMember({ favorites: [RUNNERS, WATER] });
  const page = await openPage({ member, path: '/favorites' });
  await cards(page).toEqual([RUNNERS, WATER]);

  // A request that is already open would still bring the page what is written next.
  await page.goto('/manifest.json');
  const database = /google\.firestore/;
  await page.route(database, (route) => route.abort());
  // This list is written past the page, which knows only RUNNERS and WATER from its earlier visit.
  await services.firestore
    .doc(`users/${member.uid}/collections/favorites`)
    .set({ workouts: [RUNNERS, WATER, '-from-elsewhere'].map((slug) => ({ slug })) });
  await page.goto(`/collections/favorites/${KIDS}`);
  await button(page, texts.ADD_TO_FAVORITES).click();
  await button(page, texts.REMOVE_FROM_FAVORITES).waitFor();
  // Pushing through the app's router keeps the document alive, and with it the changes that
  // haven't reached the cloud; a goto would load the app anew. `void` keeps evaluate from waiting
  // for the push to finish.
  const open = (path: string) =>
    page
      .locator('ion-router')
      .evaluate((router: HTMLElement & { push(to: string): unknown }, to) => void router.push(to), path);
  await open('/favorites');
  await cards(page).toEqual([RUNNERS, WATER, KIDS]);

  const editor = page.locator('kv-edit-favorites-page');
  await button(page, texts.EDIT).click();
  await editor.locator('ion-item ion-button').first().click();
  await button(page, texts.SAVE).click();
  await editor.waitFor({ state: 'detached' });
  await cards(page).toEqual([WATER, KIDS]);

  await open('/custom');
  await page.getByText(texts.LOAD_FAILED).waitFor();
  await page.unroute(database);
  // The database's client tries again at once when the network returns.
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await page.getByText(texts.NO_CUSTOM_WORKOUTS).waitFor();
  // Both sides count: RUNNERS, removed here, is gone, KIDS, added here, is in, and the slug
  // written elsewhere survives at the front.
  await stored(member).toEqual(['-from-elsewhere', WATER, KIDS]);
});
