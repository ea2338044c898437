/*
 * Tests what the browser keeps on the device when the database or the functions are out of reach.
 * The journeys cut one or both off, act in the app, and then compare three places: what the page
 * says, what IndexedDB holds and what the server has stored. `silenceDatabase` returns the
 * function that ends the silence, so a journey can show the same page before and after. The
 * helpers marked as running in the page are handed to `evaluate` and can use nothing from the
 * surrounding module.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { expect, it, onTestFinished } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { deployment } from '../src/global/deployment/deployment';
import { openPage } from './support/browser';
import { fillIn } from './support/fill-in';
import { memberArrived } from './support/in-page';
import { createMember, createSubscriber, services, type TestMember } from './support/members';
import { persistentCacheUrl as baseURL, silenceDatabase } from './support/network';
import { playFor } from './support/play-for';

const FUNCTIONS = `${deployment.emulators.functionsUrl}/**`;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * The route belongs to the context and so outlasts navigation, until `unroute` is called with the
 * same pattern.
 */
const cutOffFunctions = (page: Page) => page.context().route(FUNCTIONS, (request) => request.abort());

const stored = async ({ uid }: TestMember, collection: string) =>
  (await services.firestore.collection(`users/${uid}/${collection}`).get()).docs.map((found) => found.data());
/**
 * Polls the server's copy, not the page's, so it passes only once a write has really been sent.
 */
const expectStored = (member: TestMember, collection: string) => expect.poll(() => stored(member, collection));

async function openPlayer(page: Page) {
  await page.goto('/collections/mornings/runners-stretch/player/5');
  await page.locator('#workout-play-button').waitFor();
  // A `goto` loads the app anew, so the member has to arrive again before the workout is played.
  await memberArrived(page);
}

/** The folder of a browser that is closed and opened again. Each time, the journey closes the page's context itself. */
async function makeProfile(): Promise<string> {
  const profile = await mkdtemp(join(tmpdir(), 'kavora-profile-'));
  onTestFinished(() => rm(profile, { recursive: true, force: true, maxRetries: 3 }));
  return profile;
}

it('a log and a custom workout that were saved without a network survive closing the browser', async () => {
  const member = await createSubscriber();
  const profile = await makeProfile();
  let page = await openPage({ member, baseURL, profile, path: '/help' });
  // The callback reads `page` when the test ends. It therefore closes the second browser if the
  // journey got that far, and the first if it did not.
  onTestFinished(() => page.context().close());
  await page.clock.install();
  await openPlayer(page);
  // The page itself goes on arriving, as it would from the service worker.
  await silenceDatabase(page);
  await cutOffFunctions(page);
  // 90 seconds of playing are the 1.5 minutes expected in the log at the end.
  await playFor(page, 90);
  await page.getByText(texts.LOG_PENDING).waitFor();

  await page.goto('/custom');
  await button(page, texts.CREATE_CUSTOM_WORKOUT).click();
  await page.locator('kv-edit-workout-page kv-exercise-item').first().click();
  await button(page, texts.NEXT).click();
  const details = page.locator('kv-edit-workout-details-page');
  await fillIn(details.getByLabel(texts.NAME, { exact: true }), 'On the train');
  await details.getByRole('button', { name: texts.SAVE, exact: true }).click();
  await details.waitFor({ state: 'detached' });
  await page.context().close();
  // Proves that nothing had reached the server when the browser closed. Whatever turns up later
  // can only have come from the profile folder.
  expect([await stored(member, 'workoutLogs'), await stored(member, 'customWorkouts')]).toEqual([[], []]);

  // No member is passed this time: the sign-in, like the unsent writes, has to come out of the
  // profile. The new context has neither the silence nor the blocked functions.
  page = await openPage({ baseURL, profile, path: '/help' });
  await expectStored(member, 'customWorkouts').toMatchObject([{ name: 'On the train' }]);
  await expectStored(member, 'workoutLogs').toMatchObject([{ slug: 'runners-stretch', minutesCompleted: 1.5 }]);
  await expectStored(member, 'collectionWorkoutsCompleted').toMatchObject([{ completed: true }]);
});

/** Runs in the page. Whether the database's storage on the device names the text. */
async function isOnDevice(text: string): Promise<boolean> {
  // Turns the events of an IndexedDB request into a promise, so that opening and reading can be
  // awaited.
  const answerOf = <Answer>(request: IDBRequest<Answer>) =>
    new Promise<Answer>((resolve, reject) =>
      Object.assign(request, { onsuccess: () => resolve(request.result), onerror: reject }),
    );
  const names = (await indexedDB.databases())
    .map(({ name }) => name ?? '')
    .filter((name) => name.startsWith('firestore/'));
  const contents = await Promise.all(
    names.map(async (name) => {
      const opening = indexedDB.open(name);
      // Deleted in the meantime. An empty one in its place would be the page's ruin.
      opening.onupgradeneeded = () => opening.transaction?.abort();
      const database = await answerOf(opening);
      const stores = [...database.objectStoreNames];
      // One transaction covers all stores, and the reads are issued together without an await in
      // between. An IndexedDB transaction closes by itself once it has no request left to wait
      // for.
      const reading = database.transaction(stores);
      const entries = await Promise.all(stores.map((store) => answerOf(reading.objectStore(store).getAll())));
      // An open connection would hold up a deletion of the database, which signing out may be
      // attempting at that moment.
      database.close();
      return JSON.stringify(entries);
    }),
  );
  return contents.some((content) => content.includes(text));
}

/**
 * Creates a document without waiting for the outcome. The function in the page returns nothing, so
 * `evaluate` comes back at once even while the database is silent.
 */
const leaveUnsent = (page: Page, { uid }: TestMember) =>
  page.evaluate((path) => {
    void (window as unknown as { createDoc(path: string, data: object): void }).createDoc(path, { name: 'Late' });
  }, `users/${uid}/customWorkouts/-late`);

it('signing out asks while something waits to be sent, and leaves nothing of the member on the device', async () => {
  const member = await createMember({ lastName: 'Unmistakable' });
  const page = await openPage({ member, baseURL, path: '/account' });
  const signOut = page.locator('kv-account-page').getByText(texts.SIGN_OUT);
  const signIn = async () => {
    await page.goto('/account');
    await page.locator('input[name=email]').fill(member.email);
    await page.locator('input[name=password]').fill(member.password);
    await page.keyboard.press('Enter');
  };
  // Polls, because the storage may be cleared a little after the welcome page has appeared.
  const expectGone = async () => {
    await page.waitForURL('/welcome');
    await expect.poll(() => page.evaluate(isOnDevice, 'Unmistakable')).toBe(false);
  };
  await signOut.waitFor();
  await memberArrived(page);
  // The name has to be found on the device first. Otherwise its absence after signing out would
  // prove nothing.
  await expect.poll(() => page.evaluate(isOnDevice, 'Unmistakable')).toBe(true);

  const restore = await silenceDatabase(page);
  // This first round ends in staying signed in. The write must survive that choice and reach the
  // server as soon as the line is back.
  await leaveUnsent(page, member);
  await signOut.click();
  await page.getByText(texts.SIGN_OUT_UNSENT_LOST).waitFor();
  await button(page, texts.STAY_SIGNED_IN).click();
  expect(new URL(page.url()).pathname).toBe('/account');

  await restore();
  await expectStored(member, 'customWorkouts').toMatchObject([{ name: 'Late' }]);
  // Nothing waits to be sent any more, so this click leads to the welcome page without a question.
  await signOut.click();
  await expectGone();

  await signIn();
  await memberArrived(page);
  await silenceDatabase(page);
  await leaveUnsent(page, member);
  await signOut.click();
  // The account page shows the same words, so the search is confined to the alert. Confirming
  // gives up the unsent document, and the device must still end up empty.
  await page.locator('ion-alert').getByText(texts.SIGN_OUT, { exact: true }).click();
  await expectGone();
});

/** Runs in the page. As on a full disk, the database's cache takes a new write and then fails to commit it. */
function fillStorage() {
  const { add } = IDBObjectStore.prototype;
  IDBObjectStore.prototype.add = function (...record) {
    const { name, transaction } = this;
    // Only the store that queues unsent writes is affected; other stores keep working.
    if (name === 'mutations') {
      // An own property hides the getter that `error` normally is, so whoever asks the aborted
      // transaction for its reason gets the quota error.
      Object.defineProperty(transaction, 'error', { value: new DOMException('full', 'QuotaExceededError') });
      // The `add` below still goes ahead. The failure shows only at the commit, which now aborts.
      transaction.commit = transaction.abort;
    }
    return add.apply(this, record);
  };
}

it('a full storage is "saved" only when the backup got through', async () => {
  const member = await createSubscriber();
  const page = await openPage({ member, baseURL, path: '/help' });
  // Filled from the page through `toastShown`. Both the function and the listener are registered
  // before the player is opened and apply to later documents too, so the one array collects the
  // toasts of each page load.
  const toasts: string[] = [];
  await page.exposeFunction('toastShown', (message: string) => toasts.push(message));
  await page.addInitScript(`addEventListener('ionToastWillPresent', ({ target }) => toastShown(target.message))`);
  await page.clock.install();

  await openPlayer(page);
  // The patch lives in the current document and is lost on navigation. It therefore follows
  // `openPlayer`, here and again in the second round.
  await page.evaluate(fillStorage);
  await cutOffFunctions(page);
  await playFor(page, 90);
  await page.locator('kv-end-workout-page').getByText(texts.LOG_NOT_SAVED).waitFor();
  // Exactly one toast, and it must be the failure: a "saved" before or after it would make the
  // list differ.
  await expect.poll(() => toasts).toEqual([texts.LOG_NOT_SAVED]);
  expect([await stored(member, 'workoutLogs'), await stored(member, 'collectionWorkoutsCompleted')]).toEqual([[], []]);

  // The storage stays full in the second round. What changes is that the functions can be reached,
  // and this alone turns the failure into a saved log.
  await page.context().unroute(FUNCTIONS);
  await openPlayer(page);
  await page.evaluate(fillStorage);
  await playFor(page, 90);
  await page.locator('ion-toast').getByText(texts.ADDED_TO_KAVORA).waitFor();
  // One log and not two, as the first round left nothing behind that could be sent later.
  expect(await stored(member, 'workoutLogs')).toHaveLength(1);
});

it('without room on the device a member signs in, stays signed in, and saves', async () => {
  const member = await createMember();
  const page = await openPage({ baseURL, path: 'about:blank' });
  const devTools = await page.context().newCDPSession(page);
  // The quota is set while the page is still blank, so the app meets it on its very first load.
  // The override goes through a DevTools session, which Playwright offers for Chromium only.
  await devTools.send('Storage.overrideQuotaForOrigin', { origin: baseURL, quotaSize: 1000 });
  await page.goto('/account');
  // The page has found out, and begun anew.
  await page.waitForFunction(() => localStorage.getItem('kv:device-full'));
  await page.locator('input[name=email]').fill(member.email);
  await page.locator('input[name=password]').fill(member.password);
  await page.keyboard.press('Enter');
  await memberArrived(page);

  // Loading the page again shows that the sign-in itself was kept, although the database has no
  // room.
  await page.goto('/account');
  await page.locator('kv-account-page').getByText(member.email).waitFor();
  await leaveUnsent(page, member);
  await expectStored(member, 'customWorkouts').toMatchObject([{ name: 'Late' }]);
});

it('the progress hub never sums up the part of a member’s months that the device has', async () => {
  // The logs are 7 and 67 days old, so they fall into different months, and the device can hold
  // one without the other.
  const lastWeek = Date.now() - 7 * 86_400_000;
  const member = await createMember({
    workoutLogs: [
      { id: 'new', minutesCompleted: 10, timestampMillis: lastWeek },
      { id: 'old', minutesCompleted: 10, timestampMillis: lastWeek - 60 * 86_400_000 },
    ],
  });
  // Brings the month of last week, and no other.
  const page = await openPage({ member, baseURL, path: '/my-kavora/workouts-summary' });
  await page.locator('kv-user-summary-card').first().waitFor();
  const hub = page.locator('kv-my-kavora-page');
  // Figures that are still loading are left out, so a match means that a sum is being shown.
  const figures = hub.locator('kv-progress-monthly .kv-figure:not(.is-loading)').first();

  const restore = await silenceDatabase(page);
  await page.goto('/my-kavora');
  await hub.locator('kv-load-failed').first().waitFor();
  // Read without waiting, which is enough here: the failure notice already stands, so the hub has
  // decided what to show.
  expect(await figures.count()).toBe(0);
  await restore();
  await figures.waitFor();

  // Now the device has them all.
  await silenceDatabase(page);
  // The database is silent again, so these figures can only come from the device.
  await page.reload();
  await figures.waitFor();
});

it('knows the member on a line that is silent long before the sign-in library gives it up', async () => {
  const member = await createMember();
  const page = await openPage({ member, baseURL, path: '/account' });
  const email = page.locator('kv-account-page').getByText(member.email);
  await email.waitFor();
  await silenceDatabase(page);
  // Nobody refuses, and nobody answers.
  await page.context().route(`http://localhost:${deployment.emulators.authPort}/**`, () => {});
  await page.reload();
  // The wait is longer because the app first has to stop waiting for a sign-in service whose
  // requests stay open. The 25 seconds are the limit within which the member must appear.
  await email.waitFor({ timeout: 25_000 });
});
