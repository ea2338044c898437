/*
 * Measures two waits at the beginning of a workout: from the tap on the select button until a
 * length can be chosen, and from the start of play until the first clip moves. Each run gets its
 * own media server, browser profile and subscriber, clicks through to the player and clears up,
 * also after a failure. The fast line and the slow one take turns.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { openPage } from '../e2e/support/browser';
import { createSubscriber } from '../e2e/support/members';
import texts from '../local-cloud/content/uiTranslations.json';
import { become, type Device } from './support/device';
import { measure } from './support/figures';
import { serveHeavyMedia } from './support/heavy-media';

const WORKOUT = '/collections/workout-library/full-body-strength-beginner';

/** Begins a workout on a device that is new to it, with another length than the member's usual one. */
async function beginWorkout(line: Device) {
  const media = await serveHeavyMedia();
  // A new folder for each run, so nothing that an earlier one has cached shortens the waits.
  const profile = await mkdtemp(join(tmpdir(), 'kavora-line-'));
  const page = await openPage({
    member: await createSubscriber(),
    path: 'about:blank',
    profile,
    serviceWorkers: 'allow',
    args: media.browserArguments,
  });
  try {
    // Comes before the first visit to the application, which is why the page opens blank: all of
    // its loading then happens on the given line.
    await become(page, line);
    await page.goto(WORKOUT);
    const button = (name: string) => page.getByRole('button', { name, exact: true });
    await page.locator('kv-workout-page ion-footer').getByText(texts.SELECT_WORKOUT).click();
    // Read once the click is done, so the time that Playwright spends on finding the button isn't
    // counted.
    const tapped = Date.now();
    const choose = page.locator('kv-time-select-page ion-button.select:visible:not([disabled])').first();
    await choose.waitFor();
    const lengthAfter = Date.now() - tapped;
    // Asks for longer workouts until the label contains "10". A label without text counts as not
    // there yet.
    while (!(await choose.textContent())?.includes('10')) await button(texts.WORKOUT_LONGER).click();
    await choose.click();
    await button(texts.BEGIN_WORKOUT).click();
    await page.waitForFunction(() => globalThis.kv?.isPlaying);
    const begun = Date.now();
    const clip = page.locator('kv-workout-player-page #workout-video');
    await clip.evaluate((video: HTMLVideoElement) => {
      // `timeupdate` can also fire while the position is still 0, so only a position above 0
      // counts as moving. Later events change nothing, as a promise settles once.
      return new Promise((moves) => video.addEventListener('timeupdate', () => video.currentTime && moves(true)));
    });
    return { lengthAfter, clipAfter: Date.now() - begun };
  } finally {
    // The browser goes first, since it still uses the media server and the profile folder.
    await page.context().close();
    await media.close();
    await rm(profile, { recursive: true });
  }
}

measure('A workout begins, with files of real weight', async () => {
  const fast = await beginWorkout({ speed: 9, latency: 170 });
  const slow = await beginWorkout({ speed: 1.6, latency: 150 });
  return [
    { name: 'on 4G its length can be chosen after', value: fast.lengthAfter, unit: 'ms', limit: 4000 },
    { name: 'and the first clip moves after', value: fast.clipAfter, unit: 'ms', limit: 2000 },
    { name: 'on slow 4G its length can be chosen after', value: slow.lengthAfter, unit: 'ms', limit: 10_000 },
    { name: 'and the first clip moves after', value: slow.clipAfter, unit: 'ms', limit: 10_000 },
  ];
});
