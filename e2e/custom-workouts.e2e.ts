/*
 * Follows members' own workouts through building, editing, playing, reordering, sharing, deleting
 * and saving without the cloud. The helpers drive the two editor pages, first the exercise picker
 * and then the details, where the workout gets its name and is saved. Results are read in three
 * places: the visible list, the player's state in the page, and the documents in Firestore. These
 * settle at different times, so most of the checks poll. Orders and names are chosen so that a
 * wrong position shows up in the comparison.
 */
import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import type { CustomWorkoutDoc } from '../src/global/custom-workouts/custom-workout';
import { openPage } from './support/browser';
import { fillIn } from './support/fill-in';
import { pressKey } from './support/gestures';
import { activeSubscription, createMember, services, type TestMember } from './support/members';

/**
 * Searching within one component matters where several pages or dialogs hold a button of the same
 * name; the exact match keeps a short label from finding a longer one.
 */
const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
const picker = (page: Page) => page.locator('kv-edit-workout-page');
const details = (page: Page) => page.locator('kv-edit-workout-details-page');
/**
 * Pages left behind can stay in the document while hidden, so only visible titles count. The texts
 * are read at once, without waiting, so callers have to poll.
 */
const listed = (page: Page) => page.locator('kv-custom-page ion-item h2:visible').allTextContents();

/**
 * Lower orders come first, and negative ones are allowed. The random id lets a test build share
 * addresses without meeting another run's workout.
 */
const ownWorkout = (name: string, order: number) =>
  ({ id: `-${crypto.randomUUID()}`, name, order, category: 'strength', workout: ['squat'] }) as CustomWorkoutDoc;

/**
 * Only the uid is needed, so a user record from the auth service will do as well as a test member.
 * Workouts marked as deleted are included, since the documents remain.
 */
async function stored({ uid }: Pick<TestMember, 'uid'>) {
  const { docs } = await services.firestore.collection(`users/${uid}/customWorkouts`).orderBy('order').get();
  return docs.map((found) => found.data());
}

async function pick(page: Page, name: string) {
  await picker(page).getByRole('searchbox').fill(name);
  // The click looks inside the first result only, so it waits until the search has brought the
  // wanted exercise to the top.
  await picker(page).locator('kv-exercise-item').first().getByText(name, { exact: true }).click();
}

async function saveAs(page: Page, name: string) {
  await fillIn(details(page).getByLabel(texts.NAME, { exact: true }), name);
  await button(details(page), texts.SAVE).click();
  await details(page).waitFor({ state: 'detached' });
}

async function drag(page: Page, handle: Locator, ...targets: Locator[]) {
  await handle.hover();
  // The places are measured before the button goes down, because rows shift aside during a drag.
  // Each target is thus where its row lay at rest, and the pointer goes to its upper left corner.
  const places = await Promise.all(targets.map((target) => target.boundingBox()));
  await page.mouse.down();
  for (const place of places) {
    await page.mouse.move(place!.x, place!.y, { steps: 5 });
    // The kit follows the pointer once a frame, and drops the row where it last saw it.
    await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))));
  }
  await page.mouse.up();
}

async function signIn(page: Page, { email, password }: TestMember) {
  // More than one sign-in form may be visible; the last one is used.
  const widget = page.locator('kv-firebase-ui-wrapper:visible').last();
  await widget.locator('input[name=email]').fill(email);
  await widget.locator('input[name=password]').fill(password);
  await widget.locator('form > ion-button').click();
}

/** What the player holds of the workout itself; a longer session repeats it. */
const loadedEntries = (page: Page) =>
  page.evaluate(() => {
    // Warm-up and cool-down exercises are left out, as they are not part of what the member has
    // put together.
    const played = globalThis.kv?.workout?.exercises.filter(
      (one) => !one.isWorkoutWarmupExercise && !one.isWorkoutCooldown,
    );
    // Until the player is ready this gives a falsy value and the poll goes on. The set keeps the
    // first place of each slug: squat, break, windmill, squat becomes "squat,break,windmill". A
    // changed order is seen, a repeated exercise is not.
    return globalThis.kv?.isReady && [...new Set(played?.map(({ slug }) => slug))].join();
  });

it('a workout with a rest and its own timings is built, opened, edited, played and deleted', async () => {
  // Shuffling would make the order of the exercises unpredictable, and the checks below compare
  // exactly that order.
  const workoutSettings = { shouldShuffleExercises: false, shouldPerformWarmUp: false };
  const member = await createMember({ userDoc: { currentAccountStatus: activeSubscription(), workoutSettings } });
  const page = await openPage({ member, path: '/custom' });
  await page.getByText(texts.NO_CUSTOM_WORKOUTS).waitFor();
  expect(await button(page, texts.EDIT).count()).toBe(0);

  await button(page, texts.CREATE_CUSTOM_WORKOUT).click();
  await pick(page, 'Squat');
  await button(picker(page), `+ ${texts.REST}`).click();
  await pick(page, 'Windmill');
  await button(picker(page), texts.NEXT).click();
  await details(page).getByText(texts.ADVANCED_TIMING_TOGGLE).click();
  // The last button belongs to Windmill, the exercise picked last. It alone is switched to
  // repetitions; squat and the rest keep 30 as their time.
  await details(page).locator('.rep-button').last().click();
  const options = page.locator('kv-select-exercise-options');
  await options.locator('ion-segment-button').last().click();
  await button(options, '28 reps').click();
  await options.waitFor({ state: 'detached' });
  // The tags belong to the name and must be stored and shown as plain text. Were they taken as
  // markup, the link sought below would be called "Legs first" and not be found.
  await saveAs(page, 'Legs <b>first</b>');

  // The same three objects are compared again after the reordering, so each timing has to move
  // along with its exercise. The rest is stored as an exercise named "break".
  const [squat, rest, windmill] = [
    { slug: 'squat', timing: 'time', exerciseLength: 30 },
    { slug: 'break', timing: 'time', exerciseLength: 30 },
    { slug: 'windmill', timing: 'rep', repCount: 28 },
  ];
  await expect
    .poll(() => stored(member))
    .toMatchObject([{ name: 'Legs <b>first</b>', exercisesWithOptions: [squat, rest, windmill] }]);

  await page.getByRole('link', { name: 'Legs <b>first</b>' }).click();
  const workoutPage = page.locator('kv-workout-page');
  await workoutPage.getByText('x28').waitFor();
  await expect.poll(() => loadedEntries(page)).toBe('squat,break,windmill');

  await workoutPage.locator('.customize').click();
  await button(page, texts.EDIT_EXISTING).click();
  await button(picker(page), texts.NEXT).click();
  const handles = details(page).locator('ion-reorder');
  // Windmill goes from the last place to the first, so squat, break, windmill becomes windmill,
  // squat, break.
  await drag(page, handles.last(), details(page).locator('.entry').first());
  await saveAs(page, 'Windmill first');
  await workoutPage.getByRole('heading', { name: 'Windmill first' }).waitFor();
  await expect
    .poll(() => stored(member))
    .toMatchObject([{ workout: ['windmill', 'squat', 'break'], exercisesWithOptions: [windmill, squat, rest] }]);
  await expect.poll(() => loadedEntries(page)).toBe('windmill,squat,break');

  const address = new URL(page.url()).pathname;
  await page.goto(`${address}/player/5`);
  await page.locator('#workout-play-button:not([disabled])').click();
  await expect.poll(() => page.evaluate(() => globalThis.kv?.isPlaying)).toBe(true);
  // The text only has to be in the document; it need not be visible.
  await page.locator('kv-workout-player-page').getByText('Windmill').first().waitFor({ state: 'attached' });

  await page.goto(address);
  await workoutPage.locator('.customize').click();
  await button(page, texts.DELETE_WORKOUT).click();
  await button(page.locator('ion-alert'), texts.DELETE_WORKOUT).click();
  await page.getByText(texts.NO_CUSTOM_WORKOUTS).waitFor();
  // Deleting only marks the document, which is why it is still found here although the list is
  // empty.
  await expect.poll(() => stored(member)).toMatchObject([{ deleted: true }]);
});

it('the list is reordered and emptied, and the next member on the device sees none of it', async () => {
  // The orders become -5, -4 and -3, so the list starts as Arms, Back, Core.
  const ada = await createMember({
    customWorkouts: ['Arms', 'Back', 'Core'].map((name, i) => ownWorkout(name, i - 5)),
  });
  const ben = await createMember({ customWorkouts: [ownWorkout('Stairs', 0)] });
  const page = await openPage({ member: ada, path: '/custom' });
  await button(page, texts.EDIT).click();
  const rows = page.locator('kv-custom-page ion-item');
  await drag(page, rows.last().locator('ion-reorder'), rows.first());
  await expect.poll(() => listed(page)).toEqual(['Core', 'Arms', 'Back']);
  // Core has been dragged to the top; the key moves it down again, giving Arms, Core, Back. The
  // focus must go with it to the second row, so that a further key press would move the same
  // workout.
  await pressKey(rows.first().locator('ion-reorder'), 'ArrowDown');
  await rows.nth(1).locator('ion-reorder:focus').waitFor();
  // Who drags a row away and back is asked nothing: no sheet is in the way of what follows.
  const lastHandle = rows.last().locator('ion-reorder');
  await drag(page, lastHandle, rows.first(), lastHandle);
  // A tap on the handle, for whoever can't drag.
  await lastHandle.click();
  // Back stands last and moves above Core, which gives Arms, Back, Core. The saved orders are
  // expected as 1 to 3, no longer the negative numbers from the start.
  await button(page, texts.MOVE_UP).click();
  await expect
    .poll(async () => (await stored(ada)).map(({ name, order }) => `${order} ${name}`))
    .toEqual(['1 Arms', '2 Back', '3 Core']);

  await page.goto('/account');
  // Signing out loads the page anew. The wait begins along with the click, so that the load can't
  // slip by unnoticed.
  await Promise.all([page.waitForEvent('load'), page.locator('kv-account-page').getByText(texts.SIGN_OUT).click()]);
  await page.goto('/account');
  await signIn(page, ben);
  await page.locator('kv-account-page').getByText(texts.SIGN_OUT).waitFor();
  await page.goto('/custom');
  await expect.poll(() => listed(page)).toEqual(['Stairs']);

  await button(page, texts.EDIT).click();
  await button(page, texts.REMOVE_ITEM.replace('%{name}', 'Stairs')).click();
  await button(page, texts.DELETE_WORKOUT).click();
  await page.getByText(texts.NO_CUSTOM_WORKOUTS).waitFor();
  await button(page, texts.CREATE_CUSTOM_WORKOUT).waitFor();
});

it("another member's workout is imported by an older link, and copied by a newer one", async () => {
  // Written without separate timings, as a plain list of slugs. The rest in the middle must
  // survive both the import and the copy, which the last check of this test compares.
  const shared = { ...ownWorkout('Garden', 0), workout: ['squat', 'break', 'windmill'] };
  await createMember({ customWorkouts: [shared] });
  const member = await createMember({ customWorkouts: [ownWorkout('Mine', -4)] });
  const page = await openPage({ path: `/share/${shared.id}` });
  await page.getByRole('heading', { name: 'Garden' }).waitFor();
  await page.getByRole('link', { name: texts.SIGN_IN_TO_SAVE_WORKOUT }).click();
  await signIn(page, member);
  await button(page, texts.ADD_TO_CUSTOM_WORKOUTS).click();
  // Garden has order 0 at its owner and Mine has -4, so an import that kept its order would come
  // second. It has to be given a lower one to stand on top.
  await expect.poll(() => listed(page)).toEqual(['Garden', 'Mine']);

  await page.goto(`/custom/${shared.id}`);
  await button(page, texts.ADD_TO_CUSTOM_WORKOUTS).click();
  await button(picker(page), texts.NEXT).click();
  await saveAs(page, 'My garden');
  await page.locator('kv-custom-workout-modal').waitFor({ state: 'detached' });
  await expect.poll(() => listed(page)).toEqual(['My garden', 'Garden', 'Mine']);
  const { workout } = shared;
  await expect.poll(() => stored(member)).toMatchObject([{ workout }, { workout }, { name: 'Mine' }]);
});

it('a cancelled draft is gone, and a workout is saved and loaded while the cloud is out of reach', async () => {
  const member = await createMember();
  const page = await openPage({ member, path: '/custom' });
  await page.getByText(texts.NO_CUSTOM_WORKOUTS).waitFor();
  await button(page, texts.CREATE_CUSTOM_WORKOUT).click();
  await picker(page).getByRole('searchbox').fill('lunge');
  const addAll = picker(page).locator('kv-count-row ion-button');
  await addAll.click();
  const found = (await addAll.innerText()).trim();
  await picker(page).locator('.chosen').getByText(found).waitFor();
  // Leaves the chosen lunges behind. The workout built next is expected to hold squat alone, so
  // anything left over from this draft would show.
  await button(picker(page).locator('ion-header'), texts.CANCEL).click();
  await picker(page).waitFor({ state: 'detached' });

  // Set only after the page has loaded and the member is signed in. It cuts off the page's
  // Firestore traffic and the call that fetches a workout, leaving the browser to manage by
  // itself.
  await page.route(/google\.firestore|getCustomWorkout/, (request) => request.abort());
  await button(page, texts.CREATE_CUSTOM_WORKOUT).click();
  await pick(page, 'Squat');
  await button(picker(page), texts.NEXT).click();
  await saveAs(page, 'In the cellar');
  await page.getByRole('link', { name: 'In the cellar' }).click();
  await page.locator('kv-workout-page').getByRole('heading', { name: 'In the cellar' }).waitFor();
  await expect.poll(() => loadedEntries(page)).toBe('squat');
  // The test reads through its own connection, which the route does not touch. An empty result
  // proves that the workout just opened came from the browser, not from the cloud.
  expect(await stored(member)).toEqual([]);
});

it('a visitor’s own workout is still there after a sign-in that loads the page anew', async () => {
  const page = await openPage({ path: '/collections/mornings/runners-stretch' });
  await page.locator('kv-workout-page .customize').click();
  await button(page, texts.COPY_AND_EDIT).click();
  await button(picker(page), texts.NEXT).click();
  await details(page).locator('ion-input input').first().fill('Before the run');
  await button(details(page), texts.SAVE).click();
  const email = `${crypto.randomUUID()}@kavora.example`;
  await page.locator('kv-login-modal').getByText('Personify Health').click();
  await page.locator('ion-alert input[type=email]').fill(email);
  // The sign-in leaves the page and comes back with a fresh load, so nothing held only in memory
  // survives it.
  await Promise.all([page.waitForEvent('load'), page.locator('ion-alert .alert-button-role-confirm').click()]);

  // The picker has to open again by itself. No name is typed this time, so "Before the run" can
  // only come from the draft kept across the load.
  await button(picker(page), texts.NEXT).click();
  await button(details(page), texts.SAVE).click();
  await page.waitForURL('/custom');
  // The account comes into being during the sign-in, so its uid is looked up by the address that
  // was typed.
  await expect
    .poll(async () => stored(await services.auth.getUserByEmail(email)))
    .toMatchObject([{ name: 'Before the run' }]);
});
