/*
 * Writes to a member's document from outside the browser and checks what the open app makes of it.
 * The state that the store leaves in localStorage and the settings on the player's global object
 * are read side by side, since one write has to reach both. Most tests first wait until the
 * document is loaded, so that what they write afterwards arrives as a change. Results are polled,
 * because nothing in the page tells when a write has come through.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import { ports } from '../local-cloud/addresses';
import type { StoredUserDoc } from '../src/global/user-doc/user-doc';
import type { StoredState } from '../src/stores/persisted-state';
import { openPage } from './support/browser';
import { activeSubscription, createMember, services, type TestMember } from './support/members';

/** As the backend or another of the member's devices would. */
const changeUserDoc = ({ uid }: TestMember, fields: StoredUserDoc) =>
  services.firestore.doc(`users/${uid}`).set(fields, { merge: true });

/** The store writes these slices down with every change, so they tell what it holds. */
const storedState = (page: Page): Promise<StoredState> =>
  page.evaluate(() => JSON.parse(localStorage.getItem('CapacitorStorage.kv:state') ?? '{}'));

/**
 * Undefined as long as the global object isn't there, which the polling callers simply wait out.
 */
const playerSettings = (page: Page) => page.evaluate(() => globalThis.kv?.workoutSettings);

/**
 * Without this wait a test's write could become part of the first load and would no longer be a
 * change.
 */
async function openWithUserDoc(member: TestMember): Promise<Page> {
  const page = await openPage({ member, path: '/account' });
  await expect.poll(() => storedState(page)).toMatchObject({ user: { userLoaded: true } });
  return page;
}

it('a change of the member’s document reaches the store and the player, and outlives a reload', async () => {
  const member = await createMember({ firstName: 'Anna', lastName: 'Berg', favorites: ['runners-stretch'] });
  const page = await openWithUserDoc(member);

  // The write is merged, so the last name and the favourites stay: the heading turns from Anna
  // Berg into Anne Berg.
  await changeUserDoc(member, {
    profile: { firstName: 'Anne', displayWeight: 80, weightInLbs: 176, weightType: 'kg' },
    workoutSettings: { exerciseLength: 45 },
    plan: { currentPlanSlug: 'stronger-advanced' },
    currentAccountStatus: activeSubscription(),
  });
  // The player is given pounds, 176, though the member has chosen to see 80 kg.
  const settings = { exerciseLength: 45, userWeightInLbs: 176 };
  // The slug 'stronger-advanced' is split in the store into the goal 'stronger' and the level
  // 'advanced'.
  const slices = {
    plans: { selectedGoal: 'stronger', selectedLevel: 'advanced' },
    subscription: { hasAccess: true, status: 'active' },
    user: { favorites: [{ slug: 'runners-stretch' }] },
  };
  await page.getByRole('heading', { name: 'Anne Berg' }).waitFor();
  await expect.poll(() => playerSettings(page)).toMatchObject(settings);
  await expect.poll(() => storedState(page)).toMatchObject({ ...slices, localSettings: { launchCount: 1 } });

  // Without the database, all of it can only come from the device.
  await page.route(`http://localhost:${ports.firestore}/**`, (route) => route.abort());
  await page.reload();
  await page.getByRole('heading', { name: 'Anne Berg' }).waitFor();
  await expect.poll(() => playerSettings(page)).toMatchObject(settings);
  // The launch count of 2 shows that the reloaded app wrote this state and that it isn't left over
  // from before. The document itself can't arrive, so userLoaded stays false beside the restored
  // favourites.
  await expect
    .poll(() => storedState(page))
    .toMatchObject({
      plans: slices.plans,
      subscription: slices.subscription,
      localSettings: { launchCount: 2 },
      user: { ...slices.user, userLoaded: false },
    });
});

it('a paused workout stays as it is, whatever another device stores', async () => {
  const member = await createMember({
    userDoc: { currentAccountStatus: activeSubscription(), workoutSettings: { breakLength: 20 } },
  });
  const page = await openWithUserDoc(member);
  await page.goto('/collections/mornings/runners-stretch/player/3');
  await page.locator('#workout-play-button:not([disabled])').click();
  // A pause before playback has begun would not leave a workout that is under way.
  await page.waitForFunction(() => globalThis.kv?.isPlaying);
  await page.evaluate(() => globalThis.kv?.pause());

  await changeUserDoc(member, { workoutSettings: { breakLength: 15 } });
  // They hold from the next workout on.
  await expect.poll(() => playerSettings(page)).toMatchObject({ breakLength: 15 });
  // Read once, and only after the new value has arrived in the settings. Earlier, 20 would be
  // found in any case.
  expect(await page.evaluate(() => globalThis.kv?.workout?.workoutSettings.breakLength)).toBe(20);
});

it('access that hangs on the address waits until the member has confirmed it', async () => {
  const entitlements = { allowPremium: { requireEmailVerification: true } };
  const member = await createMember({ emailVerified: false, userDoc: { entitlements } });
  const page = await openPage({ member, path: '/account' });
  const verified = page.getByRole('button', { name: 'I verified my email' });
  await verified.click();
  await page.getByText('Please click link in email to confirm email').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).click();

  // Stands in for the link in the mail. The page is then asked to look again with the same button.
  await services.auth.updateUser(member.uid, { emailVerified: true });
  await verified.click();
  await page.locator('kv-confirm-required-page').waitFor({ state: 'detached' });
});

it('a round number of workouts is celebrated', async () => {
  const member = await createMember();
  // Nine is stored before the page opens, so that the app sees the total go from 9 to 10 and
  // doesn't merely load a 10.
  await changeUserDoc(member, { allTimeStats: { totalSessions: 9 } });
  const page = await openWithUserDoc(member);
  await changeUserDoc(member, { allTimeStats: { totalSessions: 10 } });
  const celebration = page.locator('kv-milestone-modal');
  await celebration.getByText('I completed 10 workouts!').waitFor();
  await celebration.getByRole('button', { name: 'Close' }).click();
  await celebration.waitFor({ state: 'detached' });
});
