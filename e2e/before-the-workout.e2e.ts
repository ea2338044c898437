/*
 * Drives the length page of two workout collections in a real browser and follows it as far as the
 * player. A member's test starts in `openAsMember`, which hands back the page together with
 * `stored`, a reader of the settings in Firestore, so that a change can be checked on the screen,
 * in the page's `globalThis.kv` and in the database. The chosen length is part of a button's name,
 * so waiting for the button that names it is already the check. Values that arrive later are
 * polled, because neither the page nor the database changes at the moment of the click.
 */
import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { activeSubscription, createMember, services } from './support/members';

const STRENGTH = '/collections/workout-library/full-body-strength-beginner';
const CIRCUIT = '/collections/workout-library/boxing-basics';

/**
 * Takes the first form of a translation for a count of 1 and the second for any other, then puts
 * the number in: '%{smart_count} minute |||| %{smart_count} minutes' with 5 gives '5 minutes'. A
 * text without the ' |||| ' separator has no second form, so any count but 1 would throw.
 */
const counted = (text: string, count: number) =>
  text.split(' |||| ')[count === 1 ? 0 : 1].replace('%{smart_count}', String(count));

/**
 * Exact, because Playwright otherwise accepts part of a name, and '5 min' would then find '15 min'
 * too.
 */
const button = (scope: Page | Locator, name: string) => scope.getByRole('button', { name, exact: true });
const selectMinutes = (scope: Page | Locator, count: number) => button(scope, counted(texts.SELECT_MINUTES, count));

/** The page of a subscriber whose document has arrived. */
async function openAsMember(path: string) {
  // The break of 31 is the mark by which the wait below recognises this member's own document.
  const userDoc = { currentAccountStatus: activeSubscription(), workoutSettings: { breakLength: 31 } };
  const member = await createMember({ userDoc });
  const page = await openPage({ member, path });
  // Clicks made before the document has arrived would act on other settings, so no test gets the
  // page earlier.
  await page.waitForFunction(() => globalThis.kv?.isReady && globalThis.kv.workoutSettings.breakLength === 31);
  // Reads afresh at each call and past the page, which makes it fit for `expect.poll`.
  const stored = async () => (await services.firestore.doc(`users/${member.uid}`).get()).get('workoutSettings');
  return { page, stored };
}

it('a member sets the minutes by buttons, levels and keys, and the switches reach their settings', async () => {
  const { page, stored } = await openAsMember(`${STRENGTH}/time-select`);
  const [minus, plus] = [button(page, texts.WORKOUT_SHORTER), button(page, texts.WORKOUT_LONGER)];
  // One button for each length in the loop below: longer reaches 10, shorter goes back to 5, and
  // from there each click takes off a single minute, down to 1.
  const steps = [plus, minus, minus, minus, minus, minus];
  for (const [step, minutes] of [10, 5, 4, 3, 2, 1].entries()) {
    await steps[step].click();
    await selectMinutes(page, minutes).waitFor();
  }
  // Both ends of the range close one button: at 1 the shorter one, at 60 the longer one.
  await expect.poll(async () => [await minus.isEnabled(), await plus.isEnabled()]).toEqual([false, true]);
  await page.locator('kv-progress-arc input').fill('60');
  await selectMinutes(page, 60).waitFor();
  await expect.poll(async () => [await minus.isEnabled(), await plus.isEnabled()]).toEqual([true, false]);

  await page.getByRole('button', { name: texts.INTERMEDIATE }).click();
  await selectMinutes(page, 15).waitFor();
  await page.getByRole('button', { name: texts.INTERMEDIATE, pressed: true }).waitFor();
  for (const name of [texts.WARM_UPS, texts.COOL_DOWNS, texts.RANDOM]) await page.getByRole('switch', { name }).click();
  const switchedOff = { shouldPerformWarmUp: false, shouldPerformCooldown: false, shouldShuffleExercises: false };
  await expect.poll(stored).toMatchObject({ userWorkoutLength: 15, ...switchedOff });
  await expect.poll(() => page.evaluate(() => globalThis.kv?.workoutSettings)).toMatchObject(switchedOff);
  // The length is still the 15 that the level set, but with the switches off no level counts as
  // pressed any more.
  await expect.poll(() => page.getByRole('button', { pressed: true }).count()).toBe(0);

  // Between 575 and 576 pixels the button moves from the footer into the content. The count of one
  // makes sure that it is never offered in both places.
  for (const [width, place] of [
    [575, 'ion-footer'],
    [576, 'ion-content'],
  ] as const) {
    await page.setViewportSize({ width, height: 844 });
    await selectMinutes(page.locator(`kv-time-select-page > ${place}`), 15).waitFor();
    await expect.poll(() => selectMinutes(page, 15).count()).toBe(1);
  }
  await page.close();
});

it('a circuit counts rounds up to twelve, and follows the timing that the member saves', async () => {
  const { page, stored } = await openAsMember(`${CIRCUIT}/time-select`);
  const plus = button(page, texts.WORKOUT_LONGER);
  // The first click already leads to 2 rounds. Waiting for each label keeps the clicks from
  // running ahead of the page.
  for (let rounds = 2; rounds <= 12; rounds++) {
    await plus.click();
    await button(page, counted(texts.SELECT_ROUNDS, rounds)).waitFor();
  }
  await expect.poll(() => plus.isEnabled()).toBe(false);
  // Each length drew other warm-ups, whose files are fetched too.
  await page.locator('kv-time-select-page ion-progress-bar').waitFor({ state: 'detached' });
  const estimate = page.locator('ion-footer .estimate');
  // Kept for the end of the test, where the estimate must differ once the exercise length has
  // changed.
  const before = await estimate.textContent();

  await button(page, texts.ADVANCED_TIMING).click();
  await page.getByRole('button', { name: texts.LENGTH_EXERCISE }).click();
  await page.locator('ion-picker-column-option').getByText(counted(texts.SMART_SEC, 31), { exact: true }).click();
  // DONE is pressed only when the picker marks 31 as its active option, since the column may still
  // be moving after the click.
  await page.locator('ion-picker-column-option.option-active', { hasText: counted(texts.SMART_SEC, 31) }).waitFor();
  await button(page, texts.DONE).click();
  await button(page, texts.SAVE).click();
  // Three sources meet here: 12 rounds from the clicks, 31 seconds of exercise from the picker,
  // and the break of 31 from the member's document, which the save must leave as it was.
  await expect.poll(stored).toMatchObject({ userCircuitRounds: 12, exerciseLength: 31, breakLength: 31 });
  await expect.poll(() => page.locator('ion-footer .seconds-row input').inputValue()).toBe('31');
  await expect.poll(() => estimate.textContent()).not.toBe(before);
  await page.close();
});

it('a tap plays a station, a second one pauses it, and the player opens already playing', async () => {
  const { page } = await openAsMember(`${STRENGTH}/time-select`);
  // The radio's element is in no document: it is caught when it first plays.
  const radio = await page.evaluateHandle(() => {
    // The handle points to this object inside the page, so `sounds` sees the element as soon as
    // `play` has put it here. Both live as long as the document does: a full page load on the way
    // to the player would lose them.
    const caught: { audio?: HTMLMediaElement } = {};
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function () {
      if (this.src.includes('/music/')) caught.audio = this;
      return play.call(this);
    };
    return caught;
  });
  // Not being paused is not enough, as an element can be so while it still loads. A time above 0
  // shows that playback has moved.
  const sounds = () => radio.evaluate(({ audio }) => !!audio && !audio.paused && audio.currentTime > 0);
  await selectMinutes(page, 5).click();

  const station = page.locator('ion-item.station', { hasText: 'Power Hour' });
  // The label names what the next tap would do, so a playing station offers PAUSE. The third tap
  // leaves the music on for the player.
  for (const plays of [true, false, true]) {
    await station.click();
    await station.getByLabel(plays ? texts.PAUSE : texts.PLAY).waitFor();
    await expect.poll(sounds).toBe(plays);
  }

  await button(page, texts.BEGIN_WORKOUT).click();
  await page.waitForURL(`**${STRENGTH}/player/5`);
  const bar = page.locator('kv-workout-player-page kv-music-player:visible');
  await bar.getByText('Power Hour').waitFor();
  await expect
    .poll(async () => [await page.evaluate(() => globalThis.kv?.isPlaying), await sounds()])
    .toEqual([true, true]);
  await button(bar, texts.SKIP_SONG).click();
  await bar.getByText('Steady Beats').waitFor();
  await page.close();
});

it('a visitor goes straight from the length to the player', async () => {
  const page = await openPage({ path: `${STRENGTH}/time-select` });
  await button(page, texts.WORKOUT_LONGER).click();
  // For a visitor the switch stays disabled, also after a new length has been set.
  await expect.poll(() => page.getByRole('switch', { name: texts.WARM_UPS }).isEnabled()).toBe(false);
  // Unlike for the member above, no music choice and no BEGIN_WORKOUT come in between.
  await selectMinutes(page, 10).click();
  await page.waitForURL(`**${STRENGTH}/player/10`);
  await page.locator('kv-workout-player-page').waitFor();
  await expect.poll(() => page.evaluate(() => globalThis.kv?.workout?.workoutLength)).toBe(10);
  await page.close();
});
