/*
 * Follows a training plan through the app, first as a subscriber and then as a visitor. The
 * subscriber's test reads the plan page through two measures, the count of completed sessions and
 * the row marked as next, and checks them after ticking, resetting and playing. Both change some
 * time after an action, so they are waited for. The visitor's test shows that the wish to begin a
 * plan survives the sign-in.
 */
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { writesArrived } from './support/in-page';
import { activeSubscription, createMember } from './support/members';
import { playFor } from './support/play-for';

it('begins a plan, follows its ticks, starts it over and counts a played workout', async () => {
  const member = await createMember({
    userDoc: { currentAccountStatus: activeSubscription(), account: { homeDisplayCardChoice: 'my-plan' } },
  });
  const page = await openPage({ member, path: '/goals' });
  await page.locator('a[href="/goals/leaner"]').click();
  await page.locator('kv-plans-level-select-page').getByRole('link', { name: texts.BEGINNER }).click();

  const plan = page.locator('kv-plans-plan-select-page');
  const rows = plan.locator('li');
  const ticks = plan.locator('button.badge');
  // Gives the index of the first row marked as next, or -1 while there is none, so polling rides
  // out the moments between two renderings.
  const nextRow = () => rows.evaluateAll((all) => all.findIndex((row) => row.classList.contains('next')));
  const completed = (count: number) => plan.locator('.panel > p', { hasText: new RegExp(`^${count} of`) }).waitFor();
  await plan.getByText('6 weeks · 18 sessions').waitFor();
  await rows.first().waitFor();
  // Before the plan is begun there is nothing to tick. The rows are awaited first, since an empty
  // list would pass as well.
  expect(await ticks.count()).toBe(0);
  await plan.getByText(texts.BEGIN_PLAN).click();
  await completed(0);

  // The next row is the first one without a tick. Ticking row 1 leaves it at 0, ticking row 0
  // moves it to 2, and unticking row 1 brings it back to 1.
  await ticks.nth(1).press('Enter');
  await completed(1);
  await expect.poll(nextRow).toBe(0);
  await ticks.first().press('Space');
  await expect.poll(nextRow).toBe(2);
  await ticks.nth(1).press('Enter');
  await expect.poll(nextRow).toBe(1);

  await rows.nth(1).getByRole('link').click();
  await page.waitForURL('**/collections/leaner-beginner/*');
  await page.locator('kv-workout-page').waitFor();
  await page.goBack();
  await plan.getByText(texts.RESET_PLAN).click();
  await page.locator('ion-alert').getByRole('button', { name: texts.RESET_PLAN }).click();
  await completed(0);

  await page.getByRole('tab', { name: 'Workouts' }).click();
  await page.locator('kv-home-page kv-recommended-card').getByText('Leaner: Beginner').waitFor();

  const firstWorkout = await rows.first().locator('a').getAttribute('href');
  // The `goto` below discards the running page, so the reset has to be sent before it.
  await writesArrived(page, member);
  await page.clock.install();
  await page.goto(`${firstWorkout}/player/15`);
  await playFor(page, 130);
  await writesArrived(page, member);
  await page.goto('/plans/leaner-beginner');
  await completed(1);
  // The played workout was the first row's, so row 0 is ticked without a click and row 1 is next.
  await expect.poll(nextRow).toBe(1);

  await page.goto('/plans/leaner-expert');
  await page.getByText(texts.PLAN_NOT_AVAILABLE).waitFor();
});

it('offers a plan to a visitor too, who begins it by signing in', async () => {
  const page = await openPage({ path: '/plans/leaner-beginner' });
  const plan = page.locator('kv-plans-plan-select-page');
  await plan.getByText(texts.BEGIN_PLAN).click();
  const form = page.locator('kv-login-modal kv-firebase-ui-wrapper');
  const { email, password } = await createMember();
  for (const [name, value] of Object.entries({ email, password })) {
    await form.locator(`input[name=${name}]`).fill(value);
  }
  await page.keyboard.press('Enter');
  // The button is not pressed a second time: "0 of" appears because the plan was begun on signing
  // in.
  await plan.locator('.panel > p', { hasText: /^0 of/ }).waitFor();
});
