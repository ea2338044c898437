/*
 * Walks a visitor and several members through the onboarding questions and compares what the pages
 * show with the user document in the database. The first test is one long chain from sign-up to a
 * playing workout, and the document checked near its end is the sum of the answers given on the
 * way. The other tests start from a prepared member and cover a retake, a later edit, leaving
 * early and a refused write. Some steps change the document from outside while a question is open,
 * to show which answer survives.
 */
import { randomUUID } from 'node:crypto';
import { expect, it } from 'vitest';
import { pageUrl } from '../local-cloud/addresses';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { createMember, services } from './support/members';
import { answerAgeAndWeight, step } from './support/questionnaire';

/**
 * Returns a function rather than the data, so that expect.poll can read the document afresh at
 * each attempt.
 */
const storedDoc = (uid: string) => async () => (await services.firestore.doc(`users/${uid}`).get()).data();

it('leads a visitor from the welcome page through every question to a first workout', async () => {
  const page = await openPage({ path: '/welcome' });
  const clip = page.locator('kv-workout-preview video');
  // Read twice: the clip must run on the welcome page and be paused once the first question has
  // covered it.
  const isStill = () => clip.evaluate((video: HTMLVideoElement) => video.paused);
  await expect.poll(isStill).toBe(false);
  await page.getByText(texts.LETS_GET_STARTED).click();

  const primary = await step(page, 'kv-onboarding-primary-page');
  await expect.poll(isStill).toBe(true);
  const email = `${randomUUID()}@kavora.example`;
  for (const [name, value] of Object.entries({ name: 'Nia Neu', email, password: 'correct horse' })) {
    await primary.root.locator(`input[name=${name}]`).fill(value);
  }
  await page.keyboard.press('Enter');
  await primary.button(texts.GOAL_LOSE).waitFor();
  // The goals follow the sign-up form on the same page. A header at y 0 shows that the page stands
  // at its top again; polling allows for movement still under way.
  await expect.poll(async () => (await primary.root.locator('kv-page-header').boundingBox())?.y).toBe(0);
  await expect.poll(() => primary.button(texts.NEXT).isDisabled()).toBe(true);
  await primary.tap(texts.GOAL_LOSE);
  await primary.tap(texts.NEXT);
  await (await step(page, 'activity-level')).tap(texts.LEVEL_BEGINNER_DESC);

  // The account was made through the form, so its uid has to be looked up by the random email
  // before the document can be read or changed.
  const { uid } = await services.auth.getUserByEmail(email);
  const interest = await step(page, 'interest');
  await expect.poll(() => interest.selected()).toEqual([texts.UNDECIDED]);
  await interest.tap(texts.YOGA);
  // A change of the document while choosing: the picture shows that it has arrived.
  await services.firestore.doc(`users/${uid}`).update({ 'profile.gender': 'MALE' });
  await interest.root.locator('.background[style*="age-male"]').waitFor();
  // Sets the gender back to null, so that the later gender question is what supplies the stored
  // FEMALE. The yoga choice, not yet sent, must outlast both changes.
  await services.firestore.doc(`users/${uid}`).update({ 'profile.gender': null });
  await expect.poll(() => interest.selected()).toEqual([texts.YOGA]);
  await interest.tap(texts.NEXT);

  const injuries = await step(page, 'injuries');
  await injuries.tap(texts.KNEE_GROUP);
  await injuries.tap(texts.NEXT);
  const { root: areas } = await step(page, 'pain');
  // Corrected on another device, once this one's answer has arrived: the one that comes last stays.
  await expect.poll(storedDoc(uid)).toMatchObject({ profile: { injuryArea: ['knee'] } });
  await services.firestore.doc(`users/${uid}`).update({ 'profile.injuryArea': ['hip'] });
  await areas.getByText(`${texts.HIP_GROUP}:`).waitFor();
  await page.goBack();
  // Going back must show the hip from the other device, not the knee chosen here. The next two
  // taps then undo the hip and choose the knee again, which is why the final document holds only
  // the knee.
  await expect.poll(() => injuries.selected()).toEqual([texts.HIP_GROUP]);
  await injuries.tap(texts.HIP_GROUP);
  await injuries.tap(texts.KNEE_GROUP);
  await injuries.tap(texts.NEXT);
  const pain = await step(page, 'pain');
  await pain.tap(texts.MODERATE);
  await pain.tap(texts.NEXT);
  await (await step(page, 'gender')).tap(texts.GENDER_FEMALE);
  // The weight is entered in kilograms and stored in pounds: 80 × 2.2046 is about 176.4, kept as
  // 176 in the document checked below.
  await answerAgeAndWeight(page, 1984, 80);

  const result = await step(page, 'collection');
  await result.button(texts.START_NOW).waitFor();
  await expect.poll(() => result.root.locator('kv-recommended-card h2').textContent()).toBe('Leaner: Beginner');
  // The next prompt has to lie more than 360 days ahead. The bound is worked out in milliseconds
  // when the check runs: 360 × 24 × 3,600,000 = 31,104,000,000.
  await expect.poll(storedDoc(uid)).toMatchObject({
    account: {
      onboardingChoice: 'lose-weight',
      nextOnboardingPrompt: expect.toSatisfy((time) => time > Date.now() + 360 * 24 * 3600_000),
    },
    profile: {
      goal: 'GOAL_LOSE',
      activityLevel: 'beginner',
      workoutInterest: ['yoga'],
      injuryArea: ['knee'],
      painScale: { knee: 2 },
      gender: 'FEMALE',
      birthYear: 1984,
      weightInLbs: 176,
    },
  });

  await result.tap(texts.VIEW_SUBSCRIPTION_PLANS);
  const paywall = page.locator('ion-modal.show-modal');
  await paywall.waitFor();
  expect(page.url()).toContain('/onboarding/recommended-plan');
  await paywall.getByRole('button', { name: texts.CLOSE }).click();
  // A locator is only a description and is resolved again at each use, so the same card can be
  // clicked a second time after the payment.
  const card = page.locator('kv-home-page kv-recommended-card', { hasText: 'Leaner: Beginner' }).locator('.opener');
  await card.waitFor();
  expect(page.url()).toBe(`${pageUrl}/`);

  // A text can also stand in a page that is kept in the document but hidden, so hidden matches are
  // dropped before the first is taken.
  const shown = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).first();
  // Needed twice: the first time the choice leads to the payment plans, and after paying the same
  // choice leads to an action sheet and on to the workout.
  const selectFirstWorkout = async () => {
    await page.locator('kv-plans-plan-select-page li').getByRole('link').first().click();
    await page.getByRole('button', { name: texts.SELECT_WORKOUT }).click();
  };
  await card.click();
  await shown(texts.BEGIN_PLAN).click();
  await selectFirstWorkout();
  await page.locator('.kv-payment-plan:visible').first().click();
  await page.getByRole('button', { name: 'Pay $' }).click();
  await shown(texts.EXPLORE_KAVORA).click();
  await card.click();
  await selectFirstWorkout();
  await page.locator('ion-action-sheet button').first().click();
  await shown(texts.BEGIN_WORKOUT).click();
  // Asking for completed time above zero as well as the playing flag proves that the player has
  // moved on, not merely started. The optional chaining lets the wait begin before the global
  // exists.
  await page.waitForFunction(() => globalThis.kv?.isPlaying && globalThis.kv.totalTimeCompleted > 0);
});

it('shows the stored answers in a retake and asks only what recommendations need', async () => {
  // Two interests are stored, but the retake shows only yoga as selected. The check at the end
  // expects both again, so passing through the question must not cut the list down to what was
  // shown.
  const profile = { activityLevel: 'advanced', workoutInterest: ['yoga', 'meditation'] };
  const member = await createMember({ userDoc: { account: { onboardingChoice: 'build-muscle' }, profile } });
  const page = await openPage({ member, path: '/recommendation/primary' });

  for (const [name, answer] of [
    ['kv-onboarding-primary-page', texts.GOAL_BUILD],
    ['activity-level', texts.LEVEL_ADVANCED_DESC],
    ['interest', texts.YOGA],
    ['injuries', texts.PAIN_NONE],
  ]) {
    const question = await step(page, name);
    // The stored answer may arrive after the question appears, so Next waits for it. Injuries have
    // nothing stored: none is preselected, and is written as an answer once the retake is through.
    await expect.poll(question.selected).toEqual([answer]);
    await question.tap(texts.NEXT);
  }
  await page.waitForURL('**/recommendation/recommended-plan');
  await expect.poll(storedDoc(member.uid)).toMatchObject({ profile: { ...profile, injuryArea: ['none'] } });

  await (await step(page, 'collection')).tap(texts.GET_MORE_RECOMMENDATIONS);
  await page.waitForURL('**/recommendation/primary');
  const primary = await step(page, 'kv-onboarding-primary-page');
  await primary.tap(texts.GO_TO_KAVORA_KIDS);
  await primary.tap(texts.NEXT);
  await (await step(page, 'kv-onboarding-secondary-page')).tap(texts.NEXT);
  await page.waitForURL(`${pageUrl}/`);
});

it('saves the workout goals that were changed', async () => {
  const member = await createMember({ userDoc: { profile: { activityLevel: 'advanced' } } });
  const page = await openPage({ member, path: '/edit-workout-goals' });
  const editor = await step(page, 'kv-edit-workout-goals-page');
  // The position in the list is also the position of the select: the sports goal goes into the
  // first, cycling into the second. The popover must be gone before the next select is clicked.
  for (const [index, option] of [texts.GOAL_SPORTS, texts.CYCLING].entries()) {
    await editor.root.locator('ion-select').nth(index).click();
    await page.locator('ion-popover').getByText(option).click();
    await page.locator('ion-popover').waitFor({ state: 'detached' });
  }
  await editor.tap(texts.SAVE);
  await expect.poll(storedDoc(member.uid)).toMatchObject({
    account: { onboardingChoice: 'sports-performance', onboardingChoiceSecondary: 'cycling' },
    profile: { activityLevel: 'advanced' },
  });
});

it('finishes later on the home page when the first question was opened by its address', async () => {
  const page = await openPage({ member: await createMember(), path: '/recommendation/primary' });
  await (await step(page, 'kv-onboarding-primary-page')).tap(texts.SAVE_AND_FINISH_LATER);
  await page.waitForURL(`${pageUrl}/`);
});

it('names the question whose answer was refused, and sends it again from the next one', async () => {
  const member = await createMember({ userDoc: { account: { onboardingChoice: 'build-muscle' } } });
  const page = await openPage({ member, path: '/recommendation/activity-level' });
  const question = await step(page, 'activity-level');
  // Nobody may write to the record of somebody else.
  const belongsTo = (uid: string) => services.firestore.doc(`users/${member.uid}`).update({ 'account.uid': uid });
  // With a foreign uid in the record the page's own write is refused, while the test's access is
  // not bound by that rule and can put the uid back afterwards.
  await belongsTo('somebody-else');
  await question.tap(texts.LEVEL_ADVANCED_DESC);
  const interest = await step(page, 'interest');
  const note = page.locator('ion-toast', { hasText: texts.WHAT_ACTIVITY_LEVEL });
  await note.waitFor();
  await belongsTo(member.uid);
  // Sent again from the message while the interest question stays open. The answer must reach the
  // database without a return to the activity question.
  await note.getByRole('button', { name: texts.TRY_AGAIN }).click();
  await expect.poll(storedDoc(member.uid)).toMatchObject({ profile: { activityLevel: 'advanced' } });
  await interest.tap(texts.NEXT);
});
