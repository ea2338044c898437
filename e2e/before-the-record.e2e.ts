/*
 * Checks that acting on a page before the member's record has loaded doesn't overwrite the record
 * with the defaults on show. `openBeforeTheRecord` stores a member and holds back Firestore's
 * answers, a row of the table does something on the page, and then the answers are let through.
 * Once the writes have arrived, the stored document has to equal the original plus the changes the
 * row names. The last test does the same for an activity, whose log needs data from the record.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import type { StoredUserDoc } from '../src/global/user-doc/user-doc';
import { openPage } from './support/browser';
import { fillIn } from './support/fill-in';
import { memberArrived, writesArrived } from './support/in-page';
import { activeSubscription, createMember, services } from './support/members';
import { step } from './support/questionnaire';

/** All of it differs from what a page shows to somebody whose record it doesn't have. */
const profile = {
  activityLevel: 'advanced',
  gender: 'FEMALE',
  goal: 'GOAL_BUILD',
  birthYear: 1984,
  displayWeight: 61.5,
  weightType: 'kg',
  weightInLbs: 136,
  workoutInterest: ['cardio', 'meditation'],
  injuryArea: ['knee', 'hip'],
  painScale: { knee: 3, hip: 1 },
  weeklyGoal: 5,
  workoutMinutesGoal: 90,
} as const;
const account = {
  onboardingChoice: 'build-muscle',
  onboardingChoiceSecondary: 'running',
  orgId: 'somewhere',
  groups: ['morning'],
};
const workoutSettings = { userWorkoutLength: 25, userCircuitRounds: 4, breakLength: 31 };

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * Opens a page on a device that is new to the member. The database takes what is written and doesn't answer yet what is
 * asked: what was written mustn't pass for the whole record.
 */
async function openBeforeTheRecord(path: string) {
  const member = await createMember({
    userDoc: {
      account,
      profile: { ...profile } as unknown as StoredUserDoc['profile'],
      workoutSettings,
      challenges: { 'step-up': {} },
      currentAccountStatus: activeSubscription(),
    },
  });
  // A blank page first, so that the route below is in place before the app asks for anything.
  const page = await openPage({ member, path: 'about:blank' });
  let answer = () => {};
  // A promise runs its function at once, so `answer` is the real resolver before anybody can call
  // `arrive`. Held requests wait for this one promise, and those that come after it is resolved
  // pass straight through.
  const isAnswered = new Promise<void>((resolve) => (answer = resolve));
  await page.context().route(/Firestore\/Listen/, async (request) => {
    await isAnswered;
    await request.continue();
  });
  await page.goto(path);
  // May be called twice, as it is for rows that let the record in themselves: resolving a promise
  // again does nothing.
  const arrive = async () => {
    answer();
    await memberArrived(page);
  };
  return { page, member, arrive };
}

/**
 * Builds an `act` for the table, or a single step within a longer one. Without an answer it agrees
 * to what is shown. It waits until the question is hidden, so that what follows doesn't meet the
 * old one.
 */
const next = (name: string, answer?: string) => async (page: Page) => {
  const question = await step(page, name);
  if (answer) await question.tap(answer);
  await question.tap(texts.NEXT);
  await question.root.waitFor({ state: 'hidden' });
};

interface Row {
  path: string;
  /** What the member does. The record comes afterwards, unless the page waits for it. */
  act: (page: Page, arrive: () => Promise<void>) => Promise<unknown>;
  /**
   * Lists what may differ from the stored record; a row without it expects no difference.
   */
  changes?: StoredUserDoc;
}

const ROWS: Record<string, Row> = {
  'the injuries that are shown are agreed to': { path: '/recommendation/injuries', act: next('injuries') },
  'an injury is added': {
    path: '/recommendation/injuries',
    act: next('injuries', texts.NECK_GROUP),
    changes: { profile: { injuryArea: ['knee', 'hip', 'neck'] } },
  },
  'all injuries are over': {
    path: '/recommendation/injuries',
    // "None" has to replace the neck just tapped as well as the stored knee and hip, which the
    // page can't know of yet. The stored `painScale` is expected to stay.
    act: async (page) => {
      await (await step(page, 'injuries')).tap(texts.NECK_GROUP);
      await next('injuries', texts.PAIN_NONE)(page);
    },
    changes: { profile: { injuryArea: ['none'] } },
  },
  'one question is answered and the next ones are agreed to': {
    path: '/recommendation/activity-level',
    act: async (page) => {
      // Answering moves on by itself here, without Next. The two questions after it are agreed to,
      // and their stored interests and injuries must survive that.
      await (await step(page, 'activity-level')).tap(texts.LEVEL_BEGINNER_DESC);
      await next('interest')(page);
      await next('injuries')(page);
      await page.waitForURL('**/recommended-plan');
    },
    changes: { profile: { activityLevel: 'beginner' } },
  },
  'an interest is added': {
    path: '/recommendation/interest',
    act: next('interest', texts.YOGA),
    changes: { profile: { workoutInterest: ['cardio', 'meditation', 'yoga'] } },
  },
  'the year that is shown is agreed to': { path: '/recommendation/age', act: next('age') },
  'the weight that is shown is agreed to': { path: '/recommendation/weight', act: next('weight') },
  'a weight is typed': {
    path: '/recommendation/weight',
    act: async (page) => {
      // The pounds are derived from the kilograms and rounded: 60 × 2.2046 is 132.3, stored as
      // 132. The unit typed in is the stored kg.
      await (await step(page, 'weight')).root.locator('input').fill('60');
      await next('weight')(page);
    },
    changes: { profile: { displayWeight: 60, weightInLbs: 132 } },
  },
  'the goals are opened and one is added': {
    path: '/edit-workout-goals',
    // This page shows its loading state until the record is there, so the record has to arrive in
    // the middle. The select then returns knee, neck, hip in an order of its own, whereas the
    // questionnaire adds the neck at the end.
    act: async (page, arrive) => {
      const editor = await step(page, 'kv-edit-workout-goals-page');
      await editor.root.locator('kv-loading-items').waitFor();
      await arrive();
      await editor.root.locator('ion-select').last().click();
      await page.getByRole('checkbox', { name: texts.NECK_GROUP }).click();
      await button(page, texts.OK).click();
      await editor.tap(texts.SAVE);
      await page.waitForURL('**/account');
    },
    changes: { profile: { injuryArea: ['knee', 'neck', 'hip'] } },
  },
  'the weekly goal that is shown is agreed to': {
    path: '/plans/stronger-beginner',
    act: async (page) => {
      await page.locator('kv-plans-plan-select-page kv-weekly-goal button').click();
      await button(page, texts.SAVE).click();
    },
  },
  'the length that is shown is chosen': {
    path: '/collections/workout-library/full-body-strength-beginner/time-select',
    act: async (page) => {
      // Picks the choice that is visible and enabled, as the page can hold others. The stored 25
      // minutes must outlast this tap.
      await page.locator('kv-time-select-page .select:visible:not([disabled])').click();
      await page.waitForURL('**/music-select');
    },
  },
  'the rounds that are shown are chosen': {
    path: '/collections/workout-library/boxing-basics/time-select',
    act: async (page) => {
      await page.locator('kv-time-select-page .select:visible:not([disabled])').click();
      await page.waitForURL('**/music-select');
    },
  },
  'the profile is saved as it is shown': {
    path: '/account/profile',
    // The form is already open when the record arrives, so it has to take the stored values over
    // before Save writes them back.
    act: async (page, arrive) => {
      await page.locator('kv-edit-profile-page').waitFor();
      await arrive();
      await button(page, texts.SAVE).click();
    },
  },
  'a code is redeemed': {
    path: '/redeem/SOMETHING',
    act: async (page, arrive) => {
      await page.locator('kv-referral-code-page').waitFor();
      await arrive();
      // The question is answered with Cancel, so the member's stored organisation and groups have
      // to stay.
      const question = page.locator('ion-alert', { hasText: texts.ATTENTION });
      await question.getByRole('button', { name: texts.CANCEL }).click();
    },
  },
  'a workout setting is changed': {
    path: '/settings',
    // The switch that is flipped isn't among the expected values; the row is about the three
    // settings stored beforehand.
    act: async (page) => {
      await page.getByText(texts.WORKOUT_SETTINGS).click();
      await page.locator('kv-workout-settings').getByRole('switch').first().click();
      await button(page, texts.SAVE).click();
    },
  },
};

it.each(Object.entries(ROWS))('%s before the member’s record has come: the rest stays as stored', async (_, row) => {
  const { page, member, arrive } = await openBeforeTheRecord(row.path);
  await row.act(page, arrive);
  await arrive();
  // The read below goes past the browser straight to the database, so it would find the old
  // document if the page's writes were still on their way.
  await writesArrived(page, member);
  const stored = (await services.firestore.doc(`users/${member.uid}`).get()).data();
  // Fields that aren't named here are ignored, but arrays must match in full. A changed array
  // replaces the stored one in the expectation: with the neck added, `injuryArea` is knee, hip,
  // neck while the rest comes from `profile`.
  expect(stored).toMatchObject({
    account,
    profile: { ...profile, ...row.changes?.profile },
    workoutSettings: { ...workoutSettings, ...row.changes?.workoutSettings },
  });
});

it('an activity that is logged before the member’s record has come counts for organisation, class and challenge', async () => {
  const { page, member, arrive } = await openBeforeTheRecord('/my-kavora');
  await button(page, texts.LOG_ACTIVITY).click();
  await button(page, texts.walking).click();
  await fillIn(page.getByLabel(texts.DURATION), '30');
  await button(page, texts.SAVE).click();
  await page.locator('ion-modal').waitFor({ state: 'detached' });
  // The dialog has closed by now although the record is still held back. Organisation, groups and
  // challenge are known from the record alone, so the log can get them only after this.
  await arrive();
  await writesArrived(page, member);
  const { docs } = await services.firestore.collection(`users/${member.uid}/workoutLogs`).get();
  expect(docs.map((log) => log.data())).toMatchObject([
    { minutesCompleted: 30, orgId: account.orgId, groups: account.groups, challengeIds: ['step-up'] },
  ]);
});
