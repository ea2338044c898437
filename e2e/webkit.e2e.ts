/*
 * Signs members in and takes them through a workout, a meditation and the editor of a challenge in
 * WebKit, to test what depends on the browser: sound and video, the clipboard and the choice of a
 * file. Each test makes its own member or organization, opens the login page, signs in and is then
 * led on inside the app. The two players are sped up by a replaced `setInterval`, and their result
 * is read from the stored logs and not from the screen.
 */
import { Key } from 'selenium-webdriver';
import { describe, expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { challengeLink } from '../src/global/challenges/challenge-links';
import { createChallenge } from './support/challenges';
import { createSubscriber, services, type TestMember } from './support/members';
import { createOrganization } from './support/organizations';
import { openWebkit, type WebkitPage } from './support/webkit';

/**
 * Returns only when the saved state says that the member is loaded, which can be later than the
 * home page. A test that opened a workout earlier could have it rebuilt while it plays.
 */
async function signIn(page: WebkitPage, { email, password }: TestMember) {
  await page.type('input[name=email]', email);
  await page.type('input[name=password]', password);
  await page.tap('kv-firebase-ui-wrapper form > ion-button');
  await page.waitFor('kv-home-page');
  // Settings that come later would build an open workout anew.
  await page.until('the member has arrived', () =>
    page.driver.executeScript(() => localStorage.getItem('CapacitorStorage.kv:state')?.includes('"userLoaded":true')),
  );
}

/** From now on the seconds that a page begins to count pass ten times as fast. */
const hurry = ({ driver }: WebkitPage) =>
  driver.executeScript(() => {
    // Keeps the browser's own function before the name on `window` is replaced; otherwise the
    // faster one would call itself. An interval of 1000 ms then fires after 100. Intervals already
    // running keep their pace, and `setTimeout` isn't touched.
    const { setInterval } = window;
    const hurried = (run: () => void, ms: number) => setInterval(run, ms / 10);
    Object.assign(window, { setInterval: hurried });
  });

/**
 * Reads past the app, straight from the store, so a log counts only when it has really been
 * written.
 */
const logsOf = async ({ uid }: TestMember) =>
  (await services.firestore.collection(`users/${uid}/workoutLogs`).get()).docs.map((log) => log.data());

// What Safari and every browser on an iPhone are made of. `npm test` leaves it out where it can't be had.
describe.skipIf(process.env.WITHOUT_WEBKIT)('in WebKit', () => {
  // Starts at normal speed to show that picture and sound run, and is sped up only afterwards to
  // reach the end.
  it('a member signs in, and plays a workout with picture and sound to its stored log', async () => {
    const member = await createSubscriber();
    const page = await openWebkit({ path: '/login' });
    await signIn(page, member);
    await page.leadTo('/collections/mornings/runners-stretch/player/1');
    await page.tap('#workout-play-button:not([disabled])');
    // The first sound may come seconds late here.
    await page.until('video and voice play', () =>
      page.driver.executeScript(() =>
        ['#workout-video', '#exercise-audio'].every(
          (player) => document.querySelector<HTMLMediaElement>(player)!.currentTime > 0,
        ),
      ),
    );

    // Pauses first and goes on after the change, because a count that is already running would
    // keep its old interval.
    await page.tap('#workout-play-button');
    await hurry(page);
    await page.tap('#workout-play-button');
    await page.waitFor('kv-end-workout-page', 'Runner');
    // The list has to match in length too, so a workout that was logged twice would fail.
    await expect.poll(() => logsOf(member)).toMatchObject([{ slug: 'runners-stretch', minutesCompleted: 1 }]);
  });

  it('a meditation begins, ends and is logged', async () => {
    const member = await createSubscriber();
    const page = await openWebkit({ path: '/login' });
    await signIn(page, member);
    await page.leadTo('/collections/mindfulness-and-meditations/body-scan');
    // Done before the player is opened, so its count is fast from the start and needs no pause.
    await hurry(page);
    await page.tap('kv-workout-page ion-footer ion-button');
    // Asks for a minute from 1 to 9 before the colon: "0:59" doesn't match, "1:00" does. While
    // there are no controls yet, the empty text doesn't match either, and the wait goes on.
    await page.until('a minute was listened to', () =>
      page.driver.executeScript(() => /^[1-9]:/.test(document.querySelector('kv-media-controls')?.timeString ?? '')),
    );
    await page.tap('kv-meditation-player-page ion-button', texts.END_WORKOUT_SM);
    await page.tap('ion-alert button', texts.END_MEDITATION);
    await page.waitFor('kv-end-meditation-page');
    await expect.poll(() => logsOf(member)).toMatchObject([{ slug: 'body-scan', type: 'meditation' }]);
  });

  it('a link is copied from a sheet, and a picture chosen for a text after a question', async () => {
    const { orgId, path, admin } = await createOrganization();
    const { id } = await createChallenge({ orgId, title: { en: 'Spring' } });
    // A wide window, unlike in the two tests above, which leave the size to the helper.
    const page = await openWebkit({ path: '/login', size: { width: 1280, height: 800 } });
    await signIn(page, admin);
    await page.leadTo(`${path}/challenges`);
    await page.tap('kv-view-org-challenges-page ion-segment-button', texts.ACTIVE);
    await page.tap('kv-view-org-challenges-page .opener', 'Spring');
    await page.tap('ion-action-sheet button', texts.COPY_CHALLENGE_LINK);

    // The row is opened a second time because choosing an entry has closed its sheet.
    await page.tap('kv-view-org-challenges-page .opener', 'Spring');
    await page.tap('ion-action-sheet button', texts.EDIT_CHALLENGE);
    await page.tap('kv-edit-challenge-modal ion-item', texts.DESCRIPTION);
    await page.tap('kv-rich-text-editor .ql-editor');
    // Pasting into the editor shows what the entry of the sheet has put on the clipboard: the link
    // of this very challenge must appear.
    await page.type('kv-rich-text-editor .ql-editor', Key.chord(Key.CONTROL, 'v'));
    await page.waitFor('kv-rich-text-editor .ql-editor', challengeLink(id));
    await page.tap('kv-rich-text-editor .ql-image');
    // The press that goes on from the question is handed over as a function, so that the helper
    // can run it at the moment it is ready to supply the file.
    await page.chooseFile(
      () => page.tap('ion-alert button', texts.UPLOAD_IMAGE_ALERT_CONTINUE),
      'src/public/assets/img/athlete.jpg',
    );
    await page.waitFor('kv-rich-text-editor img');
  });
});
