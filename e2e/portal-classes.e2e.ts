/*
 * Walks through the portal of an organisation as its administrators, teachers and students see it:
 * groups, owners, assignments, reward platforms, and lists that failed to load. The journeys act
 * in the browser and read the result both on the page and in the database, where the backend's
 * part shows up later and is polled. Several keep two pages open for different people, or change
 * documents directly, to check that an open page follows. `press` clicks a plain button, while
 * `answer` also waits until the overlay around the button is gone.
 */
import type { Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { todayDayKey } from '../src/global/clock/days';
import { openPage } from './support/browser';
import { fillIn } from './support/fill-in';
import { leadTo } from './support/in-page';
import { services } from './support/members';
import { silenceDatabase } from './support/network';
import { createOrganization } from './support/organizations';
import { playFor } from './support/play-for';

const viewport = { width: 1280, height: 800 };

/**
 * Pages and overlays can be stacked, so the last match is taken as the one on top. `exact` applies
 * to strings; a regular expression matches by its own rules.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last().click();
const stored = async (path: string, field: string) => (await services.firestore.doc(path).get()).get(field);

/** Presses a button that closes what holds it. */
async function answer(page: Page, name: string, holder = 'ion-alert, ion-action-sheet') {
  // Only the holder that contains the button is meant. Another overlay may stay open beneath it,
  // and waiting for that one to go would never end.
  const overlay = page.locator(holder).filter({ has: page.getByRole('button', { name, exact: true }) });
  await overlay.getByRole('button', { name, exact: true }).click();
  await overlay.waitFor({ state: 'detached' });
}

it('a teacher of a school without reports on groups makes a class, fills it, claims it and deletes it', async () => {
  const { path, admin, members } = await createOrganization({
    fields: { orgType: 'education', showGroups: false },
    members: [{ firstName: 'Bo', lastName: 'Zander' }],
  });
  // The wide viewport gives the portal its desktop layout to work in.
  const page = await openPage({ member: admin, path: `${path}/assignments`, viewport });
  await page.getByText(texts.CREATE_NEW_CLASS).click();
  await press(page, texts.CREATE_GROUP);
  await page.getByPlaceholder(texts.NAME_GROUP).fill('Dock');
  await answer(page, texts.SAVE);
  await page.waitForURL(`**${path}/groups/*`);
  // The id is known only from the address to which creating the group has led.
  const groupId = page.url().split('/').pop();

  await press(page, texts.EDIT);
  await answer(page, texts.ADD_MEMBERS);
  const bo = page.locator('.kv-person-row', { hasText: 'Bo Zander' });
  await bo.getByRole('button', { name: 'Join Dock' }).click();
  await bo.getByRole('button', { name: texts.REMOVE }).waitFor();
  // The click changes the member, and the row inside the group follows from that. It is awaited
  // before the table is expected to show it.
  await expect.poll(() => stored(`groups/${groupId}/members/${members[0].uid}`, 'firstName')).toBe('Bo');
  await answer(page, texts.DONE, 'ion-modal');
  await page.locator('members-report-table').getByText('Bo Zander').waitFor();

  // A row that has outlived its account.
  await services.firestore.doc(`groups/${groupId}/members/gone`).set({ uid: 'gone', firstName: 'Gone' });
  await press(page, texts.EDIT);
  await answer(page, texts.ADD_EDIT_OWNERS);
  // Clicking the name makes the administrator an owner, which is what puts the group under `.mine`
  // afterwards.
  await page.locator('edit-owners-modal').getByText('Alex Admin').click();
  await answer(page, texts.DONE, 'ion-modal');
  await press(page, texts.GO_BACK);
  await page.locator('.mine').getByText('Dock').click();

  await page.locator('members-report-table').getByText('Gone').waitFor();
  await press(page, texts.EDIT);
  await press(page, texts.DELETE);
  // The first "Delete" only asks. The holder is named so that the second one is pressed in the
  // alert.
  await answer(page, texts.DELETE, 'ion-alert');
  await page.locator('kv-groups-page').getByText(texts.GROUPS_DESC).waitFor();
  // Deleting the group has to clean up the member's own document too, not only remove the group's
  // page.
  await expect.poll(() => stored(`users/${members[0].uid}`, 'account.groups')).toEqual([]);
});

it('two administrators look after one group side by side', async () => {
  const { path, admin, members, groupIds } = await createOrganization({
    members: [
      { firstName: 'Olga', lastName: 'Reed', isEditor: true },
      { firstName: 'Bo', lastName: 'Zander' },
    ],
    groups: ['Dock'],
  });
  const group = `groups/${groupIds.Dock}`;
  const [alex, olga] = await Promise.all(
    [admin, members[0]].map((member) => openPage({ member, path: `${path}/${group}`, viewport })),
  );
  // Both lists are opened before either is changed, so neither administrator starts out with the
  // other's choice.
  for (const page of [alex, olga]) {
    await press(page, texts.EDIT);
    await answer(page, texts.ADD_EDIT_OWNERS);
    await page.locator('edit-owners-modal').getByText('Olga Reed').waitFor();
  }
  await alex.locator('edit-owners-modal').getByText('Alex Admin').click();
  await olga.locator('edit-owners-modal').getByText('Olga Reed').click();
  for (const page of [alex, olga]) {
    // Two ticks on each page mean that the other's click has arrived. Only then are the lists
    // closed, and the stored owners must include both, in whatever order.
    await expect.poll(() => page.locator('edit-owners-modal :checked').count()).toBe(2);
    await answer(page, texts.DONE, 'ion-modal');
  }
  expect(await stored(group, 'ownerUids')).toEqual(expect.arrayContaining([admin.uid, members[0].uid]));

  // Both changes are made behind the open page, which must show the new member and then notice
  // that its group is gone.
  await services.firestore.doc(`users/${members[1].uid}`).update({ 'account.groups': [groupIds.Dock] });
  await olga.locator('members-report-table').getByText('Bo Zander').waitFor();
  await services.firestore.doc(group).delete();
  await olga.getByText(texts.GROUP_NOT_FOUND).waitFor();
});

it('a teacher drafts and assigns, and a workout on the due day counts for student and teacher', async () => {
  const { orgId, path, admin, members, groupIds } = await createOrganization({
    fields: { orgType: 'education' },
    members: [
      { firstName: 'Bo', lastName: 'Zander', groups: ['7a'] },
      { firstName: 'Cy', lastName: 'Moor', groups: ['7a'] },
    ],
  });
  // Makes the teacher an owner of the class before the assignments page is opened.
  await services.firestore.doc(`groups/${groupIds['7a']}`).update({ ownerUids: [admin.uid] });
  const teacher = await openPage({ member: admin, path: `${path}/assignments`, viewport });
  const editor = teacher.locator('assignment-modal');
  await press(teacher, 'Create Assignment');
  await fillIn(teacher.getByLabel('Title'), 'Stretch');
  await fillIn(teacher.getByLabel('Minimum Required Minutes'), '30');
  await press(teacher, 'Select Students');
  // The number in the button's name is that of the two students, so this selects the whole class.
  await press(teacher, /Select.* 2/);
  await answer(teacher, texts.SAVE, 'ion-modal');
  await press(teacher, /Select Workout/);
  await teacher.getByText('Choose a Kavora workout').click();
  await teacher.getByPlaceholder(texts.SEARCH_WORKOUTS).fill('runner');
  await teacher.locator('kv-workout-library-page kv-workout-item', { hasText: 'Runner' }).click();
  await press(teacher, texts.GO_BACK);
  // Assigning without a due date is refused and the editor stays open, so the same input can then
  // be saved as a draft.
  await press(teacher, 'Assign');
  await teacher.getByText('Please select a due date').waitFor();
  await answer(teacher, texts.OK);
  await answer(teacher, 'Save Draft', 'ion-modal');
  await teacher.getByText('Assigned to 2 students').waitFor();

  // The list already shows the draft, so the query finds a document. Its reference serves the
  // direct changes and the progress checks further down.
  const [{ ref }] = (await services.firestore.collection('assignments').where('orgId', '==', orgId).get()).docs;
  // Older versions stored the minutes as they were typed.
  await ref.update({ dueDate: todayDayKey(), requiredMinutes: '30' });
  const student = await openPage({ member: members[0], path: '/my-assignments', viewport });
  const list = student.locator('kv-user-assignments-page').filter({ visible: true });
  // A draft shows its students what is coming.
  await list.getByText('Stretch').waitFor();

  await teacher.getByText(/^Due/).click();
  // The minutes were just stored as text. The field must show them unchanged before the assignment
  // is sent off.
  await expect.poll(() => teacher.getByRole('textbox', { name: 'Minimum Required Minutes' }).inputValue()).toBe('30');
  await answer(teacher, 'Assign', 'ion-modal');
  // The student leaves the list and comes back through the menu, so the open app is tested without
  // a reload.
  await student.locator('ion-menu').getByText(texts.EXERCISE_LIBRARY).click();
  await list.waitFor({ state: 'detached' });
  await student.locator('ion-menu').getByText('Assignments').click();
  await student.locator('ion-menu ion-item', { hasText: 'Assignments' }).getByText('1').waitFor();
  // It reaches a student whose page is open.
  await list.getByText('0/30').click();
  await press(student, texts.LETS_GO);
  await student.waitForURL('**/collections/custom/runners-stretch/time-select');
  await student.clock.install();
  // With one workout the button led straight to it. With two, the student picks one from the
  // assignment.
  await ref.update({ workouts: ['runners-stretch', 'cardio-check'] });
  await student.goto('/my-assignments');
  await list.getByText('0/30').click();
  // An assessment has no length to choose.
  await student.locator('kv-user-assignment-modal').getByText('Cardio Check').click();
  await student.waitForURL('**/assessments/cardio-check');
  // `leadTo` moves within the running app, so the clock installed above stays in charge for the 61
  // seconds that follow.
  await leadTo(student, '/collections/custom/runners-stretch/player/5');
  await playFor(student, 61);
  // 61 seconds count as one full minute of the 30 required, noted in the student's own entry under
  // the assignment.
  await expect.poll(() => stored(`${ref.path}/assignmentMembers/${members[0].uid}`, 'progressMinutes')).toBe(1);

  const entries = async () => (await ref.collection('assignmentMembers').get()).docs.map((entry) => entry.data());
  await teacher.locator('ion-segment-button', { hasText: 'Assigned' }).click();
  // The same student is removed twice. Cancelling keeps both entries, and updating leaves one.
  for (const [button, kept] of [
    ['Cancel', 2],
    ['Update', 1],
  ] as const) {
    await teacher.getByText(/^Due/).click();
    await editor.getByText('1 / 30').waitFor();
    await press(teacher, 'Remove Cy Moor');
    await answer(teacher, button, 'ion-modal');
    await expect.poll(entries).toHaveLength(kept);
  }
  // Updating must not reset the student who stays: the minute already earned is still there.
  await expect.poll(entries).toMatchObject([{ firstName: 'Bo', progressMinutes: 1 }]);
});

it('a reward platform is connected once all its credentials are entered', async () => {
  const { orgId, path, admin } = await createOrganization({ fields: { awardcoApiKey: 'a-key' } });
  const page = await openPage({ member: admin, path: `${path}/integrations`, viewport });
  const card = page.getByRole('article', { name: 'Achievers' });
  await card.getByRole('link', { name: 'Enable' }).click();
  await page.getByRole('textbox', { name: texts.CLIENT_ID_DESCRIPTION_ACHIEVERS }).fill(' id ');
  // One of the two credentials is not enough, so the button must still be disabled. It is pressed
  // only after the secret has been typed.
  await expect
    .poll(() => page.getByRole('button', { name: texts.CONNECT_API_ITEMS_ACHIEVERS }).isDisabled())
    .toBe(true);
  await page.locator('reward-event-input input[type=password]').fill('secret');
  await press(page, texts.CONNECT_API_ITEMS_ACHIEVERS);
  await page.getByText(texts.SUCCESS_CONNECT).waitFor();
  await press(page, texts.GO_BACK);
  await card.getByText(texts.CONNECTED).waitFor();
  // The backend takes the keys out of the document that all administrators read.
  const stored = async (path: string) => (await services.firestore.doc(`organizations/${orgId}${path}`).get()).data();
  // Three keys are expected: the one the organisation started with and the two just entered. The
  // blanks around the id are stored as typed.
  const keys = { awardcoApiKey: 'a-key', achieversClientID: ' id ', achieversClientSecret: 'secret' };
  await expect.poll(() => stored('/secrets/rewardKeys')).toEqual(keys);
  // An empty path stands for the organisation's own document. It is read after the keys have
  // turned up in their new place.
  expect(Object.values((await stored('')) ?? {})).not.toContain('secret');
  // Checked once more, because the card must go on saying "connected" after the secret has left
  // the document it is shown from.
  await card.getByText(texts.CONNECTED).waitFor();
});

it('a student whose assignments never came is told so, and gets them once the database answers', async () => {
  const { members } = await createOrganization({ members: [{}] });
  const page = await openPage({ member: members[0], path: '/help' });
  // The app is loaded and the member known before the silence begins, so it is the assignments
  // that fail to come.
  const restore = await silenceDatabase(page);
  await page.goto('/my-assignments');
  const assignments = page.locator('kv-user-assignments-page');
  await assignments.locator('kv-load-failed').waitFor();
  // No reload and no click follow: the page has to recover by itself once the database answers.
  await restore();
  await assignments.getByText(texts.NO_ASSIGNMENTS_HERE).first().waitFor();
});

it('a list of the portal that comes back after a silence has its title on top again', async () => {
  const { admin, path } = await createOrganization();
  const page = await openPage({ member: admin, path: `${path}/challenges` });
  const list = page.locator('kv-view-org-challenges-page');
  await list.getByText(texts.NO_DRAFTS).waitFor();
  const restore = await silenceDatabase(page);
  // The list of past challenges is first asked for during the silence, so it has nothing to show
  // but the failure.
  await list.locator('ion-segment-button', { hasText: texts.PAST }).click();
  await list.locator('kv-load-failed').waitFor();
  await restore();
  await list.getByText(texts.NO_PAST_CHALLENGES).waitFor();
  // The texts come in document order, so this checks the order of the toolbars as well as their
  // number: the title first, then the tabs. The translation holds singular and plural separated by
  // " |||| ", and index 1 is the plural.
  expect(await list.locator('ion-toolbar').allTextContents()).toEqual([
    expect.stringContaining(texts.CHALLENGE.split(' |||| ')[1]),
    expect.stringContaining(texts.PAST),
  ]);
});
