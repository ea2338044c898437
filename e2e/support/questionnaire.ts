/*
 * Drives the questionnaire by its visible step: `step` waits for one and returns helpers bound to
 * it, with which `answerAgeAndWeight` goes through two steps in turn.
 */
import type { Page } from 'playwright';
import texts from '../../local-cloud/content/uiTranslations.json';

/** Waits for a step of the questionnaire; the earlier ones stay in the document. */
export async function step(page: Page, name: string) {
  // "age" becomes `kv-recommendation-age-page`, while a name that begins with `kv-` is taken as
  // the whole selector. Without the filter, a step that is hidden but still in the document could
  // match too.
  const root = page.locator(name.startsWith('kv-') ? name : `kv-recommendation-${name}-page`).filter({ visible: true });
  await root.waitFor();
  const button = (label: string) => root.getByRole('button', { name: label, exact: true });
  return {
    root,
    button,
    tap: (label: string) => button(label).click(),
    selected: () => root.locator('.answer[aria-pressed=true]').allTextContents(),
  };
}

/** The last two questions of a first run. */
export async function answerAgeAndWeight(page: Page, birthYear: number, kilograms: number) {
  const age = await step(page, 'age');
  await age.root.locator('ion-select').click();
  await page.locator('ion-popover').getByText(String(birthYear)).click();
  // The popover has to be gone before the tap on the page beneath it.
  await page.locator('ion-popover').waitFor({ state: 'detached' });
  await age.tap(texts.NEXT);
  const weight = await step(page, 'weight');
  await weight.root.locator('input').fill(String(kilograms));
  await weight.tap(texts.KGS);
  await weight.tap(texts.NEXT);
}
