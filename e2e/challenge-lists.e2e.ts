/*
 * Works through the lists of challenges as an administrator and the examples as staff, and checks
 * each action twice: in the list on the page and in the Firestore documents behind it. In the
 * first test the challenge 'Spring' passes through its whole life, from draft to active, ended and
 * deleted, so each step needs the one before it. The second test reorders examples that lie beside
 * existing ones, and therefore puts everything back at its end.
 */
import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { expect, it, onTestFinished } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { openPage } from './support/browser';
import { createChallenge, dayIn } from './support/challenges';
import { pressKey } from './support/gestures';
import { createMember, createSubscriber, services } from './support/members';
import { createOrganization } from './support/organizations';

const DESK = { viewport: { width: 1280, height: 800 } };

const stored = (path: string, field: string) => async () => (await services.firestore.doc(path).get()).get(field);

it('an administrator publishes, downloads, ends, deletes and copies, and the lists follow', async () => {
  const team = randomUUID();
  const [{ orgId, admin: member, members }, movedAway] = await Promise.all([
    createOrganization({ members: [{}] }),
    createSubscriber(),
  ]);
  const [colleague] = members;
  // Somebody in the challenge without an account: the download has to make do with what the
  // challenge itself knows.
  const vanished = { uid: 'vanished', firstName: '=Vera', challengeGroupId: team, totalMinutes: 42 };
  const { id } = await createChallenge(
    { orgId, state: 'draft', title: { en: 'Spring' } },
    { teams: { [team]: 'Otters' }, members: [{ uid: colleague.uid }, { uid: movedAway.uid }, vanished] },
  );
  await createChallenge({ orgId, title: { en: 'Winter' }, challengeEndDate: dayIn(-1) });
  // Must not turn up in any of the lists below, though it ended on the same day as 'Winter'.
  await createChallenge({ orgId, title: { en: 'Gone' }, challengeEndDate: dayIn(-1), state: 'deleted' });

  const page = await openPage({ member, path: `/organization/${orgId}/challenges`, ...DESK });
  const list = page.locator('kv-view-org-challenges-page');
  // The names in the order of the page, so comparing them checks the sorting too.
  const listed = () => list.locator('.opener').evaluateAll((all) => all.map((one) => one.ariaLabel));
  // Opens the menu of a challenge and picks an entry. The alert that follows confirms with a
  // button of the same name; `asks` is false for entries that act at once.
  async function take(title: string, entry: string, asks = true) {
    await list.getByRole('button', { name: title, exact: true }).click();
    await page.locator('ion-action-sheet').getByRole('button', { name: entry }).click();
    if (asks) await page.locator('ion-alert').getByRole('button', { name: entry }).click();
  }
  async function chooseScope(name: string) {
    await list.locator('ion-select').click();
    await page.getByRole('radio', { name }).click();
  }

  await take('Spring', texts.PUBLISH_CHALLENGE);
  // Publishing also moves the list on to the active challenges, without a click there.
  await expect.poll(() => list.locator('.segment-button-checked').textContent()).toBe(texts.ACTIVE);
  await expect.poll(listed).toEqual(['Spring']);

  // The wait starts before the click, as a download that begins earlier would be missed.
  const [download] = await Promise.all([page.waitForEvent('download'), take('Spring', texts.DOWNLOAD_STATS, false)]);
  const [titles, ...rows] = (await readFile(await download.path(), 'utf8')).split('\r\n');
  expect([titles.split(',').length, titles.split(',')[0]]).toEqual([12, texts.UNIQUE_MEMBER_ID]);
  expect(rows).toContainEqual(expect.stringContaining(`${colleague.uid},${colleague.email},`));
  // The apostrophe before '=Vera' makes a spreadsheet show the name as text instead of running it
  // as a formula. The address is empty, as there is no account to take it from.
  expect(rows).toContain(`vanished,,'=Vera,Doe,0,42,,,,0,${team},Otters`);

  await take('Spring', texts.END_CHALLENGE);
  await expect.poll(listed).toEqual(['Spring', 'Winter']);
  // Ending the challenge also takes it out of the member's own document.
  await expect.poll(stored(`users/${colleague.uid}`, 'challenges')).toEqual({});

  await chooseScope(texts.ALL_CHALLENGES);
  await take('Spring', texts.DELETE);
  await expect.poll(listed).toEqual(['Winter']);
  // Deleting only marks: the team's document is still there to be read, and the challenge stays
  // with a count of 0 members.
  await expect.poll(stored(`challenges/${id}/challengeGroups/${team}`, 'deleted')).toBe(true);
  await expect.poll(stored(`challenges/${id}`, 'memberCount')).toBe(0);

  await list.locator('ion-segment-button', { hasText: texts.ACTIVE }).click();
  await take('Everybody Moves: Steps', texts.COPY_AND_EDIT_CHALLENGE, false);
  const copies = services.firestore.collection('challenges').where('createdByUid', '==', member.uid);
  // The copy belongs to the administrator's organisation and starts afresh as a private draft
  // without members.
  await expect
    .poll(async () => (await copies.get()).docs.map((copy) => copy.data()))
    .toMatchObject([{ orgId, state: 'draft', public: false, memberCount: 0, challengeType: 'steps' }]);
});

it('staff put the examples in an order that lasts', async () => {
  const title = randomUUID();
  // An order of 99 places the new example behind the existing ones, and the random title makes it
  // easy to find among them.
  const example = { state: 'draft', archiveAsExample: true, archiveAsExampleOrder: 99, title: { en: title } } as const;
  const { id } = await createChallenge(example);
  // Registered right after the creation, so the example disappears even if a later step fails.
  onTestFinished(async () => void (await services.firestore.doc(`challenges/${id}`).delete()));
  const member = await createMember({ claims: { kavoraAdmin: true } });
  const page = await openPage({ member, path: '/challenge-examples', ...DESK });
  const titles = () =>
    page.locator('kv-challenge-examples .opener').evaluateAll((all) => all.map((one) => one.ariaLabel));

  await page.getByRole('button', { name: 'Reorder' }).click();
  const handle = page.locator(`ion-reorder[aria-label*="${title}"]`);
  await pressKey(handle, 'ArrowUp');
  // Stored orders count from 1 and the list below from 0. One step up from fourth place gives
  // order 3, at index 2.
  await expect.poll(stored(`challenges/${id}`, 'archiveAsExampleOrder')).toBe(3);
  await page.reload();
  await expect.poll(async () => (await titles()).indexOf(title)).toBe(2);

  // The samples get their order back.
  await page.getByRole('button', { name: 'Reorder' }).click();
  await pressKey(handle, 'ArrowDown');
  // Waits until the old order is stored, since the example is deleted as soon as the test ends.
  await expect.poll(stored(`challenges/${id}`, 'archiveAsExampleOrder')).toBe(4);
});
