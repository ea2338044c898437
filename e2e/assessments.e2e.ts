import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { deployment } from '../src/global/deployment/deployment';
import { body } from '../src/packages/pose-library/testing/synthetic-body';
import { accessibilityFaults } from './support/accessibility';
import { openPage } from './support/browser';
import {
  cameraStates,
  PERSON_FACING,
  passSeconds,
  playClip,
  showToCamera,
  useFakeCamera,
  useStandInDetector,
} from './support/fake-camera';
import { createSubscriber, services, type TestMember } from './support/members';

const LEAD_IN = 8;
/**
 * One repetition: two frames with the knee bent to 80, then two upright. Shown twice in a row, it
 * raises the count by 2.
 */
const SQUAT = [body({ knee: 80 }), body({ knee: 80 }), body(), body()];
const clipOf = (slug: string) =>
  `${deployment.emulators.storageBaseUrl}/${deployment.assetsBucket}/video/ios/${slug}.mp4`;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const count = async (page: Page) => Number(await page.locator('kv-rep-panel .count').textContent());

/**
 * Browsers fire "ended" when a camera is lost, not when the page itself stops the track, so the
 * event is sent by hand. It goes to the newest track, as earlier ones are no longer in use.
 */
const loseCamera = (page: Page) =>
  page.evaluate(() => window.fakeCamera.tracks.at(-1)?.dispatchEvent(new Event('ended')));

const setHidden = (page: Page, isHidden: boolean) =>
  page.evaluate((value) => {
    // An own property hides the getter that `document` inherits. It must be configurable, or a
    // second call couldn't define it again. The event has to follow, because a changed property
    // notifies nobody.
    Object.defineProperty(document, 'hidden', { value, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, isHidden);

const stored = async ({ uid }: TestMember, collection: string) =>
  (await services.firestore.collection(`users/${uid}/${collection}`).get()).docs.map((found) => found.data());

async function openWithCamera(pictureUrl?: string) {
  const member = await createSubscriber();
  // The manifest gives the page the app's origin without starting the app, so the camera is
  // already replaced when a test goes to its first real address.
  const page = await openPage({ member, path: '/manifest.json' });
  await useFakeCamera(page, pictureUrl);
  return { member, page };
}

/**
 * The heading is awaited first because the steps share the label of their button: a click that
 * came too early would fall on the step before.
 */
async function goThrough(page: Page, ...steps: string[]) {
  for (const step of steps) {
    await heading(page, step).waitFor();
    await button(page, texts.NEXT).click();
  }
}

const WHOLE_SETUP = [texts.LETS_GET_STARTED, texts.CHECK_VOLUME, texts.VIDEO_ACCESS, texts.POSITION_CAMERA];

/** The run begins when the last instruction has been spoken, which takes real time. */
async function countDownToRun(page: Page, timeout?: number) {
  // Time moves on by a second per poll, and only while the body is reported in view. Polling goes
  // on in real time, which leaves the spoken instruction room to finish.
  const hasBegun = async () => {
    if (await page.locator('.body-in-view').count()) await passSeconds(page, 1);
    return page.locator('kv-rep-panel').count();
  };
  await expect.poll(hasBegun, { timeout, interval: 200 }).toBe(1);
}

it('a member finds an assessment, allows the camera at the second try, and ends on a personal best', async () => {
  const { member, page } = await openWithCamera();
  await useStandInDetector(page);
  await page.goto('/assessments');
  const names = () => page.locator('kv-assessments-page kv-workout-card .label').allTextContents();
  await expect.poll(names).toContain('Sit-to-Stand Check');
  // `sort` works in place, so the names are read twice; sorting the one array would compare it
  // with itself.
  expect(await names()).toEqual((await names()).sort());
  await page.getByRole('link', { name: 'Sit-to-Stand Check' }).click();
  await page.getByRole('link', { name: texts.BEGIN_ASSESSMENT }).click();

  await goThrough(page, texts.LETS_GET_STARTED, texts.CHECK_VOLUME);
  await button(page, `${texts.LEARN_MORE}.`).click();
  await heading(page, texts.DATA_PRIVACY).waitFor();
  await button(page, texts.CLOSE).click();
  await page.locator('kv-data-privacy').waitFor({ state: 'detached' });
  await page.evaluate(() => (window.fakeCamera.refuses = true));
  await goThrough(page, texts.VIDEO_ACCESS);
  await page.getByText(texts.VIDEO_ACCESS_FAILED).waitFor();
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);
  await page.evaluate(() => (window.fakeCamera.refuses = false));
  await goThrough(page, texts.VIDEO_ACCESS, texts.POSITION_CAMERA);
  await heading(page, texts.WALK_INTO_FRAME).waitFor();
  // A camera lost during the setup leads back to the step that asks for it, not to an error
  // without a way on.
  await loseCamera(page);
  await page.getByText(texts.VIDEO_ACCESS_FAILED).waitFor();
  await goThrough(page, texts.VIDEO_ACCESS, texts.POSITION_CAMERA);
  await showToCamera(page, [body()]);
  await countDownToRun(page);

  await passSeconds(page, LEAD_IN + 1);
  await showToCamera(page, [body(), ...SQUAT, ...SQUAT]);
  await expect.poll(() => count(page)).toBe(2);

  // Neither under the music list nor after it does anything count, coach or advance.
  await button(page, texts.MUSIC).click();
  await page.locator('kv-music-playlist-page').waitFor();
  await showToCamera(page, [...SQUAT, body({ lean: 60 })]);
  // Twice the 30 seconds of the exercise: a run that went on under the list would be over by now.
  await passSeconds(page, 60);
  expect(await page.locator('ion-toast.kv-coaching').count()).toBe(0);
  // The member stands upright again before the list closes, so that the bent body isn't what the
  // returning page sees first.
  await showToCamera(page, [body()]);
  await page.goBack();
  await button(page, texts.PLAY).waitFor();
  // The return leaves the run paused, hence Play. Cancelling the question about the end resumes
  // it, hence Pause, without a tap on Play.
  await button(page, texts.END_WORKOUT_SM).click();
  await button(page, texts.CANCEL).click();
  await button(page, texts.PAUSE).waitFor();
  await showToCamera(page, [...SQUAT, body({ lean: 60 })]);
  await passSeconds(page, 1);
  await page.getByText('Watch back angleFromVertical').waitFor();
  await showToCamera(page, [body()]);
  await loseCamera(page);
  await page.getByText(texts.CAMERA_HAS_STOPPED).waitFor();
  await button(page, texts.CONTINUE).click();
  await button(page, texts.PAUSE).waitFor();
  await setHidden(page, true);
  await button(page, texts.CONTINUE).click();
  await button(page, texts.PAUSE).waitFor();
  await passSeconds(page, 40);

  await page.locator('kv-end-workout-page .new-personal-best').waitFor();
  // Three cameras were opened: at the second try, after the loss in the setup, and after the loss
  // during the run. The refused try opened none, and none may stay on.
  await expect.poll(() => cameraStates(page)).toEqual(['ended', 'ended', 'ended']);
  // Three repetitions are the two before the music list and the one after it; the squat under the
  // list is missing. Pauses don't count towards `totalTime`, and the 30 seconds appear as one
  // minute in the workout log.
  await expect
    .poll(() => stored(member, 'assessmentLogs'))
    .toMatchObject([
      { name: 'Sit-to-Stand Check', results: [{ exerciseSlug: 'chair-squat', reps: 3, totalTime: 30 }] },
    ]);
  await expect
    .poll(() => stored(member, 'workoutLogs'))
    .toMatchObject([{ slug: 'sit-to-stand-check', logType: 'assessment', minutesCompleted: 1 }]);

  await button(page, texts.WHATS_NEXT).click();
  await button(page, texts.OK_GOT_IT).click();
  await page.locator('kv-modal-end-assessment').waitFor({ state: 'detached' });
  await page.goBack();
  await page.locator('kv-assessment-page .last-completed').waitFor();
  await expect
    .poll(() => page.locator('kv-assessment-page kv-exercise-item').textContent())
    .toContain(texts.PERSONAL_BEST);
  expect(await page.locator('ion-toast.kv-coaching').count()).toBe(0);
});

it('says at once when the detector or the assessment is missing, and an early end saves nothing', async () => {
  const { member, page } = await openWithCamera();
  await page.route('**/pose-detector/pose.js', (route) => route.abort());
  await page.goto('/assessments/quick-squat-check/player');
  await page.getByText(texts.ASSESSMENT_UNAVAILABLE).waitFor();
  // The detector becomes available after the failure, and the page isn't loaded again: Try again
  // has to fetch it anew.
  await useStandInDetector(page);
  await button(page, texts.TRY_AGAIN).click();
  await goThrough(page, ...WHOLE_SETUP);
  await showToCamera(page, [body()]);
  await page.locator('.body-in-view').waitFor();
  await button(page, texts.MUSIC).click();
  await page.locator('kv-music-playlist-page').waitFor();
  // Longer than the three seconds in view that would otherwise start the run.
  await passSeconds(page, 5);
  expect(await page.locator('kv-rep-panel').count()).toBe(0);
  // Nor does it begin in the background, or on the return before the member has been seen again for three seconds.
  await setHidden(page, true);
  await page.goBack();
  await page.locator('kv-music-playlist-page').waitFor({ state: 'detached' });
  await setHidden(page, false);
  await page.locator('.body-in-view').waitFor();
  expect(await page.locator('kv-rep-panel').count()).toBe(0);
  await countDownToRun(page);
  await passSeconds(page, LEAD_IN + 1);
  await button(page, texts.END_WORKOUT_SM).click();
  await page.locator('ion-alert').getByRole('button', { name: texts.END_WORKOUT }).click();
  await page.locator('kv-end-workout-page').waitFor();
  // Enough for the exercise to run out, so a run that had survived its end would show up in the
  // logs that are read below.
  await passSeconds(page, 30);
  await expect.poll(() => cameraStates(page)).toEqual(['ended']);

  await page.goto('/assessments/no-such-check/player');
  await page.getByText(texts.ASSESSMENT_UNAVAILABLE).waitFor();
  expect(await stored(member, 'assessmentLogs')).toEqual([]);
});

it('the real detector counts the squats of a clip', { timeout: 480_000 }, async () => {
  // The setup needs both arms and legs in view, and the squat is drawn from the side.
  const { page } = await openWithCamera(PERSON_FACING);
  page.setDefaultTimeout(120_000);
  await page.goto('/assessments/sit-to-stand-check/player');
  await goThrough(page, ...WHOLE_SETUP);
  await countDownToRun(page, 200_000);
  await playClip(page, clipOf('squat'));
  await passSeconds(page, LEAD_IN + 1);
  // A lower bound, since the real detector may miss or add a squat depending on which pictures of
  // the clip it gets to see.
  await expect.poll(() => count(page), { timeout: 200_000 }).toBeGreaterThanOrEqual(2);
  await passSeconds(page, 30);
  await page.locator('kv-end-workout-page .new-personal-best').waitFor();
  await expect.poll(() => cameraStates(page)).toEqual(['ended']);
});
