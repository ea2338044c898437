import type { Page } from 'playwright';
import texts from '../../local-cloud/content/uiTranslations.json';

export const pressIn = (page: Page, within: string, name: string) =>
  page.locator(within).getByRole('button', { name }).first().click();

export const showSegment = (page: Page, name: string) =>
  page.locator('ion-segment-button:visible', { hasText: name }).click();

/** From the portal's list of challenges into the advanced editor, with a name and each member's goal in minutes. */
export async function draftChallenge(page: Page, name: string, minutesEach: number) {
  const editor = page.locator('kv-edit-challenge-modal');
  await pressIn(page, 'kv-view-org-challenges-page', texts.CREATE_A_CHALLENGE);
  await pressIn(page, 'kv-choose-example-challenge-page', texts.ADVANCED_EDITOR);
  await editor.locator('ion-input', { hasText: texts.CHALLENGE_NAME }).locator('input').fill(name);
  await editor.locator('ion-input', { hasText: texts.PER_MEMBER_GOAL }).locator('input').fill(String(minutesEach));
  return editor;
}

/** From the advanced editor to the challenge's own page. Resolves to its id. */
export async function publishChallenge(page: Page) {
  await pressIn(page, 'kv-edit-challenge-modal', texts.PUBLISH_CHALLENGE);
  await pressIn(page, 'ion-action-sheet', texts.VIEW_CHALLENGE);
  await page.waitForURL(/\/challenges\/\w+/);
  return new URL(page.url()).pathname.split('/').at(-1);
}

/** From the one invitation on the home page. */
export async function joinOfferedChallenge(page: Page) {
  await page.locator('kv-challenge-collections').getByRole('link').click();
  await page.locator('ion-footer ion-button.join:not(.button-disabled)').click();
}
