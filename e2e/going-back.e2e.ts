/*
 * Follows a member through the app and checks that each way back ends on the right page, in the
 * state it was left in. After a step `settlesOn` waits until a single page is visible, which also
 * keeps the next step from starting in the middle of a transition. Links and buttons are often
 * tapped twice at once, and the steps back that follow would come out wrong if that had opened a
 * page twice. The tests cover a whole workout, a modal editor, an entry that redirects and a page
 * without any history.
 */
import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { createMember, createSubscriber } from './support/members';

/** Waits until one page alone is shown, and has stopped sliding. */
const settlesOn = (page: Page, tag: string) =>
  expect
    .poll(() =>
      page
        .locator(':is(#kv-nav, #main-content) > .ion-page:not(kv-gym)')
        .evaluateAll((pages) =>
          pages.filter((one) => one.checkVisibility({ opacityProperty: true })).map((one) => one.localName),
        ),
    )
    .toEqual([tag]);

const backButton = (page: Page) => page.getByRole('button', { name: texts.GO_BACK, exact: true });

async function tapTwice(target: Locator) {
  // The trial click waits until the target can be clicked, but doesn't click. Both real clicks
  // then happen in one go, so the second arrives before the page can have moved on.
  await target.click({ trial: true });
  await target.evaluate((element: HTMLElement) => [element.click(), element.click()]);
}

it('finds the pages that it came through as they were, by either back button', async () => {
  const member = await createSubscriber();
  const page = await openPage({ member });
  const feedPosition = () => page.locator('kv-home-page ion-content .inner-scroll').evaluate((feed) => feed.scrollTop);
  // It comes late, and the feed is longer with it.
  await page.locator('kv-home-page .join-banner').waitFor();
  const newest = page.locator('kv-new-workouts a').first();
  // Besides waiting, the trial scrolls the link into view. This moves the feed, so that there is a
  // position to come back to.
  await newest.click({ trial: true });
  const position = await feedPosition();
  expect(position).toBeGreaterThan(0);

  // Its collection is the library, which is where the button would lead without a page to go back to.
  const title = await page.title();
  await tapTwice(newest);
  await settlesOn(page, 'kv-workout-page');
  await page.goBack();
  await settlesOn(page, 'kv-tabs');
  await page.goForward();
  await settlesOn(page, 'kv-workout-page');
  await expect.poll(() => page.title()).not.toBe(title);

  await tapTwice(page.getByRole('link', { name: texts.SELECT_WORKOUT }));
  await settlesOn(page, 'kv-time-select-page');
  await tapTwice(page.locator('kv-time-select-page ion-button.select:visible'));
  await settlesOn(page, 'kv-music-playlist-page');
  const begin = page.getByRole('button', { name: texts.BEGIN_WORKOUT });
  await tapTwice(begin);
  await settlesOn(page, 'kv-workout-player-page');
  // What plays isn't thrown away without a question.
  await page.goBack();
  await page.locator('ion-alert').getByRole('button', { name: texts.END_WORKOUT }).click();
  await settlesOn(page, 'kv-end-workout-page');
  // From the end page one step leads to the playlist; the player that was ended doesn't come up
  // again.
  await page.goBack();
  await begin.click({ trial: true });
  for (const tag of ['kv-music-playlist-page', 'kv-time-select-page']) {
    await settlesOn(page, tag);
    await tapTwice(backButton(page));
  }
  await settlesOn(page, 'kv-workout-page');
  // Pages that were left have to be out of the document, not merely hidden.
  await expect.poll(() => page.locator('kv-time-select-page, kv-workout-player-page').count()).toBe(0);

  await page.getByRole('button', { name: texts.CUSTOMIZE }).click();
  await page.getByText(texts.COPY_AND_EDIT).waitFor();
  // With the action sheet open, the step back is used up by closing it, and the workout page
  // stays.
  await page.goBack();
  await page.locator('ion-action-sheet').waitFor({ state: 'detached' });
  await settlesOn(page, 'kv-workout-page');

  await backButton(page).click();
  await settlesOn(page, 'kv-tabs');
  // The feed has to stand where it stood before the first tap, although several pages were opened
  // over it.
  await expect.poll(feedPosition).toBe(position);
  await expect.poll(() => page.title()).toBe(title);
  await expect.poll(() => page.locator('#main-content > .ion-page').count()).toBe(1);
});

it('closes the editor by the browser’s back button, also on the first page', async () => {
  const page = await openPage({ member: await createSubscriber(), path: '/custom' });
  await page.getByRole('button', { name: texts.CREATE_CUSTOM_WORKOUT, exact: true }).click();
  await page.locator('kv-edit-workout-page kv-exercise-item').first().waitFor();
  await page.goBack();
  await page.locator('ion-modal').waitFor({ state: 'detached' });
  // The unchanged path shows that the step back closed the modal instead of leaving the page
  // beneath it.
  expect(new URL(page.url()).pathname).toBe('/custom');
});

it('lets the browser go back past an address that now redirects', async () => {
  const page = await openPage({ member: await createSubscriber(), path: '/help' });
  await settlesOn(page, 'kv-help-page');
  // What signing in leaves behind: the welcome page's entry, and one after it.
  await page.locator('ion-router').evaluate(async (router: HTMLIonRouterElement) => {
    await router.push('/settings');
    // This changes the address behind the router's back, so the history reads /help, /welcome,
    // /workout-library. The first step back lands on /welcome and ends on the tabs; the second has
    // to reach /help and not be sent forward again.
    history.replaceState(null, '', '/welcome');
    await router.push('/workout-library');
  });
  await page.goBack();
  await settlesOn(page, 'kv-tabs');
  await page.goBack();
  await settlesOn(page, 'kv-help-page');
});

it('leads upwards from a page that was opened by its address', async () => {
  // There is no earlier page of the app to return to here, so the button climbs instead: from the
  // workout to its collection, and from there to the tabs.
  const page = await openPage({ member: await createMember(), path: '/collections/mornings/runners-stretch' });
  for (const tag of ['kv-workout-page', 'kv-collection-page']) {
    await settlesOn(page, tag);
    await backButton(page).click();
  }
  await settlesOn(page, 'kv-tabs');
});
