/*
 * Takes one team challenge from the administrator's editor to the members' screens, with three
 * signed-in pages open side by side. The administrator publishes it with two teams, then both
 * members join and train at the same time, each ending on the challenge's page. Only when both are
 * done are the rankings compared, from all three points of view, and finally the stored totals.
 * Later figures depend on the minutes played before, so the steps can't be reordered.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import {
  draftChallenge,
  joinOfferedChallenge,
  pressIn,
  publishChallenge,
  showSegment,
} from './support/challenge-screens';
import { ranking } from './support/figures';
import { writesArrived } from './support/in-page';
import { services, type TestMember } from './support/members';
import { createOrganization } from './support/organizations';
import { playFor } from './support/play-for';

const DESK = { viewport: { width: 1280, height: 800 } };

const rows = (page: Page, tag: string) => expect.poll(() => ranking(page, tag));

/**
 * Gives the id of the published challenge. The editor stays in the portal's page, so the caller
 * can go on with that page.
 */
async function publishTeamChallenge(page: Page, teams: string[]) {
  const editor = await draftChallenge(page, 'Derby', 30);
  await editor.locator('ion-radio', { hasText: texts.TEAM_VS_TEAM }).click();
  await pressIn(page, 'kv-challenge-participant-management-teams', texts.ADD_EDIT_TEAMS);
  for (const team of teams) {
    // The click waits for an enabled button, and the round ends only when the team's row is
    // enabled too, so that no team is added while the one before is still in progress.
    await page.locator('kv-challenge-edit-teams ion-fab-button:not(.fab-button-disabled)').click();
    await page.locator('ion-alert input').fill(team);
    await pressIn(page, 'ion-alert', texts.SAVE);
    // A named team leads on to the choice of its members. That is cancelled, because the members
    // join by themselves later.
    await pressIn(page, 'kv-select-members-page', texts.CANCEL);
    await page.locator('kv-select-members-page').waitFor({ state: 'detached' });
    await page.locator('kv-challenge-edit-teams ion-item:not(.item-disabled)', { hasText: team }).waitFor();
  }
  await pressIn(page, 'kv-challenge-edit-teams', texts.SAVE);
  return publishChallenge(page);
}

async function joinAndPlay(member: TestMember, team: string, minutes: number) {
  const page = await openPage({ member, path: '/help' });
  await page.clock.install();
  await page.goto('/');
  await joinOfferedChallenge(page);
  await pressIn(page, 'kv-challenge-choose-team', `Join challenge team ${team}`);
  await page.locator('kv-challenge-choose-team').getByText(texts.MY_TEAM).waitFor();
  await pressIn(page, 'kv-challenge-choose-team', texts.DONE);
  // Kept for the way back, since the player has another address and the caller passes no id.
  const { pathname } = new URL(page.url());

  await writesArrived(page, member);
  await page.goto('/collections/workout-library/runners-stretch/player/5');
  // playFor takes seconds, so 2 minutes become 120.
  await playFor(page, minutes * 60);
  // Without this wait the load below could cut off the writes of the training, and the figures
  // would fall short.
  await writesArrived(page, member);
  await page.goto(pathname);
  return page;
}

it('an administrator publishes a team challenge, two members join and play, and all see the same figures', async () => {
  const { orgId, path, admin, members } = await createOrganization({
    members: [
      { firstName: 'Ann', lastName: 'Ash' },
      { firstName: 'Ben', lastName: 'Birch' },
    ],
  });
  const portal = await openPage({ member: admin, path: `${path}/challenges`, ...DESK });
  const id = await publishTeamChallenge(portal, ['Otters', 'Herons']);
  const [ann, ben] = await Promise.all([joinAndPlay(members[0], 'Otters', 2), joinAndPlay(members[1], 'Herons', 1)]);

  const mine = ` (${texts.MY_TEAM})`;
  // A member's own team carries a suffix, and the own row has a general label in place of the
  // name. The administrator is in neither team and sees plain names.
  const views: [Page, teams: string[], people: string[]][] = [
    [portal, ['Otters: 2', 'Herons: 1'], ['Ann Ash: 2', 'Ben Birch: 1']],
    [ann, [`Otters${mine}: 2`, 'Herons: 1'], [`${texts.MY_STATS}: 2`, 'Ben Birch: 1']],
    [ben, ['Otters: 2', `Herons${mine}: 1`], ['Ann Ash: 2', `${texts.MY_STATS}: 1`]],
  ];
  for (const [page, teams, people] of views) {
    await showSegment(page, texts.PROGRESS);
    const total = page.locator('challenge-progress-card', { hasText: texts.GROUP_TOTALS }).locator('[data-target]');
    // The sum of both members, 2 + 1.
    await expect.poll(() => total.getAttribute('data-target')).toBe('3');
    await showSegment(page, texts.LEADERBOARD);
    await rows(page, 'kv-stat-row-team').toEqual(teams);
    // The first button of the ranking turns from teams to people, the last one below turns back.
    await page.locator('ion-segment.ranking ion-segment-button').first().click();
    await rows(page, 'kv-stat-row-member').toEqual(people);
  }

  await portal.locator('ion-segment.ranking ion-segment-button').last().click();
  await pressIn(portal, 'kv-challenge-page', 'Herons');
  await rows(portal, 'kv-challenge-group-page kv-stat-row-member').toEqual(['Ben Birch: 1']);

  const stored = await services.firestore.doc(`challenges/${id}`).get();
  // The 30 is the goal that was entered in the editor.
  expect(stored.data()).toMatchObject({ orgId, memberCount: 2, totalMinutes: 3, perMemberMinutesGoal: 30 });
}, 240_000);
