import type { Locator, Page } from 'playwright';
import { expect, onTestFinished } from 'vitest';
import { services } from './members';

/** The editors' buttons are found whatever their case. */
export const press = (place: Page | Locator, name: string) =>
  place.getByRole('button', { name: new RegExp(`^\\s*${name.replace('+', '\\+')}\\s*$`, 'i') }).click();

export const field = (place: Locator, label: string) =>
  place.getByRole('textbox', { name: new RegExp(`^${label}`) }).or(place.getByRole('spinbutton', { name: label }));

/** An editor stores a field when it is left. */
export async function enter(place: Locator, label: string, text: string) {
  await field(place, label).fill(text);
  await field(place, label).blur();
}

export async function choose(place: Locator, label: string, option: string) {
  const page = place.page();
  await place.locator('ion-select', { hasText: label }).first().click();
  await page.getByRole('radio', { name: option, exact: true }).click();
  await page.locator('ion-popover').waitFor({ state: 'detached' });
}

/** From the list of workouts to the editor of a new one with three exercises and a rest. It goes with the test. */
export async function draftWorkout(page: Page, name: string, slug: string) {
  const editor = page.locator('kv-edit-workout');
  await press(page, 'Add');
  await enter(editor, 'Name', name);
  const made = services.firestore.collection('workouts').where('slug', '==', slug);
  await expect.poll(async () => (await made.get()).size).toBe(1);
  const [{ ref: workout }] = (await made.get()).docs;
  onTestFinished(() => services.firestore.recursiveDelete(workout));

  await press(editor, 'Edit exercises');
  const list = page.locator('kv-edit-exercise-list');
  for (const row of [0, 1, 2]) await list.locator('kv-exercise-item').nth(row).click();
  await press(list, '+ Rest');
  await press(list, 'Save');
  await editor.getByText('Count: 4').waitFor();
  return workout;
}

/**
 * Flags the workout of the open editor, finds it in the list by a word of its name, and deploys. Two journeys that
 * deploy to one environment would take the same version number, so each has its own.
 */
export async function publishWorkout(page: Page, word: string, environment: 'Beta' | 'Prod') {
  const editor = page.locator('kv-edit-workout');
  await editor.getByRole('checkbox', { name: environment }).click();
  await press(editor, 'Save');
  await editor.waitFor({ state: 'detached' });

  const chip = (state: string) =>
    page.locator('.row', { hasText: word }).getByRole('img', { name: `${environment}: ${state}` });
  await choose(page.locator('kv-content-list'), 'Environment', environment === 'Prod' ? 'Production' : environment);
  await page.locator('kv-searchbar input').fill(word);
  await chip('not deployed yet').waitFor();
  await page.getByRole('button', { name: `Deploy workouts ${environment} version` }).click();
  await press(page, 'Yes');
  await press(page.locator('simple-modal'), 'Close');
  await chip('deployed').waitFor();
}
