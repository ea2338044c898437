import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { createMember, createSubscriber } from './support/members';

const PATIENTLY = { timeout: 20_000 };

/** Waits until one page alone is shown, and has stopped sliding. */
const settlesOn = (page: Page, tag: string) =>
  expect
    .poll(
      () =>
        page
          .locator('#main-content > .ion-page:not(.ion-page-hidden)')
          .evaluateAll((shown) => shown.map(({ localName }) => localName)),
      PATIENTLY,
    )
    .toEqual([tag]);

const backButton = (page: Page) => page.getByRole('button', { name: texts.GO_BACK, exact: true });

it('finds the pages that it came through as they were, by either back button', async () => {
  const member = await createSubscriber();
  const page = await openPage({ member });
  const feedPosition = () => page.locator('kv-home-page ion-content .inner-scroll').evaluate((feed) => feed.scrollTop);
  const newest = page.locator('kv-new-workouts a').first();
  await newest.scrollIntoViewIfNeeded();
  const position = await feedPosition();
  expect(position).toBeGreaterThan(0);

  // Its collection is the library, which is where the button would lead without a page to go back to.
  await newest.click();
  await settlesOn(page, 'kv-workout-page');
  await page.getByRole('link', { name: texts.SELECT_WORKOUT }).click();
  await settlesOn(page, 'kv-time-select-page');
  await backButton(page).evaluate((button: HTMLElement) => [button.click(), button.click()]);
  await settlesOn(page, 'kv-workout-page');
  expect(await page.locator('kv-time-select-page').count()).toBe(0);

  await page.getByRole('button', { name: texts.CUSTOMIZE }).click();
  await page.getByText(texts.COPY_AND_EDIT).waitFor();
  await page.goBack();
  await settlesOn(page, 'kv-tabs');
  await page.locator('ion-action-sheet').waitFor({ state: 'detached' });
  expect(await feedPosition()).toBe(position);
  expect(await page.locator('#main-content > .ion-page').count()).toBe(1);
});

it('leads upwards from a page that was opened by its address', async () => {
  const page = await openPage({ member: await createMember(), path: '/collections/mornings/runners-stretch' });
  for (const tag of ['kv-workout-page', 'kv-collection-page']) {
    await settlesOn(page, tag);
    await backButton(page).click();
  }
  await settlesOn(page, 'kv-tabs');
});
