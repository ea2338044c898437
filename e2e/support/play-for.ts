import type { Page } from 'playwright';
import texts from '../../local-cloud/content/uiTranslations.json';
import { memberArrived } from './in-page';

/** Plays the workout of an open player for so many seconds of the page's installed clock, and ends it. */
export async function playFor(page: Page, seconds: number): Promise<void> {
  const play = page.locator('#workout-play-button:not([disabled])');
  await play.waitFor();
  // Its settings would build the workout anew, and the log needs its organisation and challenges.
  await memberArrived(page);
  await play.waitFor();
  await stopClock(page);
  await play.click();
  await endAfter(page, seconds);
}

/** The same for a workout that has just been begun, and has more than a minute to go until then. */
export async function playOnUntil(page: Page, seconds: number): Promise<void> {
  await stopClock(page);
  await endAfter(page, seconds);
}

async function stopClock(page: Page) {
  // A part whose code arrives after the clock has stopped would hold up every drawing around it.
  await page.locator('kv-player-stage.hydrated').waitFor();
  // The leap of the clock would pass for a page that takes too long.
  await page.locator('.kv-on-its-way').waitFor({ state: 'detached' });
  // From here on time passes only when told to: on a busy machine a click takes seconds of its own.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000);
}

async function endAfter(page: Page, seconds: number) {
  const secondsLeft = async () => seconds - (await page.evaluate(() => globalThis.kv!.totalTimeCompleted));
  for (let left = seconds; left > 0; left = await secondsLeft()) await page.clock.runFor(left * 1000);
  await page.locator('kv-workout-player-page ion-header').getByText(texts.END_WORKOUT_SM).click();
  await page.clock.resume();
  await page.locator('ion-alert button', { hasText: texts.END_WORKOUT }).click();
  await page.locator('kv-end-workout-page').waitFor();
}
