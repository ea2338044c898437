/*
 * Drives the challenge screens in a browser and checks both what they show and what is stored in
 * Firestore. Each test creates an organisation of its own and opens the page as a member of it.
 * Joining and leaving go through the page's buttons and overlays, while events from outside, such
 * as publishing, deleting or a change of organisation, are written straight to the documents.
 * Stored results can lag behind the screen, so checks that wait for a write are polled, and writes
 * are awaited before a load that depends on them.
 */
import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { createChallenge, dayIn } from './support/challenges';
import { writesArrived } from './support/in-page';
import { services, type TestMember } from './support/members';
import { createOrganization } from './support/organizations';
import { playFor } from './support/play-for';

/**
 * Ionic can keep earlier pages in the document, so of several buttons with exactly this name the
 * last one is taken, as newer pages and overlays are added behind the older ones.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();

const tab = (page: Page, name: string) => page.locator('ion-segment-button', { hasText: name }).click();

/**
 * Gives undefined while there is no membership document. Under expect.poll such a read just fails
 * and is repeated, so a caller need not wait for the document first.
 */
const membership = async (challengeId: string, { uid }: TestMember) =>
  (await services.firestore.doc(`challenges/${challengeId}/challengeMembers/${uid}`).get()).data();

/** The figures that the numbers inside something count to. */
const figures = (page: Page, within: string) =>
  expect.poll(() =>
    page.locator(`${within} [data-target]`).evaluateAll((all) => all.map(({ dataset }) => dataset.target)),
  );

/**
 * An overlay has to be out of the document before the next step: its backdrop would catch the
 * click, and a second overlay with the same tag would make the locator ambiguous.
 */
async function answer(page: Page, overlay: 'ion-alert' | 'ion-action-sheet', name: string) {
  await page.locator(overlay).getByRole('button', { name, exact: true }).click();
  await page.locator(overlay).waitFor({ state: 'detached' });
}

/**
 * Leaving is confirmed twice, in the action sheet and then in the alert, under the same text. The
 * returning join button shows just that the screen has changed; the tests poll the stored
 * membership themselves.
 */
async function leave(page: Page) {
  await button(page, texts.OPTIONS).click();
  await answer(page, 'ion-action-sheet', texts.LEAVE_CHALLENGE);
  await answer(page, 'ion-alert', texts.LEAVE_CHALLENGE);
  await button(page, texts.JOIN_CHALLENGE).waitFor();
}

it('a member declines one invitation, takes another, trains for it and leaves', async () => {
  const { orgId, members } = await createOrganization({ members: [{}] });
  const [member] = members;
  await createChallenge({ orgId, title: { en: 'Not for me' }, challengeEndDate: dayIn(1) });
  // The seeded member's 40 minutes keep the figures apart: after 2 minutes of training the member
  // has 2 and the group 40 + 2 = 42.
  const { id } = await createChallenge(
    { orgId, perMemberMinutesGoal: 1, workoutSlugs: ['runners-stretch'] },
    { members: [{ uid: randomUUID(), totalMinutes: 40 }] },
  );
  const page = await openPage({ member, path: '/help' });
  // The clock is installed before the home page loads, so that the dates and timers of the
  // application there follow it.
  await page.clock.install();
  await page.goto('/');

  const row = page.locator('kv-challenge-collections');
  // This has to be the button of 'Not for me': the challenge left over below shows 'Keep Moving',
  // the title that createChallenge gives when none is passed.
  await row.getByRole('button', { name: 'Join or Decline Challenge' }).first().click();
  await answer(page, 'ion-action-sheet', texts.DECLINE);
  await answer(page, 'ion-alert', texts.YES_DECLINE);
  await expect.poll(() => row.locator('h3').allTextContents()).toEqual(['Keep Moving']);

  await row.getByRole('link').click();
  // Before joining, the card answers with an alert instead of opening the workout.
  await page.locator('kv-challenge-page kv-workout-card').click();
  await page.getByText(texts.WORKOUTS_LOCKED_UNTIL).waitFor();
  await answer(page, 'ion-alert', texts.OK);
  await button(page, texts.JOIN_CHALLENGE).click();
  await answer(page, 'ion-alert', texts.OK);
  await page.locator('.joined').waitFor();
  await page.locator('kv-challenge-page a[href$="/workout-library/runners-stretch"]').waitFor();

  // A full load ends the running application, so the writes of joining must have arrived before
  // the member goes off to train.
  await writesArrived(page, member);
  await page.goto('/collections/workout-library/runners-stretch/player/5');
  await playFor(page, 120);
  // 120 seconds of playing are stored as 2 minutes.
  await expect.poll(() => membership(id, member)).toMatchObject({ totalMinutes: 2, orgId });
  await page.goto(`/challenges/${id}`);
  await page.getByText(texts.CHALLENGE_COMPLETED_DESC).waitFor();
  await figures(page, 'challenge-progress-card').toEqual(['2', '42']);
  await tab(page, texts.LEADERBOARD);
  await figures(page, 'kv-stat-row-member').toEqual(['40', '2']);
  await page.locator('kv-challenge-leaderboard ion-select').click();
  await page.getByRole('radio', { name: texts.TOTAL_ACTIVITIES }).click();
  // Counted by activities the order turns round: the member has done one, the seeded member was
  // given minutes but no activity.
  await figures(page, 'kv-stat-row-member').toEqual(['1', '0']);

  await leave(page);
  // The membership document outlives the leaving and is only marked as deleted, whereas the
  // member's own map of challenges is emptied.
  await expect.poll(() => membership(id, member)).toMatchObject({ deleted: true });
  await expect
    .poll(async () => (await services.firestore.doc(`users/${member.uid}`).get()).get('challenges'))
    .toEqual({});
});

it('a member who was picked for a draft finds it at home once it is published', async () => {
  const { orgId, members } = await createOrganization({ members: [{}] });
  const picked = { members: [{ uid: members[0].uid }] };
  // This challenge is visible from the start. Waiting for exactly 1 card proves that the list has
  // loaded without the draft; a count of 0 would also be met before anything had loaded.
  await createChallenge({ orgId }, picked);
  const draft = await createChallenge({ orgId, state: 'draft' }, picked);
  const page = await openPage({ member: members[0] });
  const cards = () => page.locator('kv-challenge-card').count();
  await expect.poll(cards).toBe(1);
  // The page is not loaded again, so the second card has to come from a live update.
  await services.firestore.doc(`challenges/${draft.id}`).update({ state: 'published' });
  await expect.poll(cards).toBe(2);
});

it('what is over can only be unpinned, and what is not the member’s is private', async () => {
  const { orgId, members } = await createOrganization({ members: [{}] });
  const [member] = members;
  const ended = await createChallenge({ orgId, challengeEndDate: dayIn(-1) }, { members: [{ uid: member.uid }] });
  const others = await Promise.all([
    createChallenge({ orgId, state: 'draft' }),
    createChallenge({ orgId: randomUUID() }),
  ]);

  const page = await openPage({ member, path: `/challenges/${ended.id}` });
  await button(page, texts.UNPIN).click();
  await answer(page, 'ion-alert', texts.UNPIN);
  await page.locator('.joined').waitFor({ state: 'detached' });
  // Once unpinned, an ended challenge offers no way back in.
  await expect.poll(() => page.locator('ion-button.join').count()).toBe(0);
  // Unpinning is not leaving: the membership stays undeleted, unlike after leave().
  expect(await membership(ended.id, member)).toMatchObject({ deleted: false });

  // A draft of the member's own organisation, a challenge of another organisation and a made-up
  // team all get the same answer.
  for (const path of [...others.map(({ id }) => `/challenges/${id}`), '/team/nobody']) {
    await page.goto(path);
    await page.getByText(texts.PRIVATE_CHALLENGE_DESC).waitFor();
  }
  await button(page, texts.TO_THE_START).click();
  await page.locator('kv-home-page').waitFor();

  // Until the member comes to its organisation.
  await page.goto(`/challenges/${others[1].id}`);
  await page.getByText(texts.PRIVATE_CHALLENGE_DESC).waitFor();
  // The refusal is on the screen before this update, so the join button shows that the open page
  // follows the change without a reload.
  await services.firestore.doc(`users/${member.uid}`).update({ 'account.orgId': others[1].orgId });
  await button(page, texts.JOIN_CHALLENGE).waitFor();
});

it('a member chooses, founds and changes teams, and a team’s link joins only once', async () => {
  const { orgId, members } = await createOrganization({ members: [{}] });
  const [member] = members;
  const [full, open] = [randomUUID(), randomUUID()];
  // With room for one member in each team, the seeded member fills the Otters and leaves the
  // Herons open.
  const { id } = await createChallenge(
    { orgId, participantManagementType: 'TEAM_VS_TEAM', maxTeamSize: 1, allowParticipantsToCreateTeams: true },
    { teams: { [full]: 'Otters', [open]: 'Herons' }, members: [{ uid: randomUUID(), challengeGroupId: full }] },
  );
  const page = await openPage({ member, path: `/challenges/${id}` });
  const team = (name: string) => page.locator('kv-challenge-choose-team ion-item', { hasText: name });
  const joinButton = (name: string) => button(page, `Join challenge team ${name}`);

  await button(page, texts.JOIN_CHALLENGE).click();
  await team('Otters').getByText(texts.TEAM_FULL).waitFor();
  await expect.poll(() => joinButton('Otters').isDisabled()).toBe(true);
  await joinButton('Herons').click();
  await team('Herons').getByText(texts.MY_TEAM).waitFor();

  await button(page, texts.CREATE_TEAM).click();
  const name = page.locator('kv-challenge-create-team input');
  // The lower case is deliberate: 'otters' has to be recognised as the existing 'Otters'.
  await name.fill('otters');
  await page.getByText(texts.JOIN_EXISTING_TEAM).waitFor();
  await name.fill(' Beavers ');
  await name.press('Enter');
  await joinButton('Beavers').click();
  await team('Beavers').getByText(texts.MY_TEAM).waitFor();
  // Changing teams gives the old place back, which the link to the Herons further down relies on.
  await team('Herons').getByText('0 of 1').waitFor();

  await page.goto(`/team/${full}`);
  await page.getByText(texts.TEAM_FULL_MESSAGE).waitFor();

  // The second time the team is full, of this very member.
  for (const _visit of [1, 2]) {
    await page.goto(`/team/${open}`);
    await page.locator('kv-challenge-joined').getByText(`/team/${open}`).waitFor();
    await button(page, texts.CLOSE).click();
    // The first visit moves the member over from the Beavers, the second finds the member already
    // there. Both must end with the same row.
    await page
      .locator('kv-stat-row-team', { hasText: `Herons (${texts.MY_TEAM})` })
      .getByText('0 / 150')
      .waitFor();
  }
  await leave(page);
  await expect.poll(() => membership(id, member)).toMatchObject({ deleted: true, challengeGroupId: open });
  // A reload must not join again, as it would if the address were still that of the team's link.
  // Hence the check of the path below.
  await page.reload();
  await button(page, texts.JOIN_CHALLENGE).waitFor();
  expect(new URL(page.url()).pathname).toBe(`/challenges/${id}`);
});

it('a banner offers its published challenges to the members of any organisation', async () => {
  const { members } = await createOrganization({ members: [{}] });
  const { id } = await createChallenge({ public: true, challengeStartDate: dayIn(3) });
  const { id: draft } = await createChallenge({ public: true, state: 'draft' });
  const banner = services.firestore.collection('challenge-banners').doc();
  // Without days to be shown on, it takes nobody's home screen from the samples' banner.
  await banner.set({
    id: banner.id,
    active: ['prod', 'dev'],
    title: { en: 'Spring' },
    challengeOptions: [{ challengeId: draft }, { challengeId: id }],
    challengeStartDate: dayIn(3),
  });
  const page = await openPage({ member: members[0], path: `/choose-challenge/${banner.id}` });
  // Options with the hidden attribute are left out of the count. The banner names two challenges,
  // and the draft must not be offered, so 1 remains.
  const options = page.locator('kv-join-challenge-banner:not([hidden])');
  await expect.poll(() => options.count()).toBe(1);
  await options.getByText('3 days left to join').waitFor();
  // Read once, which is enough because an option is already on the screen; any earlier, the
  // absence would prove nothing.
  expect(await page.getByText(texts.PRIVATE_CHALLENGE_DESC).isVisible()).toBe(false);
  await options.getByRole('link').click();
  await button(page, texts.JOIN_CHALLENGE).click();
  await answer(page, 'ion-alert', texts.OK);
  await writesArrived(page, members[0]);
  await page.goto('/');
  await page.locator('kv-challenge-card').getByRole('progressbar').waitFor();

  // Now the banner has a draft and a deleted challenge left, so its address is answered like a
  // private challenge.
  await services.firestore.doc(`challenges/${id}`).update({ state: 'deleted' });
  await page.goto(`/choose-challenge/${banner.id}`);
  await page.getByText(texts.PRIVATE_CHALLENGE_DESC).waitFor();
});
