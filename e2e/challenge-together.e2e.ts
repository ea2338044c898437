import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { services, type TestMember } from './support/members';
import { createOrganization } from './support/organizations';
import { playFor } from './support/play-for';

const DESK = { viewport: { width: 1280, height: 800 }, reducedMotion: 'reduce' } as const;
const STILL = '?ionic:animated=false';

const eventually = <Value>(read: () => Promise<Value>) => expect.poll(read, { timeout: 30_000 });

const press = (page: Page, within: string, name: string) =>
  page.locator(within).getByRole('button', { name }).first().click();

const segment = (page: Page, name: string) => page.locator('ion-segment-button', { hasText: name }).click();

/** Each row's name, with the figure that it counts to. */
const rows = (page: Page, tag: string) =>
  eventually(() =>
    page.locator(tag).evaluateAll((all) =>
      all.map((row) => {
        const figure = row.querySelector<HTMLElement>('[data-target]')?.dataset.target;
        return `${row.querySelector('.name')?.textContent}: ${figure}`;
      }),
    ),
  );

async function publishTeamChallenge(page: Page, teams: string[]) {
  const editor = page.locator('kv-edit-challenge-modal');
  await press(page, 'kv-view-org-challenges-page', texts.CREATE_A_CHALLENGE);
  await press(page, 'kv-choose-example-challenge-page', texts.ADVANCED_EDITOR);
  await editor.locator('ion-input', { hasText: texts.CHALLENGE_NAME }).locator('input').fill('Derby');
  await editor.locator('ion-input', { hasText: texts.PER_MEMBER_GOAL }).locator('input').fill('30');
  await editor.locator('ion-radio', { hasText: texts.TEAM_VS_TEAM }).click();
  await press(page, 'kv-challenge-participant-management-teams', texts.ADD_EDIT_TEAMS);
  for (const team of teams) {
    await page.locator('kv-challenge-edit-teams ion-fab-button:not(.fab-button-disabled)').click();
    await page.locator('ion-alert input').fill(team);
    await press(page, 'ion-alert', texts.SAVE);
    await press(page, 'kv-select-members-page', texts.CANCEL);
    await page.locator('kv-select-members-page').waitFor({ state: 'detached' });
    await page.locator('kv-challenge-edit-teams ion-item:not(.item-disabled)', { hasText: team }).waitFor();
  }
  await press(page, 'kv-challenge-edit-teams', texts.SAVE);
  await press(page, 'kv-edit-challenge-modal', texts.PUBLISH_CHALLENGE);
  await press(page, 'ion-action-sheet', texts.VIEW_CHALLENGE);
  await page.waitForURL(/\/challenges\/\w+/);
  return new URL(page.url()).pathname.split('/').at(-1);
}

async function joinAndPlay(member: TestMember, team: string, minutes: number) {
  const page = await openPage({ member, path: '/help' });
  await page.clock.install();
  await page.goto(`/${STILL}`);
  await page.locator('kv-challenge-collections').getByRole('link').click();
  await page.locator('ion-footer ion-button.join:not(.button-disabled)').click();
  await press(page, 'kv-challenge-choose-team', `Join challenge team ${team}`);
  await page.locator('kv-challenge-choose-team').getByText(texts.MY_TEAM).waitFor();
  await press(page, 'kv-challenge-choose-team', texts.DONE);
  const { pathname } = new URL(page.url());

  await page.goto('/collections/workout-library/runners-stretch/player/5');
  await playFor(page, minutes * 60);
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
  const portal = await openPage({ member: admin, path: `${path}/challenges${STILL}`, ...DESK });
  const id = await publishTeamChallenge(portal, ['Otters', 'Herons']);
  const [ann, ben] = await Promise.all([joinAndPlay(members[0], 'Otters', 2), joinAndPlay(members[1], 'Herons', 1)]);

  const mine = ` (${texts.MY_TEAM})`;
  const views: [Page, teams: string[], people: string[]][] = [
    [portal, ['Otters: 2', 'Herons: 1'], ['Ann Ash: 2', 'Ben Birch: 1']],
    [ann, [`Otters${mine}: 2`, 'Herons: 1'], [`${texts.MY_STATS}: 2`, 'Ben Birch: 1']],
    [ben, ['Otters: 2', `Herons${mine}: 1`], ['Ann Ash: 2', `${texts.MY_STATS}: 1`]],
  ];
  for (const [page, teams, people] of views) {
    await segment(page, texts.PROGRESS);
    const total = page.locator('challenge-progress-card', { hasText: texts.GROUP_TOTALS }).locator('[data-target]');
    await eventually(() => total.getAttribute('data-target')).toBe('3');
    await segment(page, texts.LEADERBOARD);
    await rows(page, 'kv-stat-row-team').toEqual(teams);
    await page.locator('ion-segment.ranking ion-segment-button').first().click();
    await rows(page, 'kv-stat-row-member').toEqual(people);
  }

  await portal.locator('ion-segment.ranking ion-segment-button').last().click();
  await press(portal, 'kv-challenge-page', 'Herons');
  await rows(portal, 'kv-challenge-group-page kv-stat-row-member').toEqual(['Ben Birch: 1']);

  const stored = await services.firestore.doc(`challenges/${id}`).get();
  expect(stored.data()).toMatchObject({ orgId, memberCount: 2, totalMinutes: 3, perMemberMinutesGoal: 30 });
}, 240_000);
