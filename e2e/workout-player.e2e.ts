import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage, type PageOptions } from './support/browser';
import { activeSubscription, createMember } from './support/members';
import { ignoreMotion } from './support/motion';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const name = (page: Page) => expect.poll(() => page.locator('kv-workout-player-page main h1').textContent());
const ring = (page: Page) => expect.poll(() => page.locator('#kv-progress-arc').textContent());
const isPlaying = (page: Page) => page.evaluate(() => globalThis.kv?.isPlaying);

/** From here on time passes only when told to: on a busy machine a click takes seconds of its own. */
const stopClock = async (page: Page) => page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000);

/** The page draws with the clock's frames, so a stopped clock is nudged on: never by as much as a second. */
const draw = (page: Page) => page.clock.runFor(50);

/** A subscriber in front of a workout whose exercises come in their order. */
async function openPlayer(workout: string, options: PageOptions = {}) {
  const workoutSettings = { shouldShuffleExercises: false, shouldPerformWarmUp: false };
  const member = await createMember({ userDoc: { currentAccountStatus: activeSubscription(), workoutSettings } });
  const page = await openPage({ member, path: '/help', ...options });
  await page.clock.install();
  await page.goto(`/collections/mornings/${workout}`);
  // The member's document brings the access along with the settings.
  await page.waitForFunction(() => globalThis.kv?.isReady && !globalThis.kv.workoutSettings.shouldShuffleExercises);
  await page.locator('#workout-play-button:not([disabled])').waitFor();
  // A part whose code arrives after the clock has stopped would hold up every drawing around it.
  await page.locator('kv-player-stage.hydrated').waitFor();
  return page;
}

it('a member follows a workout on a phone, with buttons, taps and keys', async () => {
  const page = await openPlayer('runners-stretch/player/5');
  const video = page.locator('#workout-video');
  await name(page).toContain('Runner');
  await expect.poll(() => button(page, texts.PREVIOUS_EXERCISE).isDisabled()).toBe(true);
  expect(await page.locator('kv-player-playlist').count()).toBe(0);

  await stopClock(page);
  await button(page, texts.PLAY).click();
  await page.clock.runFor(1100);
  expect(await isPlaying(page)).toBe(true);
  await name(page).toBe('Hip Flexor Stretch');
  await expect.poll(() => video.evaluate((clip: HTMLVideoElement) => clip.currentTime)).toBeGreaterThan(0);
  for (const second of ['8', '7', '6']) {
    await ring(page).toBe(second);
    await page.clock.runFor(1000);
  }

  const playButton = page.locator('#workout-play-button');
  const toggles = [
    () => playButton.click(),
    () => page.locator('kv-video').click(),
    () => page.keyboard.press('Space'),
    () => playButton.press('Space'),
  ];
  for (const toggle of toggles) {
    for (const plays of [false, true]) {
      await toggle();
      await draw(page);
      expect(await isPlaying(page)).toBe(plays);
      await expect.poll(() => page.locator('#video-overlay').count()).toBe(plays ? 0 : 1);
    }
  }

  await page.keyboard.press('ArrowRight');
  await draw(page);
  await name(page).toBe('Sumo Stretch');
  await page.keyboard.press('ArrowLeft');
  await draw(page);
  await name(page).toBe('Hip Flexor Stretch');

  const card = page.locator('kv-player-next-exercise-card');
  expect(await card.count()).toBe(0);
  await page.clock.runFor(38_000);
  await expect.poll(() => card.textContent()).toBe(`${texts.NEXT_COLON} Sumo Stretch`);

  // A swipe with the mouse skips, and is no click on the clip.
  await page.mouse.move(300, 300);
  await page.mouse.down();
  await page.mouse.move(100, 300, { steps: 4 });
  await page.mouse.up();
  await draw(page);
  await name(page).toBe('Sumo Stretch');
  await expect.poll(() => isPlaying(page)).toBe(true);

  await page.clock.resume();
  // The player is the first page here, so that back would leave the application.
  await page.goBack();
  await page.getByText(texts.CONFIRM_END_WORKOUT).waitFor();
  await button(page, texts.CANCEL).click();
  await page.locator('ion-alert').waitFor({ state: 'detached' });
  expect(await isPlaying(page)).toBe(false);

  await button(page, texts.END_WORKOUT_SM).click();
  await page.getByText(texts.CONFIRM_END_WORKOUT).waitFor();
  await button(page, texts.CANCEL).click();
  await page.locator('ion-alert').waitFor({ state: 'detached' });

  await page.keyboard.press('Escape');
  // While the question stands, keys are for it alone.
  await page.getByText(texts.CONFIRM_END_WORKOUT).waitFor();
  await page.keyboard.press('ArrowLeft');
  expect(await page.evaluate(() => globalThis.kv?.workoutPlayerState.exerciseName)).toBe('Sumo Stretch');
  await button(page, texts.END_WORKOUT).click();
  await page.locator('kv-end-workout-page').waitFor();
});

it('from 576 × 576 a playlist jumps, and the camera takes the place of the clip once it is explained', async () => {
  const page = await openPlayer('runners-stretch/player/5', { viewport: { width: 576, height: 575 } });
  const playlist = page.getByRole('group', { name: texts.PLAYLIST });
  expect(await playlist.count()).toBe(0);
  await page.setViewportSize({ width: 576, height: 576 });
  await playlist.waitFor();

  await button(page, texts.PLAY).click();
  await playlist.getByRole('button', { name: 'Sumo Stretch' }).click();
  await name(page).toBe('Sumo Stretch');
  // The picture that was clicked has not taken the space bar.
  await page.keyboard.press('Space');
  await button(page, texts.PLAY).waitFor();
  await page.keyboard.press('ArrowDown');
  await playlist.waitFor({ state: 'hidden' });

  await button(page, texts.LIVE).click();
  await button(page, texts.CANCEL).click();
  await page.locator('kv-live-demo').waitFor({ state: 'detached' });
  expect(await page.locator('kv-live-view').count()).toBe(0);
  await button(page, texts.LIVE).click();
  await button(page, texts.START_LIVE).click();
  // This browser has no camera.
  await page.getByText(texts.LIVE_CAMERA_UNAVAILABLE).waitFor();
  await page.locator('aside kv-exercise-preview-page video').waitFor();
  await button(page, texts.LIVE).click();
  await page.locator('kv-video').waitFor();
});

it('the way to the cool-downs closes itself, and not the settings above it', async () => {
  const page = await openPlayer('full-body-strength-beginner/player/5');
  const transition = page.locator('kv-cooldown-transition');
  const settings = page.locator('kv-workout-settings');
  const snapshot = () => page.evaluate(() => globalThis.kv?.workoutPlayerState);
  // Modals need the clock to come and go: it crawls, so that the ten seconds last on the busiest machine.
  const shows = (modal: Locator) => expect.poll(() => page.clock.runFor(16).then(() => modal.isVisible()));

  await stopClock(page);
  await ignoreMotion(page);
  await button(page, texts.PLAY).click();
  while (!(await snapshot())?.showLeadOut) await page.clock.runFor(3000);
  await shows(transition).toBe(true);
  await transition.getByRole('button', { name: texts.SETTINGS }).click();
  await shows(settings).toBe(true);
  await page.clock.runFor(10_000);
  await shows(transition).toBe(false);
  await settings.getByRole('button', { name: texts.CANCEL }).click();
  await shows(settings).toBe(false);

  // The workout was paused all along, so the rest of the way is still to go.
  await button(page, texts.PLAY).click();
  await shows(transition).toBe(true);
  await button(page, texts.START_COOLDOWN).click();
  await shows(transition).toBe(false);
  await expect.poll(snapshot).toMatchObject({ currentCooldown: 1, isPlaying: true });
});

it('a visitor plays a free workout, is asked to sign up at its end, and leaves no log', async () => {
  const page = await openPage({ path: '/help' });
  await page.clock.install();
  await page.goto('/collections/kids-workouts/kids-animal-adventure/player/1');
  const writes: string[] = [];
  page.on('request', (request) => /Firestore\/Write|saveWorkoutLog/.test(request.url()) && writes.push(request.url()));
  await button(page, texts.PLAY).click();
  await page.clock.runFor(90_000);
  await button(page, texts.END_WORKOUT_SM).click();
  await button(page, texts.END_WORKOUT).click();

  const prompt = texts.END_WORKOUT_SIGN_UP_PROMPT.replace(/<.*?>/g, '');
  await expect.poll(() => page.locator('kv-end-workout-page').textContent()).toContain(prompt);
  // A log that is missing would be sent a second way by now.
  await page.clock.runFor(11_000);
  expect(writes).toEqual([]);
});
