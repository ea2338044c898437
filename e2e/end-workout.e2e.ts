/*
 * Plays a workout in a real browser through to the page that shows its result, and compares what
 * the page says with what Firestore holds. The first test runs on a page clock that is installed
 * before the player opens, so the seeded log, the count for the week and the final wait all hang
 * on that one moment. The second opens the end page by its address, puts a photo behind the
 * figures and reads the pixels of the shared picture in each of its two shapes.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { chooseFile } from './support/choose-file';
import { activeSubscription, createMember, services } from './support/members';
import { playFor } from './support/play-for';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * A string pattern replaces its first match only, so each placeholder may stand just once in the
 * translation.
 */
const weekNote = (completed: number, total: number) =>
  texts.WORKOUTS_COMPLETED.replace('%{completed}', String(completed)).replace('%{total}', String(total));

it('a workout ends on its figures, is saved once and counts for the week', async () => {
  // A Wednesday of the past, so that the week is the same throughout and the sign-in has not expired.
  const time = new Date(2024, 4, 15, 12).getTime();
  // The earlier log is stamped 11:00 on the same Wednesday, one hour before the page's clock. It
  // already counts as one, so the workout played below makes two of three.
  const member = await createMember({
    userDoc: { currentAccountStatus: activeSubscription() },
    workoutLogs: [{ id: 'earlier', slug: 'runners-stretch', minutesCompleted: 5, timestampMillis: time - 3_600_000 }],
  });
  const page = await openPage({ member, path: '/help' });
  // The clock goes in while another page is open, and the goto that follows loads the player under
  // it.
  await page.clock.install({ time });
  await page.goto('/collections/mornings/runners-stretch/player/5');
  const toasts: string[] = [];
  await page.exposeFunction('toastShown', (message: string) => toasts.push(message));
  // The listener belongs to the current document, so it has to follow the goto; another full load
  // would drop it.
  await page.evaluate(`addEventListener('ionToastWillPresent', ({ target }) => toastShown(target.message))`);
  await playFor(page, 90);

  const end = page.locator('kv-end-workout-page');
  await end.getByText(weekNote(2, 3)).waitFor();
  const stored = async (name: string) =>
    (await services.firestore.collection(`users/${member.uid}/${name}`).get()).docs.map((found) => found.data());
  // For arrays toMatchObject compares the length too, so a second entry would fail here as well as
  // a wrong one.
  await expect.poll(() => stored('collectionWorkoutsCompleted')).toMatchObject([{ completed: true }]);
  const saved = (await stored('workoutLogs')).filter(({ id }) => id !== 'earlier');
  // 90 seconds of play are 1.5 minutes, and the page has to show the same figure.
  expect(saved).toMatchObject([{ minutesCompleted: 1.5 }]);
  await end.getByText('1.5 min').waitFor();
  await end.getByRole('img', { name: `${saved[0].calories} ${texts.CALORIES_BG}` }).waitFor();

  await button(page, texts.INVITE_COMPANION).click();
  // The name contains the saved log's id, which ties the invitation to this very workout.
  await page.getByRole('img', { name: `/group-workout/${saved[0].id}` }).waitFor();
  await button(page, texts.CLOSE).click();

  await end.getByRole('button', { name: texts.WORKOUTS_THIS_WEEK }).click();
  await page.getByRole('radio', { name: /^5/ }).click();
  await button(page, texts.SAVE).click();
  await end.getByText(weekNote(2, 5)).waitFor();

  // A write that is still on its way when the clock leaps would pass for one without an answer.
  const account = services.firestore.doc(`users/${member.uid}`);
  await expect.poll(async () => (await account.get()).get('profile.weeklyGoal')).toBe(5);

  // By now a missing log would have been sent a second way.
  await page.clock.runFor(11_000);
  // The two are the seeded log and this one. The list of toasts is compared whole, so a repeated
  // or an unexpected message fails too.
  expect(await stored('workoutLogs')).toHaveLength(2);
  expect(toasts).toEqual([texts.ADDED_TO_KAVORA]);

  await end.getByRole('link', { name: texts.GO_TO_MY_KAVORA }).click();
  await page.waitForURL('**/my-kavora');
});

it('the figures are shared as a picture over the member’s photo, upright or square', async () => {
  const page = await openPage({ path: '/collections/mornings/runners-stretch/end-workout/40/5' });
  const greenPhoto = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1000, height: 750 });
    Object.assign(canvas.getContext('2d')!, { fillStyle: 'lime' }).fillRect(0, 0, 1000, 750);
    return canvas.toDataURL().split(',')[1];
  });
  await chooseFile(button(page, texts.TAKE_PHOTO), {
    name: 'me.png',
    mimeType: 'image/png',
    buffer: Buffer.from(greenPhoto, 'base64'),
  });
  const background = page.locator('.end-picture:not(.blurred) img');
  // The 1000 by 750 photo arrives at half its size, still 4:3. Polling also makes sure that it is
  // in place before anything is shared.
  await expect
    .poll(() =>
      background.evaluate(({ naturalWidth, naturalHeight }: HTMLImageElement) => [naturalWidth, naturalHeight]),
    )
    .toEqual([500, 375]);

  await button(page, texts.SHARE).click();
  const modal = page.locator('kv-share-svg-modal');
  async function sharedPicture() {
    const share = modal.getByRole('button', { name: texts.SHARE });
    // The wait for the download starts before the click, or a quick download could be missed.
    const [download] = await Promise.all([page.waitForEvent('download'), share.click()]);
    expect(download.suggestedFilename()).toBe('share-kavora.png');
    await page.locator('ion-loading').waitFor({ state: 'detached' });
    // The function travels to the page as source text, so it can use nothing from this module but
    // its argument.
    return page.evaluate(describePicture, await readFile(await download.path(), 'base64'));
  }
  expect(await sharedPicture()).toEqual({ size: [1080, 1920], hasPhoto: true, hasWords: true });
  await modal.locator('ion-segment-button').last().click();
  expect(await sharedPicture()).toEqual({ size: [1080, 1080], hasPhoto: true, hasWords: true });
});

/** Runs in the page: green in a corner is the photo, white in the lower two thirds is the words. */
async function describePicture(base64: string) {
  const picture = Object.assign(new Image(), { src: `data:image/png;base64,${base64}` });
  await picture.decode();
  const { width, height } = picture;
  const canvas = new OffscreenCanvas(width, height).getContext('2d')!;
  canvas.drawImage(picture, 0, 0);
  // Lime is (0, 255, 0), and 255 > 0 + 100 holds; on white 255 > 355 doesn't. The alpha check
  // rules out a transparent corner.
  const [red, green, , alpha] = canvas.getImageData(5, 5, 1, 1).data;
  // The area starts a third of the way down and reaches past the lower edge: from 640 to 2560 in a
  // picture 1920 high. Pixels outside the canvas read as zero, so they can't pass for white.
  const pixels = new Uint32Array(canvas.getImageData(0, height / 3, width, height).data.buffer);
  return { size: [width, height], hasPhoto: green > red + 100 && alpha === 255, hasWords: pixels.includes(0xffffffff) };
}
