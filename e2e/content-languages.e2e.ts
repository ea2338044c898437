/*
 * Checks that the app shows its texts and content in the chosen language, keeps loaded languages
 * for use without a network, and falls back while a language can't be fetched. The language
 * changes in two ways: through the account's locale in Firestore, which the page copies into its
 * stored state, or directly through the content client on the window. Reloads then show what
 * survives a restart. Tests that cut the services off first wait until the page holds what they
 * rely on.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import { pageUrl } from '../local-cloud/addresses';
import type { KvApi } from '../src/packages/kv-api';
import { openPage } from './support/browser';
import { activeSubscription, createMember, services } from './support/members';

type AppWindow = typeof window & { kvApi: KvApi };

/**
 * The app's state lies in localStorage as one string under this key; the tests search it as text.
 */
const STATE_KEY = 'CapacitorStorage.kv:state';

/** The page itself still comes, as it does from the service worker; none of its services answers. */
const cutOffServices = (page: Page) =>
  page.route(
    ({ origin }) => origin !== pageUrl,
    (route) => route.abort(),
  );

/**
 * Before anything is stored this gives an empty string, so a poll on its content simply tries
 * again.
 */
const storedState = (page: Page) => page.evaluate((key) => localStorage.getItem(key) ?? '', STATE_KEY);

const changeLanguage = (page: Page, language: string) =>
  page.evaluate((code) => (window as AppWindow).kvApi.changeLanguage(code), language);

const squatName = (page: Page) => page.evaluate(() => (window as AppWindow).kvApi.exercises?.get('squat')?.name);

const planTab = (page: Page) => page.locator('#tab-button-plans-tab');

/** A subscriber's English home screen, and the way in which the account gets another language. */
async function openHome() {
  // Months count from zero, so this is 15 March 2099. The fixed month is what lets a test look for
  // "März" in the German renewal sentence.
  const currentAccountStatus = { ...activeSubscription(), expires_date: Date.UTC(2099, 2, 15) };
  const member = await createMember({ userDoc: { currentAccountStatus } });
  const page = await openPage({ member });
  await planTab(page).getByText('My plan').waitFor();

  const setAccountLanguage = async (locale: string) => {
    await services.firestore.doc(`users/${member.uid}`).update({ 'account.locale': locale });
    // Waits until the page has stored the new locale. A reload before that could still start with
    // the old one.
    await expect.poll(() => storedState(page)).toContain(`"locale":"${locale}"`);
  };
  return { page, setAccountLanguage };
}

it("speaks the account's language: texts, plural forms, dates and content", async () => {
  const { page, setAccountLanguage } = await openHome();
  await setAccountLanguage('de');
  await page.reload();
  await planTab(page).getByText('Mein Plan').waitFor();
  await expect.poll(() => page.getAttribute('html', 'lang')).toBe('de');
  expect(await squatName(page)).toBe('Kniebeuge');
  const plan = await page.evaluate(() => (window as AppWindow).kvApi.plan.get('leaner-beginner'));
  expect([plan?.name, plan?.workouts?.[3].name]).toEqual(['Schlanker: Einsteiger', 'Leichtfüßig, Woche 2']);
  // The sentence on the renewal of the subscription names its day.
  await expect.poll(() => storedState(page)).toContain('März');

  // Singular and plural, in the choices for the weekly goal.
  await page.goto('/collections/any/any/end-workout/30/1');
  await page.locator('kv-weekly-goal button:enabled').click();
  // The match is exact because "1 Workout" would otherwise also be found inside "1 Workouts", and
  // a wrong singular would pass.
  for (const name of ['1 Workout', '5 Workouts']) await page.getByRole('radio', { name, exact: true }).waitFor();
});

it('keeps every language that it has loaded, and serves each without a network', async () => {
  const { page } = await openHome();
  // Read from the running app, so that the English name after the reload is compared with what was
  // served online.
  const english = await squatName(page);
  await changeLanguage(page, 'de');
  expect(await squatName(page)).toBe('Kniebeuge');

  await cutOffServices(page);
  await page.reload();
  // The switch through the content client does not outlast the reload: the page is back in
  // English, and German has to be chosen again, this time from what was kept.
  await planTab(page).getByText('My plan').waitFor();
  expect(await squatName(page)).toBe(english);
  await changeLanguage(page, 'de');
  expect(await squatName(page)).toBe('Kniebeuge');
  expect(await page.evaluate(() => (window as AppWindow).kvApi.plan.data.length)).toBeGreaterThan(0);
});

it('starts in the language that it has while the chosen one can not be fetched', async () => {
  const { page, setAccountLanguage } = await openHome();
  await setAccountLanguage('de');
  await cutOffServices(page);
  await page.reload();
  // The stored locale is already "de" here, yet the English tab must appear instead of an empty or
  // waiting page.
  await planTab(page).getByText('My plan').waitFor();

  // Nothing but the network changes before the second reload, so the choice of German must have
  // outlived the failed start.
  await page.unrouteAll();
  await page.reload();
  await planTab(page).getByText('Mein Plan').waitFor();
});
