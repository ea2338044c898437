/*
 * Takes an organisation's administrator through three ways to a published challenge: the
 * step-by-step pages, the advanced editor and the overview with its sub-pages. The page objects
 * from `on` and `step` only describe where to look and search again at each use, so they can be
 * made before their page opens and used again after going back. Each test creates its own
 * organisation, and `challengesOf` reads by its id, so tests don't see each other's challenges.
 * What was clicked together is compared with Firestore at the end, and in between an empty result
 * shows that nothing was stored too early.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { accessibilityFaults } from './support/accessibility';
import { openPage } from './support/browser';
import { createChallenge, dayIn } from './support/challenges';
import { pressKey } from './support/gestures';
import { services } from './support/members';
import { createOrganization, type TestOrganization } from './support/organizations';

const DESK = { viewport: { width: 1280, height: 800 } };

const { firestore } = services;

const openPortal = ({ admin, path }: TestOrganization, below: string) =>
  openPage({ member: admin, path: `${path}${below}`, ...DESK });

/**
 * Returns the data in no order that a test should count on; the tests here expect at most one
 * challenge.
 */
const challengesOf = async ({ orgId }: TestOrganization) =>
  (await firestore.collection('challenges').where('orgId', '==', orgId).get()).docs.map((found) => found.data());

/** The controls of a page, once it is the one on top. */
function on(page: Page, tag: string) {
  // Pages further down the stack can stay in the document, so a tag alone could match a hidden
  // one.
  const root = page.locator(tag).filter({ visible: true });
  return {
    root,
    // The name may be just a part of the button's name, and of several matches the first in the
    // document is pressed. Where that could hit the wrong button, the tests look it up with
    // `exact` instead.
    press: (name: string) => root.getByRole('button', { name }).first().click(),
    choose: (label: string) => root.locator('ion-radio, ion-toggle').filter({ hasText: label }).first().click(),
    fill: (label: string, text: string) => root.locator('ion-input', { hasText: label }).locator('input').fill(text),
  };
}

const step = (page: Page, name: string) => on(page, `kv-edit-challenge-${name}-page`);

it('step by step, and back in between, makes one published challenge with its members', async () => {
  // Two members and the administrator make the three who are selected below.
  const org = await createOrganization({ members: [{}, {}] });
  const page = await openPortal(org, '/challenges');
  await page
    .locator('kv-view-org-challenges-page')
    .getByRole('button', { name: texts.CREATE_A_CHALLENGE })
    .first()
    .click();
  await page.getByRole('button', { name: texts.STEP_BY_STEP_CHALLENGE_BUILDER }).click();
  const [type, dates, details, members, goals] = ['type', 'dates', 'details', 'members', 'goals'].map((name) =>
    step(page, name),
  );

  await type.press(texts.NEXT);
  await dates.fill(texts.CHALLENGE_DURATION, '14');
  await dates.press(texts.NEXT);
  await details.press(texts.NEXT);
  // Going on from the details without a name brings up this input. Until it is saved the
  // organisation has no challenge at all, whatever the earlier steps have collected.
  const name = on(page, 'kv-challenge-name-input');
  await name.fill(texts.CHALLENGE_NAME, 'Spring');
  expect(await challengesOf(org)).toEqual([]);
  await name.press(texts.SAVE);

  await members.press(texts.ADD_MEMBERS);
  const picker = on(page, 'kv-select-members-page');
  await picker.press('Select 3');
  await picker.press(texts.SAVE);
  await expect.poll(() => members.root.locator('ion-badge').textContent()).toBe('3');

  // Back through three pages to the type. Changing it there must not lose the dates, the name or
  // the members, and on the second way forward the details no longer ask for a name.
  for (const passed of [members, details, dates]) await passed.press(texts.GO_BACK);
  await type.choose('Steps');
  for (const passed of [type, dates, details, members]) await passed.press(texts.NEXT);
  await goals.fill(texts.PER_MEMBER_GOAL, '70000');
  await goals.press(texts.NEXT);
  await step(page, 'settings').press(texts.PUBLISH_CHALLENGE);

  await page.locator('kv-view-org-challenges-page').getByRole('button', { name: 'Spring', exact: true }).waitFor();
  // An array in `toMatchObject` must also agree in length, so this proves that going back and
  // forth made one challenge and not two. The 14 days include the first, which puts the last one
  // 13 days ahead.
  await expect
    .poll(() => challengesOf(org))
    .toMatchObject([
      {
        state: 'published',
        challengeType: 'steps',
        challengeFormat: 'steps',
        perMemberStepsGoal: 70000,
        challengeEndDate: dayIn(13),
      },
    ]);
});

it('the advanced editor keeps two quick changes, and leaves alone what it was not told to change', async () => {
  const org = await createOrganization();
  const { id } = await createChallenge({ orgId: org.orgId, title: { en: 'Endless' }, challengeEndDate: null });
  const page = await openPortal(org, '/challenges');
  await page.locator('ion-segment-button', { hasText: texts.ACTIVE }).click();
  await page.getByRole('button', { name: 'Endless', exact: true }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: texts.EDIT_CHALLENGE }).click();
  const editor = on(page, 'kv-edit-challenge-modal');

  await editor.press(texts.DESCRIPTION);
  const description = step(page, 'description');
  await description.root.getByRole('textbox').fill('Walk with us');
  await description.press(texts.GO_BACK);
  // Going back is what hands the text over; the viewer shows that the editor has it.
  await editor.root.locator('quill-viewer', { hasText: 'Walk with us' }).waitFor();
  await editor.press(texts.BACKGROUND_IMAGE);
  await on(page, 'kv-select-image-page').press('sports soccer');
  await editor.root.locator('img.preview').waitFor();
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);

  // Changes the document while the editor is open. If publishing wrote back everything that the
  // editor had loaded, this entry would be gone from the result below.
  await firestore.doc(`challenges/${id}`).update({ hideChallengeInvite: ['declined-meanwhile'] });
  await editor.choose(texts.TEAM_VS_TEAM);
  // The switch alone brings the limit of 8 that is expected below; no number is typed.
  await editor.choose(texts.SET_TEAM_SIZE_LIMIT);
  // The name and the switch after it change without a pause, and neither may undo the other: the
  // result needs both 'Ever on' and `showTotalStats: false`.
  await editor.fill(texts.CHALLENGE_NAME, 'Ever on');
  await editor.choose(texts.SHOW_TOTAL_STATS);
  await editor.press(texts.PUBLISH_CHALLENGE);
  await page.getByText(texts.YOUR_CHALLENGE_IS_PUBLISHED).waitFor();

  await expect
    .poll(() => challengesOf(org))
    .toMatchObject([
      {
        title: { en: 'Ever on' },
        description: { en: '<p>Walk with us</p>' },
        backgroundImageUrl: expect.stringContaining('sports-soccer'),
        showTotalStats: false,
        maxTeamSize: 8,
        challengeEndDate: null,
        hideChallengeInvite: ['declined-meanwhile'],
      },
    ]);
});

it('the overview publishes nothing without a name, and then what its steps made of the challenge', async () => {
  const org = await createOrganization({ members: [{}] });
  const page = await openPortal(org, '/challenge-builder');
  const overview = on(page, 'kv-edit-challenge-page');
  const name = on(page, 'kv-challenge-name-input');
  // Without a name, publishing only asks for one. Cancelling must leave nothing behind, which the
  // empty list further down confirms.
  await overview.press(texts.PUBLISH_CHALLENGE);
  await name.press(texts.CANCEL);

  await overview.press(texts.CHALLENGE_TYPE);
  const [type, workouts, details, members] = ['type', 'workouts', 'details', 'members'].map((tag) => step(page, tag));
  await type.choose(texts.CHALLENGE_WORKOUTS);
  await type.press(texts.MANAGE_CHALLENGE_WORKOUTS);
  for (const row of [0, 1]) await workouts.root.locator('kv-workout-item').nth(row).click();
  await workouts.press(texts.CREATE_WORKOUT_DIVIDERS);
  const order = on(page, 'kv-challenge-workouts-details-page');
  await order.press(texts.ADD_WEEK_DIVIDERS);
  await page.getByPlaceholder(texts.NUMBER_OF_WEEKS).fill('2');
  await on(page, 'ion-alert').press(texts.OK);
  // While the alert is there it holds the focus, and the key press below needs it on a handle.
  await page.locator('ion-alert').waitFor({ state: 'detached' });
  // The list starts as Week 1, Week 2, first workout, second workout. One step down puts Week 2
  // between the two workouts, at index 2 of the four handles, and the focus has to travel with it
  // so that further keys would move the same row.
  await pressKey(order.root.getByRole('button', { name: /^Move Week 2/ }), 'ArrowDown');
  const focused = () => order.root.locator('ion-reorder').evaluateAll((all) => all.map((one) => one.matches(':focus')));
  await expect.poll(focused).toEqual([false, false, true, false]);
  // The order page lies on top of the workouts page, so it has to be saved first.
  for (const saved of [order, workouts]) await saved.press(texts.SAVE);
  // CANCEL closes the page but does not take back the type: the challenge published below is a
  // 'collection'.
  await type.press(texts.CANCEL);
  expect(await challengesOf(org)).toEqual([]);

  await overview.press(texts.CHALLENGE_DETAILS);
  await details.fill(texts.CHALLENGE_NAME, 'Together');
  await details.press(texts.GO_BACK);
  await overview.press(texts.CHALLENGE_MEMBERS);
  await members.choose(texts.ALL_MEMBERS);
  // ALL_MEMBERS covers the administrator and the one member.
  await expect.poll(() => members.root.locator('ion-footer strong').textContent()).toBe('2');
  await members.press(texts.GO_BACK);
  await overview.press(texts.PUBLISH_CHALLENGE);
  // Anchored to the host, so that an address with the organisation's path before /challenges/
  // doesn't pass. Once it is reached the challenge is stored, which is why it is read below
  // without polling.
  await page.waitForURL(/^https?:\/\/[^/]+\/challenges\//);

  const [challenge, ...others] = await challengesOf(org);
  expect(others).toEqual([]);
  expect(challenge).toMatchObject({
    state: 'published',
    challengeType: 'collection',
    participantManagementType: 'ORGANIZATION',
  });
  // Looks up the divider of each workout in the order of the slugs: with Week 2 moved down by one,
  // the first workout falls into WEEK_1 and the second into WEEK_2.
  expect(challenge.workoutSlugs.map((slug: string) => challenge.workoutSlugsWithDividers[slug])).toEqual([
    'WEEK_1',
    'WEEK_2',
  ]);
});
