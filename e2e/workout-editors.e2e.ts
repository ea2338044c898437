/*
 * Tests the editors in which staff keep workouts, exercises, studio workouts and meditations, by
 * working in the page and comparing the stored document after each step. Most tests store a record
 * under a slug of their own and open it by address; the first drafts one in the editor and follows
 * it to a member's phone. The steps of a test build on each other, as the same document is edited
 * throughout. Much of what is checked is when something is stored: some fields at once, lists of
 * exercises and meditations only with "Save".
 */
import { randomUUID } from 'node:crypto';
import type { DocumentReference } from 'firebase-admin/firestore';
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import { accessibilityFaults } from './support/accessibility';
import { openPage } from './support/browser';
import { chooseFile } from './support/choose-file';
import { choose, draftWorkout, enter, field, press, publishWorkout } from './support/content-editing';
import { pressKey } from './support/gestures';
import { activeSubscription, createMember, services } from './support/members';
import { dragRow, moveTo, openAsStaff, storeContent } from './support/staff';

/**
 * The eight characters before the first hyphen of a UUID: short enough for a name or a search, and
 * different from run to run.
 */
const uniqueWord = () => randomUUID().slice(0, 8);

/**
 * Waits until the alert is gone, so that the next step neither meets it in the way nor takes it
 * for a new one.
 */
async function answer(page: Page, button: string) {
  await press(page.locator('ion-alert'), button);
  await page.locator('ion-alert').waitFor({ state: 'detached' });
}

/**
 * Gives back an expectation that reads the document again until it matches, so the matcher behind
 * it has to be awaited. For a deleted document the value is undefined, which the last test makes
 * use of.
 */
const stored = (document: DocumentReference) => expect.poll(async () => (await document.get()).data());

it('staff make, translate and publish a workout, which plays in that environment only', async () => {
  const word = uniqueWord();
  const page = await openAsStaff('/workout-admin');
  const editor = page.locator('kv-edit-workout');
  const workout = await draftWorkout(page, `Core Blast! ${word}`, `core-blast-${word}`);
  // Compares the list by its length and its fourth entry alone and leaves open which exercises the
  // first three are.
  await stored(workout).toMatchObject({ exercises: { length: 4, 3: 'break' }, timingStyle: 'standard' });

  await press(editor, 'Edit Translations');
  const translations = page.locator('firestore-data-translation-edit');
  await enter(translations, 'German', `Rumpfkraft ${word}`);
  await press(translations, 'Done');
  await publishWorkout(page, word, 'Beta');
  await page.close();

  const member = await createMember({ userDoc: { currentAccountStatus: activeSubscription() } });
  // The dotted key sets the language and leaves the rest of the member's account as it was made.
  await services.firestore.doc(`users/${member.uid}`).update({ 'account.locale': 'de' });
  const phone = await openPage({ member, path: '/workout-library', locale: 'de' });
  // Without this wait the empty result below could mean that the library hadn't loaded yet.
  await phone.locator('kv-workout-item').first().waitFor();
  await phone.locator('kv-search-field input').fill(`Rumpfkraft ${word}`);
  // The same search is made in two environments: it finds nothing where the app starts, and finds
  // the workout after the move to beta, where it was published.
  await phone.locator('kv-zero-state').waitFor();
  await moveTo(phone, 'beta');
  await phone.locator('kv-workout-item', { hasText: `Rumpfkraft ${word}` }).click();
  await phone.locator('kv-workout-page .footer-cta ion-button').click();
  // Matches the singular and the plural, as the number of minutes isn't fixed here.
  await phone.getByRole('button', { name: /Minuten? auswählen/ }).click();
  await press(phone, 'Workout beginnen');
  await expect.poll(() => phone.evaluate(() => globalThis.kv?.isPlaying)).toBe(true);
});

// Each edit is followed by a look at the neighbouring fields, including one that somebody else
// changes in between.
it('an edit changes what was edited and nothing else', async () => {
  const slug = `older-${uniqueWord()}`;
  const exercises = ['squat', 'burpee', 'plank-pose'];
  // Nothing in this test edits these fields, so they have to be found unchanged after the other
  // edits.
  const others = { timingStyle: 'circuit', isDev: true, isKids: true };
  const workout = await storeContent('workouts', { slug, name: 'Older', exercises, ...others });
  const page = await openAsStaff(`/workout-admin/${slug}`);
  const editor = page.locator('kv-edit-workout');
  await editor.getByText('Count: 3').waitFor();
  await expect.poll(() => editor.getByRole('button', { name: 'Delete this Firestore entry' }).isDisabled()).toBe(true);
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);

  // A slug that is already taken gets a message and isn't stored: the check below still finds the
  // old one.
  await enter(editor, 'Slug', 'Runners Stretch!');
  await page.getByText('Please use a unique slug').waitFor();
  // Written behind the back of the open editor. The description that is entered next must be
  // stored without the old name, or "Older" would come back.
  await workout.update({ name: 'Renamed by somebody else' });
  await enter(editor, 'Description', 'New words');
  await stored(workout).toMatchObject({ slug, exercises, name: 'Renamed by somebody else', description: 'New words' });

  await choose(editor, 'Category', 'yoga');
  await enter(editor, 'Activity Weight', '9');
  // `allowShuffle` wasn't in the record when it was stored, so the editor has added it along with
  // the edits. The weight was entered as text and has to arrive as the number 9.
  await stored(workout).toMatchObject({ ...others, allowShuffle: false, activityKey: 'yoga', activityWeight: 9 });

  // Removing an exercise changes the page from three to two but isn't stored by itself. "Cancel"
  // drops it, and the stored list still has its three.
  await editor.locator('.entry ion-button').first().click();
  await editor.getByText('Count: 2').waitFor();
  await press(editor, 'Cancel');
  await page.locator('kv-searchbar').waitFor();
  await stored(workout).toMatchObject({ exercises });

  await page.goto(`/workout-admin/${slug}`);
  await press(editor, 'Play');
  await page.locator('kv-workout-player-page').waitFor();

  // A write to a document that has been deleted is refused.
  await page.goto(`/workout-admin/${slug}`);
  // The exercise is removed while the document still exists, so that there is something to lose
  // when "Save" is refused. The editor has to stay open with its two exercises.
  await editor.locator('.entry ion-button').first().click();
  await workout.delete();
  await press(editor, 'Save');
  await page.getByText('Your changes were not saved.').waitFor();
  expect(await editor.getByText('Count: 2').isVisible()).toBe(true);
});

it('entries are moved by key and by pointer, get a timing of their own, and wait for "Save"', async () => {
  const slug = `moved-${uniqueWord()}`;
  const exercises = ['squat', 'burpee', 'plank-pose'];
  const workout = await storeContent('workouts', { slug, name: 'Moved', exercises });
  const page = await openAsStaff(`/workout-admin/${slug}`);
  const editor = page.locator('kv-edit-workout');
  const handles = editor.locator('ion-reorder');
  // A function and not a fixed list, because the order is read again at each poll.
  const shown = () => editor.locator('.entry > ion-label').allTextContents();
  // `allTextContents` doesn't wait for anything, so without this line the three names could be
  // read before the rows are there.
  await handles.last().waitFor();
  const [squat, burpee, plank] = await shown();

  // Squat, burpee, plank becomes burpee, squat, plank by one step down with the key. Dragging the
  // third row to the top then gives plank, burpee, squat.
  await pressKey(handles.first(), 'ArrowDown');
  await expect.poll(shown).toEqual([burpee, squat, plank]);
  await dragRow(editor, 2, 0);
  await expect.poll(shown).toEqual([plank, burpee, squat]);

  await editor.getByRole('switch', { name: 'Advanced Timing' }).click();
  // The first row is the plank by now, so 35 seconds belong to it, and the other two keep 30.
  await editor.locator('.entry').first().getByText('30sec').click();
  await press(page.locator('kv-select-exercise-options'), '35 sec');
  await editor.getByText('35sec').waitFor();
  // Neither the new order nor the timing may have been stored yet; "Save" stores both together,
  // the options in the order of the exercises.
  await stored(workout).toMatchObject({ exercises });
  await press(editor, 'Save');
  await stored(workout).toMatchObject({
    exercises: ['plank-pose', 'burpee', 'squat'],
    exercisesWithOptions: [35, 30, 30].map((exerciseLength) => ({ timing: 'time', exerciseLength })),
  });
});

it('staff describe an exercise and give it its files', async () => {
  const [slug, alias] = [`exercise-${uniqueWord()}`, `alias${uniqueWord()}`];
  // Only the second link may become an anchor on the page. The first has a scheme that runs as
  // script when it is followed.
  const links = ['javascript:alert(1)', 'https://example.com/form'];
  const exercise = await storeContent('exercises', { slug, name: slug, isAlpha: true, links });
  const page = await openAsStaff(`/exercise-admin/${slug}`);
  const editor = page.locator('kv-edit-exercise');
  // Sent to the browser and run there, so it can use nothing but the element it is given. A video
  // has to be muted as well as running; for sound it is enough that it runs.
  const isPlaying = (media: HTMLMediaElement) => media.currentTime > 0 && (media.localName === 'audio' || media.muted);
  await expect.poll(() => editor.locator('video').evaluate(isPlaying)).toBe(true);
  await expect.poll(() => editor.locator('.text-row a').allTextContents()).toEqual([links[1]]);
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);

  await choose(editor, 'Difficulty', 'Hard');
  await editor.getByRole('checkbox', { name: 'change sides halfway' }).click();
  await enter(editor, 'Pause At', '1500');
  // The fraction is cut off: 4000.7 is stored as 4000, next to the 1500 from the field before.
  await enter(editor, 'Play Again At', '4000.7');
  await press(editor, 'Progression Exercises');
  await page.locator('kv-edit-exercise-list kv-exercise-item').first().click();
  await press(page.locator('kv-edit-exercise-list'), 'Save');
  await press(editor, '+ Add Alias');
  await page.locator('ion-alert input').fill(alias);
  await answer(page, 'Create');
  // Which exercise comes first in the list isn't fixed, so any slug will do, but there has to be
  // exactly one.
  await stored(exercise).toMatchObject({
    difficulty: 3,
    videoTiming: [1500, 4000],
    progressionExercises: [expect.any(String)],
    aliases: [alias],
  });

  await press(editor, 'Play Lumi Audio');
  await expect.poll(() => editor.locator('audio').first().evaluate(isPlaying)).toBe(true);
  const frame = editor.locator('upload-image-to-gcs').last();
  await chooseFile(frame.locator('button'), 'src/public/assets/img/athlete.jpg');
  // The width stays 0 until the browser has loaded and read the picture, so this shows more than
  // that an address was set.
  await expect.poll(() => frame.locator('img').evaluate((image: HTMLImageElement) => image.naturalWidth)).not.toBe(0);

  await press(editor, 'Save');
  // The alias exists for this exercise alone, so the search has to leave one row. It shows the
  // slug because the exercise was stored with the slug as its name.
  await page.locator('kv-searchbar input').fill(alias);
  await expect.poll(() => page.locator('kv-content-list .row .name').allTextContents()).toEqual([slug]);
});

it('a studio workout is saved when it is complete, a meditation only on request', async () => {
  const slug = `class-${uniqueWord()}`;
  // Together with the lists below this answers what the editor asks for, except for the category
  // and the body parts.
  const answers = { classification: 'standard', releaseTimestamp: 1, recommendedAge: 'any' };
  const lists = { equipmentTypes: [], avoidanceAreas: [], careAreas: [] };
  const studio = await storeContent('studioWorkouts', { slug, name: slug, ...answers, ...lists });
  const page = await openAsStaff(`/studio-workout-admin/${slug}`);
  const editor = page.locator('kv-edit-studio-workout');
  await choose(editor, 'Category', 'yoga');
  await editor.getByText('Still to be set: bodyParts').waitFor();
  await expect.poll(() => editor.getByRole('button', { name: 'Save' }).isDisabled()).toBe(true);
  // The choice is confirmed with nothing picked. An empty list counts as an answer while a missing
  // one doesn't, so "Save" can be pressed now and [] is stored.
  await press(editor, 'Body Parts');
  await answer(page, 'OK');
  await press(editor, 'Save');
  await stored(studio).toMatchObject({ bodyParts: [], activityKey: 'yoga' });

  const calm = await storeContent('meditations', { slug: `calm-${slug}`, name: 'Calm', language: 'en' });
  const meditation = page.locator('kv-edit-meditation');
  await page.goto(`/meditation-admin/calm-${slug}`);
  await enter(meditation, 'Duration', '12');
  // This slug is refused with an alert. After "Save" the meditation still has its own slug, while
  // the duration entered before it is kept.
  await enter(meditation, 'Slug', 'squat');
  await answer(page, 'OK');
  // Checked before "Save": the duration is in the field but must not be in the store yet.
  await stored(calm).not.toHaveProperty('duration');
  await press(meditation, 'Save');
  await stored(calm).toMatchObject({ slug: `calm-${slug}`, duration: '12' });

  // "Save" follows the slug while it is typed.
  await page.goto(`/meditation-admin/calm-${slug}`);
  // Gives back the expectation and not a result, so the caller adds the value it wants and awaits
  // it.
  const isSaveOff = () => expect.poll(() => meditation.getByRole('button', { name: 'Save' }).isDisabled());
  await enter(meditation, 'Slug', '');
  await isSaveOff().toBe(true);
  // Fills the field and goes straight to "Save", which must already be usable again after the
  // empty slug had turned it off.
  await field(meditation, 'Slug').fill(`still-${slug}`);
  await press(meditation, 'Save');
  await stored(calm).toMatchObject({ slug: `still-${slug}` });

  // The record is reached under its new slug from here on. The question before deleting names the
  // language too, which was stored as "en".
  await page.goto(`/meditation-admin/still-${slug}`);
  await press(meditation, 'Delete');
  await page.getByText('Really delete Calm (English)?').waitFor();
  await answer(page, 'OK');
  await stored(calm).toBeUndefined();
});
