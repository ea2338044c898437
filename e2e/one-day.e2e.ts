/*
 * Follows one newcomer through a whole day in two browsers: the organisation's portal stays open
 * while she accepts an invite, joins a challenge and plays on the phone. Staff publish the workout
 * that she plays, and a random word in its title lets every later step find it. The network is cut
 * after the download and restored after the workout, and then the same minutes must turn up on her
 * cards, both leaderboards, the dashboard and in the database. Each step relies on what the ones
 * before it have created, so their order is fixed.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { draftChallenge, joinOfferedChallenge, publishChallenge, showSegment } from './support/challenge-screens';
import { draftWorkout, publishWorkout } from './support/content-editing';
import { column, namesIn, ranking, tile } from './support/figures';
import { fillIn } from './support/fill-in';
import { leadTo } from './support/in-page';
import { sentInvite } from './support/invites';
import { services } from './support/members';
import { cutNetwork, persistentCacheUrl } from './support/network';
import { createOrganization } from './support/organizations';
import { playOnUntil } from './support/play-for';
import { answerAgeAndWeight, step } from './support/questionnaire';
import { moveTo, openAsStaff } from './support/staff';

/** What the newcomer plays. No other figure of the day is the same. */
const MINUTES = 3;

/**
 * Where several buttons share a name, the last in the document is taken, since pages and dialogs
 * opened later usually stand behind earlier ones.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
/**
 * The number of minutes on the button is left open, as it depends on the chosen length.
 */
const selectMinutes = (page: Page) => page.getByRole('button', { name: /Select \d+ minutes/i });

async function staffPublishWorkout(word: string) {
  const page = await openAsStaff('/workout-admin');
  // The word goes into both title and slug: the phone searches for the one, and the log is checked
  // against the other.
  await draftWorkout(page, `Sunrise ${word}`, `sunrise-${word}`);
  await publishWorkout(page, word, 'Prod');
  await page.context().close();
}

/** Resolves to the address that the invite's mail would hold. */
async function inviteAndChallenge(portal: Page, path: string, email: string) {
  await press(portal, texts.ADD_MEMBERS);
  await press(portal, 'Invite a member');
  await fillIn(portal.getByLabel(texts.FIRST_NAME), 'Nia');
  await fillIn(portal.getByLabel(texts.LAST_NAME), 'Neu');
  await fillIn(portal.getByLabel(texts.EMAIL), email);
  await press(portal, 'Send invitation');
  // The pending row shows that the invitation has been taken in before its record is looked up.
  await portal.locator('.kv-person-row', { hasText: email }).getByText(texts.PENDING).waitFor();
  const { id } = await sentInvite(email);

  await portal.goto(`${path}/challenges`);
  // The portal remains at this challenge when the function returns, and the test later reads the
  // leaderboard there.
  await draftChallenge(portal, 'First Steps', 30);
  await publishChallenge(portal);
  return `/invite/${id}`;
}

async function acceptWithNewAccount(phone: Page, email: string) {
  await press(phone, texts.ACTIVATE_NOW);
  await press(phone, texts.CREATE_ACCOUNT);
  // The keys are the names of the form's inputs, which is how each value finds its field.
  for (const [name, value] of Object.entries({ name: 'Nia Neu', email, password: 'correct horse' })) {
    await phone.locator(`ion-modal input[name=${name}]`).fill(value);
  }
  await phone.keyboard.press('Enter');
  await press(phone, texts.APPLY);
  await phone.locator('kv-subscribe-success-page').getByRole('button', { name: texts.LETS_GET_STARTED }).click();
}

async function answerQuestionnaire(phone: Page) {
  const primary = await step(phone, 'kv-onboarding-primary-page');
  await primary.tap(texts.GOAL_LOSE);
  await primary.tap(texts.NEXT);
  await (await step(phone, 'activity-level')).tap(texts.LEVEL_BEGINNER_DESC);
  // These two questions need a tap on Next after the answer, while the activity level and the
  // gender move on with the answer itself.
  for (const [name, answer] of Object.entries({ interest: texts.YOGA, injuries: texts.PAIN_NONE })) {
    const question = await step(phone, name);
    await question.tap(answer);
    await question.tap(texts.NEXT);
  }
  await (await step(phone, 'gender')).tap(texts.GENDER_FEMALE);
  await answerAgeAndWeight(phone, 1984, 80);
  // Whom no organisation pays for is offered the subscription plans here.
  await (await step(phone, 'collection')).tap(texts.EXPLORE_KAVORA);
}

/** A workout doesn't begin without its files. They are fetched while its length is chosen. */
async function downloadFromLibrary(phone: Page, word: string) {
  await press(phone, texts.SEARCH_WORKOUTS);
  await phone.locator('kv-workout-library-page kv-search-field input').fill(word);
  await phone.locator('kv-workout-library-page kv-workout-item', { hasText: word }).click();
  await phone.locator('kv-workout-page .footer-cta ion-button').click();
  // A trial click waits until the button could be clicked but doesn't click it, so the page stays
  // open. It also has to come first: waiting for the progress bar to be gone would succeed at once
  // if the page weren't there yet.
  await selectMinutes(phone).click({ trial: true });
  await phone.locator('kv-time-select-page ion-progress-bar').waitFor({ state: 'detached' });
}

it('a new workout, played by an invited newcomer without a network, shows the same minutes everywhere', async () => {
  // Both are random, so a run never meets the workouts or accounts of an earlier one.
  const [word, email] = [randomUUID().slice(0, 8), `${randomUUID()}@kavora.example`];
  const { path, admin } = await createOrganization();
  const viewport = { width: 1280, height: 800 };
  const portal = await openPage({ viewport, member: admin, path: `${path}/manage-members/all` });
  // The two run side by side because neither needs anything from the other. Only the invite's
  // address is kept.
  const [link] = await Promise.all([inviteAndChallenge(portal, path, email), staffPublishWorkout(word)]);

  // Starts on a blank page so that the clock is in place before the app loads from the invite's
  // address.
  const phone = await openPage({ baseURL: persistentCacheUrl, path: 'about:blank' });
  await phone.clock.install();
  await phone.goto(link);
  await acceptWithNewAccount(phone, email);
  await answerQuestionnaire(phone);
  // The workout was published to 'Prod', so the phone has to be in that environment before it
  // searches the library.
  await moveTo(phone, 'prod');
  await joinOfferedChallenge(phone);
  await press(phone, texts.OK);
  await phone.locator('ion-alert').waitFor({ state: 'detached' });
  // Colleagues see her from the moment that she has joined.
  await showSegment(portal, texts.LEADERBOARD);
  await expect.poll(() => ranking(portal, 'kv-stat-row-member')).toEqual(['Nia Neu: 0']);
  await phone.goBack();

  await downloadFromLibrary(phone, word);
  const restoreNetwork = await cutNetwork(phone);
  await selectMinutes(phone).click();
  await press(phone, texts.BEGIN_WORKOUT);
  // The length is given in seconds: 3 minutes are 180.
  await playOnUntil(phone, MINUTES * 60);
  await phone.getByText(texts.LOG_PENDING).waitFor();
  const { uid } = await services.auth.getUserByEmail(email);
  const logs = async () => (await services.firestore.collection(`users/${uid}/workoutLogs`).get()).docs;
  // The end page has already called the log pending, and the empty collection confirms that
  // nothing has got through.
  expect(await logs()).toEqual([]);
  await restoreNetwork();

  // Nobody reloads: each screen learns of it by itself.
  const minutes = String(MINUTES);
  // Returns the poll without its matcher, so each use has to add one and await it. Only the card's
  // first figure is compared.
  const minutesOn = (card: string) => expect.poll(() => phone.locator(`${card} .kv-figure`).first().textContent());
  await phone.getByRole('link', { name: texts.GO_TO_MY_KAVORA }).click();
  await minutesOn('kv-my-kavora-page kv-progress-today').toBe(minutes);
  await phone.locator('kv-my-kavora-page kv-workout-log-item', { hasText: word }).first().waitFor();

  await phone.locator('ion-tab-button', { hasText: 'Workouts' }).click();
  // The weekly card shows the minutes together with their goal, so the text is 3/150 and not just
  // 3.
  await minutesOn('kv-home-page kv-progress-weekly').toBe(`${minutes}/150`);
  for (const card of ['today', 'monthly']) await minutesOn(`kv-home-page kv-progress-${card}`).toBe(minutes);

  await phone.locator('kv-home-page kv-challenge-card').getByRole('link').click();
  await showSegment(phone, texts.LEADERBOARD);
  // She finds herself under the label for her own stats, while the portal lists her by name.
  await expect.poll(() => ranking(phone, 'kv-stat-row-member')).toEqual([`${texts.MY_STATS}: ${minutes}`]);
  // The portal has stood at this leaderboard since it showed 0, so the new figure has to arrive in
  // the open page.
  await expect.poll(() => ranking(portal, 'kv-stat-row-member')).toEqual([`Nia Neu: ${minutes}`]);

  // The dashboard names only workouts that its own environment has.
  await moveTo(portal, 'prod');
  await leadTo(portal, `${path}/dashboard`);
  const dashboard = portal.locator('portal-dashboard-page');
  await expect.poll(() => namesIn(dashboard)).toEqual(['Nia Neu', 'Alex Admin']);
  // The minutes follow the order of the names above: 3 for Nia and 0 for Alex.
  await expect.poll(() => column(dashboard, texts.WORKOUT_MINUTES)).toEqual([minutes, '0']);
  // Only Nia has been active, so it is 3 divided by 1. With Alex counted in, it would be 1.5.
  await expect.poll(() => tile(dashboard, texts.MINS_PER_ACTIVE_MEMBER)).toBe(minutes);
  await dashboard.locator('portal-top-workouts-list').getByText(word).waitFor();
  // The list must hold exactly one log, so sending it after the break may not have doubled it.
  expect((await logs()).map((log) => log.data())).toMatchObject([
    { slug: `sunrise-${word}`, minutesCompleted: MINUTES },
  ]);
}, 480_000);
