/*
 * Holds the app to one overlay per double tap, and to overlays that vanish with the page that
 * opened them. The helpers share the `overlays` locator: one waits until an overlay stands and
 * counts, the other taps twice, counts, moves on to the next path and waits for the overlay to go.
 * The remaining tests cover a notice that returns, an overlay whose component fails to load, and
 * the question asked before typed text is dropped.
 */
import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { answerForComponents } from './support/component-files';
import { tapTwice } from './support/gestures';
import { leadTo } from './support/in-page';
import { createSubscriber } from './support/members';

const overlays = (page: Page) => page.locator('ion-modal, ion-popover, ion-alert, ion-action-sheet');

async function expectOneOverlay(page: Page) {
  // The kit puts the focus into an overlay once it stands.
  await overlays(page).and(page.locator(':focus-within')).waitFor({ state: 'attached' });
  // `count()` does not wait, so it comes after the focus has arrived. Counted earlier, it could
  // find none, or miss a second overlay that is still on its way.
  expect(await overlays(page).count()).toBe(1);
}

async function expectOpensOnceAndGoes(opener: Locator, nextPath: string) {
  const page = opener.page();
  await tapTwice(opener);
  await expectOneOverlay(page);
  await leadTo(page, nextPath);
  await overlays(page).waitFor({ state: 'detached' });
}

it('a double tap opens one overlay, which goes with its page', async () => {
  const plan = '/collections/leaner-beginner/leaner-beginner-steady-burn';
  const ladder = '/collections/strength/push-up-ladder';
  const page = await openPage({ member: await createSubscriber(), path: plan });
  const button = (name: string) => page.getByRole('button', { name });
  // The buttons are pressed only once the workout is there for the page to work with.
  await page.waitForFunction(() => globalThis.kv?.workout);

  // The calls form a chain. Each one ends on the page where the next opener is found: the plan
  // leads to the ladder, whose customize button comes next, and so on to the help page.
  await expectOpensOnceAndGoes(button(texts.SELECT_WORKOUT), ladder);
  await expectOpensOnceAndGoes(button(texts.CUSTOMIZE), '/collections/mornings/runners-stretch');
  await expectOpensOnceAndGoes(page.locator('kv-exercise-item:visible').first(), `${ladder}/time-select`);
  await expectOpensOnceAndGoes(button(texts.HOW_THE_TIME_ADDS_UP), '/studio-workouts/studio/latin-dance-class/player');
  await expectOpensOnceAndGoes(button(texts.MUSIC), '/help');
});

it('the notice of a collection stays with its page until it is accepted', async () => {
  const page = await openPage({ member: await createSubscriber(), path: '/collections/physical-therapy' });
  await expectOneOverlay(page);
  await leadTo(page, '/help');
  await overlays(page).waitFor({ state: 'detached' });
  // The notice was left without being accepted, so going back must bring it up again for its
  // button to be clicked.
  await page.goBack();
  await page.locator('kv-pt-disclaimer ion-button').click();
  await overlays(page).waitFor({ state: 'detached' });
});

it('an overlay whose own code does not arrive ends in a sentence, and opens once the code is there', async () => {
  const page = await openPage({ member: await createSubscriber(), path: '/collections/mornings/runners-stretch' });
  const customize = page.getByRole('button', { name: texts.CUSTOMIZE });
  await page.locator('kv-exercise-item:visible').first().waitFor();
  // The answers are set up after the page has rendered, so that only components requested from
  // here on are affected. Clearing them lets the second click fetch the same component, without a
  // reload.
  const answers = await answerForComponents(page);
  answers.set('ion-action-sheet', 'refusal');
  await customize.click();
  await page.getByText(texts.LOAD_FAILED).waitFor();
  answers.clear();
  await customize.click();
  await page.getByText(texts.COPY_AND_EDIT).waitFor();
});

it('a back button asks before it drops what was typed, goes back one page, and answers nothing by a double press', async () => {
  const page = await openPage({ member: await createSubscriber(), path: '/my-kavora' });
  // Takes the last match, because a page further down the stack may hold a button of the same
  // name.
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
  const answer = (text: string) => page.locator('ion-alert').getByText(text, { exact: true });
  await button(texts.LOG_ACTIVITY).click();
  const choose = page.locator('kv-log-external-activity-choose');
  await choose.getByRole('searchbox').fill('walk');
  await button(texts.walking).click();
  const details = page.locator('kv-log-external-activity-details');
  const note = details.locator('textarea');
  await note.click();
  await page.keyboard.type('Uphill');
  // The second step back comes 80 ms after the first, while the question is still coming up. It
  // must neither answer the question nor leave the page, hence the check below that the note still
  // reads "Uphill".
  await page.evaluate(() => {
    history.back();
    setTimeout(() => history.back(), 80);
  });
  await page.getByText(texts.DISCARD_CHANGES_DESC).waitFor();
  await answer(texts.CANCEL).click();
  await page.locator('ion-alert').waitFor({ state: 'detached' });
  expect(await note.inputValue()).toBe('Uphill');

  // Discarding takes away the details only. The chooser beneath has to be standing still, which
  // shows that one step back was taken and not two.
  await page.goBack();
  await answer(texts.DISCARD).click();
  await details.waitFor({ state: 'detached' });
  await choose.getByRole('searchbox').waitFor();
  // What was searched for is no loss.
  await page.goBack();
  await overlays(page).waitFor({ state: 'detached' });
});
