/*
 * Walks through long chains of pages and checks after nearly every step which page really lies
 * before the member. Each test opens a page with a subscriber of its own and moves on by links,
 * tabs, browser history and reloads. The steps build on each other: where a goBack lands depends
 * on every navigation before it, so none can be dropped or swapped alone. The last test also
 * decides how requests for single page files end, and follows the failed page and the ways out of
 * it.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { answerForComponents } from './support/component-files';
import { createSubscriber } from './support/members';
import { ignoreMotion, waitOutMotion } from './support/motion';

/** What lies open to the member's eyes and finger: the page in the middle of the screen, unless it is empty. */
const inSight = (page: Page) =>
  page.evaluate(() => {
    // The topmost element at that point counts, at 768, 400 on a 1280 by 800 screen, and closest
    // takes the innermost page around it. A page that is still in the DOM but covered by another
    // is therefore not reported.
    const shown = document.elementFromPoint(innerWidth * 0.6, innerHeight / 2)?.closest<HTMLElement>('.ion-page');
    // biome-ignore lint/performance/useDomNodeTextContent: hidden text doesn't count
    return shown?.innerText.trim() ? shown.localName : 'nothing';
  });

/**
 * Polls, because a page may still be sliding in or loading. The message is made at the call, so it
 * shows the address from before the waiting.
 */
const sees = (page: Page, tag: string) => expect.poll(() => inSight(page), { message: page.url() }).toBe(tag);

const menuItem = (page: Page, label: string) =>
  page.locator('kv-gym nav').getByRole('link', { name: label, exact: true });
const tab = (page: Page, label: string) => page.getByRole('tab', { name: label });
const tryAgain = (page: Page) => page.locator('kv-page-failed').getByRole('button', { name: texts.TRY_AGAIN });

it('shows every page of a long way between menu, frames and players on a wide screen', async () => {
  const page = await openPage({ member: await createSubscriber(), viewport: { width: 1280, height: 800 } });
  await sees(page, 'kv-home-page');
  const choose = async (label: string, tag: string) => {
    await menuItem(page, label).click();
    await sees(page, tag);
  };
  // The second round starts with the first one's history behind it and asks again for pages that
  // were already made.
  for (let round = 0; round < 2; round++) {
    await choose(texts.EXERCISE_LIBRARY, 'kv-exercise-library-page');
    await choose(texts.MY_PLAN, 'kv-plans-goal-select-page');
    await page.goBack();
    await sees(page, 'kv-exercise-library-page');
    await choose('Workouts', 'kv-home-page');
    await choose(texts.MY_PLAN, 'kv-plans-goal-select-page');
    await choose(texts.CUSTOM_WORKOUTS, 'kv-custom-page');
  }
  // A round goes to the library, the plan, back to the library, then home, plan and custom. Going
  // home drops the plan that lay ahead, so three steps back from custom meet plan, home and
  // library.
  for (const tag of ['kv-plans-goal-select-page', 'kv-home-page', 'kv-exercise-library-page']) {
    await page.goBack();
    await sees(page, tag);
  }
  // A reload keeps the browser's history but loses the pages made so far, so forward and back have
  // to make theirs anew.
  await page.reload();
  await sees(page, 'kv-exercise-library-page');
  await page.goForward();
  await sees(page, 'kv-home-page');
  await page.goBack();
  await sees(page, 'kv-exercise-library-page');
  await choose(texts.SETTINGS, 'kv-settings-page');
});

it('shows every page of a long way through tabs, pages, players and dialogs on a phone', async () => {
  const page = await openPage({ member: await createSubscriber() });
  await sees(page, 'kv-home-page');
  await tab(page, texts.CUSTOM).click();
  await sees(page, 'kv-custom-page');
  await page.getByRole('button', { name: texts.CREATE_CUSTOM_WORKOUT, exact: true }).click();
  await sees(page, 'kv-edit-workout-page');
  await page.goBack();
  await sees(page, 'kv-custom-page');

  await tab(page, 'Workouts').click();
  await page.locator('kv-new-workouts a').first().click();
  await sees(page, 'kv-workout-page');
  await page.getByRole('link', { name: texts.SELECT_WORKOUT }).click();
  await sees(page, 'kv-time-select-page');
  // Two steps back without a look between them: the second may come while the first is still being
  // shown.
  await page.goBack();
  await page.goBack();
  await sees(page, 'kv-home-page');
  await page.goForward();
  await sees(page, 'kv-workout-page');
  await page.reload();
  await sees(page, 'kv-workout-page');
  await page.goBack();
  await sees(page, 'kv-home-page');
  await tab(page, texts.MY_PLAN).click();
  await sees(page, 'kv-plans-goal-select-page');
  await page.goBack();
  await sees(page, 'kv-home-page');
});

it('says so when a page’s file doesn’t arrive, goes on all the same, and opens the page when asked again', async () => {
  const page = await openPage({ member: await createSubscriber(), path: '/settings' });
  await sees(page, 'kv-settings-page');
  const answers = await answerForComponents(page);
  const menuTo = async (label: string) => {
    await page.locator('ion-menu-button:visible').click();
    await menuItem(page, label).click();
  };

  // Has to be set before the click that asks for the file.
  answers.set('kv-help-page', 'refusal');
  await menuTo(texts.HELP_CENTER);
  await sees(page, 'kv-page-failed');
  await page.getByRole('button', { name: texts.GO_BACK, exact: true }).click();
  await sees(page, 'kv-settings-page');
  // The refusal still holds, so coming back through the history fails again.
  await page.goForward();
  await sees(page, 'kv-page-failed');
  answers.clear();
  await tryAgain(page).click();
  await sees(page, 'kv-help-page');

  // A tab makes its page by itself.
  await menuTo(texts.HOME_MENU);
  await sees(page, 'kv-home-page');
  answers.set('kv-custom-page', 'refusal');
  await tab(page, texts.CUSTOM).click();
  await sees(page, 'kv-page-failed');
  await tab(page, 'Workouts').click();
  await sees(page, 'kv-home-page');
  // No button is used this time: choosing the tab again must be enough to ask for the file anew.
  answers.clear();
  await tab(page, texts.CUSTOM).click();
  await sees(page, 'kv-custom-page');

  // Nobody waits for a page that is given up.
  answers.set('kv-my-kavora-page', 'silence');
  await tab(page, texts.MY_KAVORA).click();
  // Until then the page to come stands there unseen, which passes for motion.
  await ignoreMotion(page);
  // Makes sure that the page is still on its way when the other tab is chosen.
  await page.locator('.kv-on-its-way').waitFor();
  await tab(page, 'Workouts').click();
  await sees(page, 'kv-home-page');
  await waitOutMotion(page);

  // After a deployment the files of an old tab are gone for good.
  answers.set('kv-account-page', 'refusal');
  await menuTo(texts.MY_ACCOUNT);
  await sees(page, 'kv-page-failed');
  // Only a request for the address itself lifts the refusal. Trying again thus has to load the
  // document anew, as another request for the component's file alone would still be refused.
  await page.route('**/account', (route) => {
    answers.clear();
    return route.continue();
  });
  await tryAgain(page).click();
  await sees(page, 'kv-account-page');
});
