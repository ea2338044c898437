/*
 * Drives the staff pages for assessments and exercises in a browser and compares what they leave
 * in Firestore. A detector that answers with one prepared body takes the place of the real one, so
 * that measured angles are known beforehand. The tests work under random slugs, which keeps their
 * documents apart from content that is there already.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright';
import { expect, it, onTestFinished } from 'vitest';
import { body } from '../src/packages/pose-library/testing/synthetic-body';
import { accessibilityFaults } from './support/accessibility';
import { useStandInDetector } from './support/fake-camera';
import { fillIn } from './support/fill-in';
import { pressKey } from './support/gestures';
import { services } from './support/members';
import { openAsStaff, storeContent } from './support/staff';

/**
 * Takes the last match, since Playwright refuses to click a locator that fits several elements,
 * and a label such as Save or Next can occur more than once in the page.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();

/** On a busy machine the real detector needs longer for its first answer than a clip lasts. */
async function openWithStandIn(path: string) {
  const page = await openAsStaff(path);
  await useStandInDetector(page);
  await page.evaluate((frame) => (window.poseFrames = [frame]), body({ knee: 80 }));
  return page;
}

async function chooseFromSheet(page: Page, entry: string) {
  await button(page, 'Add criteria or generate data').click();
  await button(page, entry).click();
  await page.locator('ion-action-sheet').waitFor({ state: 'detached' });
}

/**
 * Waiting for "detached" passes at once if no modal is open, so it isn't by itself a sign that
 * something has been written.
 */
async function save(page: Page) {
  await button(page, 'Save').click();
  await page.locator('ion-modal').waitFor({ state: 'detached' });
}

it('staff pick, order and save an assessment, and play one without a camera', async () => {
  const slug = `check-${randomUUID()}`;
  const page = await openWithStandIn('/assessment-admin');
  await page.locator('env-chips .deployed').first().waitFor();
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);
  await button(page, 'Add').click();
  const offered = page.locator('kv-edit-assessment-page kv-virtual-scroll ion-item');
  // Squat goes in twice, as duplicates are allowed. The search then leaves one item, which the
  // button below it adds, so the draft holds squat, running, squat, jack.
  for (const name of [/^Squat$/, /Running/, /^Squat$/]) await offered.filter({ hasText: name }).click();
  await page.locator('kv-search-field input').fill('jack');
  await expect.poll(() => offered.count()).toBe(1);
  await button(page, /1 exercise/).click();
  await button(page, 'Next').click();

  const details = page.locator('kv-edit-assessment-details');
  await fillIn(details.getByLabel('Name'), slug);
  await fillIn(details.getByLabel('Slug'), slug);
  await details.getByText('Dev', { exact: true }).click();
  await details.getByText(`fa-welcome-${slug}.mp3`).waitFor();
  await details.locator('ion-back-button').click();
  await details.waitFor({ state: 'detached' });
  await button(page, 'Next').click();
  // Without the first Squat the list is running, squat, jack. ArrowDown moves its first entry one
  // place down, which gives the stored order squat, running, jack.
  await details.getByRole('button', { name: 'Remove Squat' }).first().click();
  await expect.poll(() => details.locator('ion-reorder').count()).toBe(3);
  await pressKey(details.locator('ion-reorder').first(), 'ArrowDown');
  await save(page);

  const { docs } = await services.firestore.collection('assessments').where('slug', '==', slug).get();
  // Registered before the comparison, so that the document is removed even if that fails.
  onTestFinished(() => services.firestore.recursiveDelete(docs[0].ref));
  expect(docs.map((found) => found.data())).toMatchObject([
    { name: slug, isDev: true, customKeys: ['kavora'], exercises: ['squat', 'running-in-place', 'jumping-jack'] },
  ]);
  await button(page, `Edit ${slug}`).waitFor();

  await button(page, 'Play Sit-to-Stand Check').click();
  await page.locator('kv-assessment-player-page kv-rep-panel').waitFor();
  expect(page.url()).toMatch(/\/assessment-admin$/);
});

it('an edit of an exercise keeps what the form does not show, and what others stored meanwhile', async () => {
  const slug = `move-${randomUUID()}`;
  // These fields are in the seed and again in the expected result: a save that rebuilt the
  // criteria from the form's inputs alone would drop them.
  const zone = { targetThresholdZone: 'b', thresholdZoneStart: 130 };
  const repCriteria = [{ bodyPart: 'knee', dataKey: 'angle', thresholdA: 155, thresholdB: 110, ...zone }];
  const stored = await storeContent('assessmentExercises', { slug, name: slug, repCriteria });
  const page = await openWithStandIn('/assessment-admin');
  await page.locator('ion-segment-button', { hasText: 'Exercises' }).click();
  await button(page, `Edit ${slug}`).click();
  // An emptied threshold is stored as 0; it doesn't stay at 110.
  await fillIn(page.getByLabel('Threshold B'), '');
  expect(page.url()).toContain(`/assessment-admin/exercises/${slug}`);
  await fillIn(page.getByLabel('Default Exercise Length'), '45');
  await chooseFromSheet(page, 'Add Coaching Criteria');
  await fillIn(page.getByLabel('Goal (Beginner)'), '35');
  await page.getByText('so its angleFromVertical is measured').waitFor();
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);

  await button(page, 'Test').click();
  const trial = page.locator('kv-test-assessment-exercise-modal');
  await trial.getByRole('button', { name: 'Cancel' }).click();
  await trial.waitFor({ state: 'detached' });
  // Changes the name while the form still holds the old one. A save that wrote the whole form
  // would put the slug back as name.
  await stored.update({ name: 'Renamed' });
  await save(page);
  await expect
    .poll(async () => (await stored.get()).data())
    .toMatchObject({
      name: 'Renamed',
      defaultExerciseLength: 45,
      repCriteria: [{ thresholdA: 155, thresholdB: 0, ...zone }],
      coachingCriteria: [{ coachArea: 'back', goals: { beginner: 35, advanced: 0 } }],
    });
});

it('an unknown address begins an exercise, whose clip the detector measures', async () => {
  const slug = `move-${randomUUID()}`;
  const page = await openWithStandIn(`/assessment-admin/exercises/${slug}`);
  await chooseFromSheet(page, 'Generate Data');
  await button(page, 'Video Link').click();
  // So that a busy machine gets to see some of its pictures.
  await page.locator('#video').evaluate((video: HTMLVideoElement) => (video.defaultPlaybackRate = 0.3));
  // The slower rate has to be set before this: loading a clip resets a video's playbackRate to its
  // defaultPlaybackRate.
  await page.getByPlaceholder('Url or slug').fill('squat');
  await button(page, 'OK').click();
  // The detector sees a knee of 80 in whatever picture it is given, so the highest and the lowest
  // angle are the same.
  await page
    .locator('ion-item', { hasText: /Knee Angle\s*Max: 80 Min: 80/ })
    .first()
    .waitFor();
  await button(page, 'Cancel').click();
  await page.locator('ion-modal').waitFor({ state: 'detached' });

  await button(page, 'Save').click();
  await page.waitForURL('**/assessment-admin/exercises');
  const { docs } = await services.firestore.collection('assessmentExercises').where('slug', '==', slug).get();
  onTestFinished(() => services.firestore.recursiveDelete(docs[0].ref));
  // No length was entered, so 60 is what a new exercise starts with.
  expect(docs.map((found) => found.get('defaultExerciseLength'))).toEqual([60]);
});
