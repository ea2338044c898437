/*
 * Browser tests of the portal's figures, which must agree wherever they appear: dashboard,
 * reports, saved tables and pictures. The first test plays a workout and follows its minutes
 * through all of these; the second fills an organisation with 160 people to check sorting,
 * searching and limits, then closes the members' figures. Settings and memberships are changed
 * directly in Firestore between steps. The expected numbers depend on the few logs created at the
 * start of each test, so a change there shifts many of them.
 */
import { readFile } from 'node:fs/promises';
import Papa from 'papaparse';
import type { Locator, Page } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { writeDocuments } from '../local-cloud/documents';
import { sampleWorkoutLog } from '../local-cloud/members/sample-logs';
import { toMonthKey } from '../src/global/clock/days';
import { integerRange } from '../src/global/utils/lists';
import { openPage } from './support/browser';
import { column, namesIn, tile } from './support/figures';
import { services } from './support/members';
import { createOrganization } from './support/organizations';
import { playFor } from './support/play-for';

const DESK = { width: 1280, height: 800 };

/**
 * Each log counts 20 minutes, so a member with two of them has 40 in any period that covers both.
 */
const yoga = (daysAgo: number) =>
  sampleWorkoutLog({
    slug: 'push-up-ladder',
    name: 'Ladder',
    category: 'yoga',
    collectionSlug: 'strength',
    minutes: 20,
    daysAgo,
  });

/**
 * Listens for the download before clicking, so that a quick one isn't missed. The bytes stay
 * undecoded, because pictures pass through here as well as tables.
 */
async function savedFile(page: Page, button: Locator) {
  const [download] = await Promise.all([page.waitForEvent('download'), button.click()]);
  return { name: download.suggestedFilename(), bytes: await readFile(await download.path()) };
}

/**
 * The fonts that a picture is laid out in: it is drawn from a copy of the page, in a frame that comes for a moment. Each
 * once, as a watching build's copy holds the page's styles several times.
 */
const fontsOfNextPicture = (page: Page) =>
  page.evaluate(() => {
    const families = (document: Document | null) => [
      ...new Set(Array.from(document?.fonts ?? [], ({ family, weight }) => `${family} ${weight}`)),
    ];
    // Additions to the body are watched because the frame exists only while the picture is being
    // made. Its fonts are read at its load event, when its document is complete.
    const next = new Promise<string[]>((resolve) => {
      const observer = new MutationObserver(() => {
        const frame = document.querySelector<HTMLIFrameElement>('.html2canvas-container');
        frame?.addEventListener('load', () => resolve(families(frame.contentDocument)));
      });
      observer.observe(document.body, { childList: true });
    });
    // The promise is left on the window instead of being returned: `evaluate` would wait for it,
    // and the click that brings the frame about comes only afterwards. What is returned are the
    // fonts of the page itself, for comparison.
    Object.assign(window, { fontsOfNextPicture: next });
    return families(document);
  });

async function savedRows(page: Page, button: Locator) {
  const text = (await savedFile(page, button)).bytes.toString();
  // Spreadsheet programs recognise UTF-8 by this mark; without it, a name such as Müller may be
  // garbled.
  expect(text[0]).toBe('\uFEFF');
  return Papa.parse<Record<string, string>>(text, { header: true }).data;
}

it('a played workout shows the same minutes in dashboard, reports and files', async () => {
  const { path, admin, members } = await createOrganization({
    members: [
      { firstName: 'Jörg', lastName: 'Müller', groups: ['Sales'] },
      { firstName: '=Eve', lastName: 'Early', workoutLogs: [yoga(40), yoga(41)] },
    ],
  });
  const player = await openPage({ member: members[0] });
  // The page's clock is replaced before the player loads, so that its timers run on the
  // replacement. The 120 passed below end up as 2 minutes in the reports.
  await player.clock.install();
  await player.goto('/collections/mornings/runners-stretch/player/5');
  await playFor(player, 120);
  const month = services.firestore.doc(`users/${members[0].uid}/stats/${toMonthKey(new Date())}`);
  // Until the month has its first log, the field or the whole document may be absent, hence the
  // empty object. The player is closed only after the log has arrived.
  await expect.poll(async () => Object.keys((await month.get()).get('workoutLogs') ?? {})).toHaveLength(1);
  await player.close();

  const page = await openPage({ member: admin, path: `${path}/dashboard`, viewport: DESK });
  const dashboard = page.locator('portal-dashboard-page');
  // Eve's workouts are 40 and 41 days old and lie outside the period shown first, so she counts 0
  // here.
  await expect.poll(() => column(dashboard, texts.WORKOUT_MINUTES)).toEqual(['2', '0', '0']);
  // The average is taken over active members only: 2 minutes by 1 person, not by the 3 in the
  // organisation.
  await expect.poll(() => tile(dashboard, texts.MINS_PER_ACTIVE_MEMBER)).toBe('2');
  await expect.poll(() => tile(dashboard, texts.ENGAGED_MEMBERS)).toBe('1 / 3');
  await expect.poll(() => dashboard.locator('kv-chart canvas').count()).toBe(2);
  await dashboard.locator('portal-top-workouts-list').getByText('Runner').waitFor();
  const rows = await savedRows(page, page.getByRole('button', { name: texts.EXPORT_MEMBERS_REPORT }));
  expect(rows).toContainEqual(expect.objectContaining({ [texts.LAST_NAME]: 'Müller', [texts.TOTAL_MINUTES]: '2' }));
  // The apostrophe keeps a spreadsheet from running a name that starts with an equals sign as a
  // formula.
  expect(rows).toContainEqual(expect.objectContaining({ [texts.FIRST_NAME]: "'=Eve", [texts.TOTAL_MINUTES]: '0' }));

  const usage = dashboard.locator('.kv-report-card', { hasText: texts.DAILY_USAGE });
  await usage.getByRole('button', { name: texts.EXPORT }).click();
  // Has to come before the click on the download, or the frame could be gone before anybody
  // watches for it.
  const fonts = await fontsOfNextPicture(page);
  const picture = await savedFile(page, page.getByText(texts.DOWNLOAD_IMAGE));
  // Two empty lists would be equal too, and the comparison below would prove nothing.
  expect(fonts).not.toEqual([]);
  expect(await page.evaluate('fontsOfNextPicture')).toEqual(fonts);
  expect(picture.name).toMatch(/^kavora_daily-usage_.*\.png$/);
  // A PNG file carries these three letters right after its first byte.
  expect(picture.bytes.subarray(1, 4).toString()).toBe('PNG');

  // The sheet exports a period of its own.
  await dashboard.getByText(texts.EXPORT_CSV).click();
  const sheet = page.locator('portal-export-member-report-select');
  await sheet.getByText(texts.GROUP_NAME).click();
  await sheet.locator('ion-item', { has: page.locator('[name="calendar-outline"]') }).click();
  await page.getByText(texts.LAST_3_MONTHS).click();
  await page.locator('ion-popover').waitFor({ state: 'detached' });
  const quarter = await savedRows(page, sheet.getByRole('button', { name: texts.EXPORT_CSV }));
  // Three months take in Eve's two workouts, 2 × 20 = 40. The rows are sorted as text because
  // their order is not at issue, and the trailing blank stands before an empty group name.
  expect(quarter.map((row) => `${row[texts.TOTAL_MINUTES]} ${row[texts.GROUP_NAME]}`).sort()).toEqual([
    '0 ',
    '2 Sales',
    '40 ',
  ]);

  await dashboard.locator('calendar-button:visible').click();
  await page.getByText(texts.LAST_3_MONTHS).click();
  await expect.poll(() => column(dashboard, texts.WORKOUT_MINUTES)).toEqual(['40', '2', '0']);

  await dashboard.getByText(texts.ALL_MEMBERS).click();
  const report = page.locator('kv-members-report-page');
  // Eve's 40 is missing: the three months chosen on the dashboard don't carry over to this report.
  await expect.poll(() => column(report, texts.WORKOUT_MINUTES)).toEqual(['0', '0', '2', '2']);
  await report.getByRole('button', { name: 'Jörg' }).click();
  const minutes = page.locator('kv-member-report-page kv-user-summary-card .row', { hasText: /minutes/i });
  await expect.poll(() => minutes.locator('.kv-figure').allTextContents()).toEqual(['2', '2']);
  await page.locator('kv-member-report-page kv-workout-log-item').getByText('Runner').waitFor();

  // The figures of somebody whom a colleague has removed meanwhile are closed, the portal is not.
  await services.firestore.doc(`users/${members[0].uid}`).update({ 'account.groups': [], 'account.orgId': null });
  await page.locator('kv-member-report-page').getByRole('button', { name: texts.CHANGE_DATE_RANGE }).click();
  await page.getByRole('button', { name: texts.LAST_THIRTY_DAYS }).click();
  await page.getByText(texts.MEMBER_NOT_IN_ORGANIZATION).waitFor();
});

it("a group's owner searches and sorts a long report, until the organisation closes its members' figures", async () => {
  const { orgId, path, admin, groupIds } = await createOrganization({
    members: [{ firstName: 'Zoe', lastName: 'Zander', groups: ['Sales'], workoutLogs: [yoga(0)] }],
  });
  // With Zoe and the administrator these make 160 people, more than the 150 rows that the table
  // shows.
  const others = integerRange(1, 158).map((number): [string, object] => [
    `organizations/${orgId}/members/member-${number}`,
    { uid: `member-${number}`, firstName: 'Member', lastName: `No. ${number}` },
  ]);
  await writeDocuments(services.firestore, new Map(others));
  await services.firestore.doc(`groups/${groupIds.Sales}`).update({ ownerUids: [admin.uid] });

  const page = await openPage({ member: admin, path: `${path}/members-report`, viewport: DESK });
  const report = page.locator('kv-members-report-page');
  await report.getByRole('heading', { name: 'Sales' }).waitFor();
  await expect.poll(() => column(report, texts.WORKOUT_MINUTES)).toEqual(['20', '20']);

  await report.locator('ion-segment-button', { hasText: texts.ALL_MEMBERS }).click();
  await expect.poll(() => namesIn(report)).toHaveLength(150);
  const activeDays = report.getByRole('button', { name: 'Active Days' });
  await activeDays.press('Enter');
  // The names are read only once below, so the new order must be in place first. Zoe alone has
  // been active, which puts her last of 160 and beyond the rows shown.
  await report.locator('th[aria-sort="ascending"]', { hasText: 'Active Days' }).waitFor();
  expect(await namesIn(report)).not.toContain('Zoe Zander');
  await activeDays.press('Enter');
  await expect.poll(async () => (await namesIn(report))[0]).toBe('Zoe Zander');

  await report.getByText(texts.VIEW_ALL_MEMBERS).click();
  const exportButton = page.locator('member-report-modal').getByRole('button', { name: texts.EXPORT, exact: true });
  // The file is not cut off at 150 rows as the table is.
  expect(await savedRows(page, exportButton)).toHaveLength(160);
  await report.getByRole('searchbox').fill('no. 158');
  await expect.poll(() => namesIn(report)).toEqual(['Member No. 158']);

  // Arrow keys pass the other orders without choosing them.
  await report.getByRole('searchbox').fill('');
  await report.locator('thead .name button').press('Enter');
  await page.getByRole('radio').first().press('ArrowDown');
  // Together with the press above, three steps down from the first choice, and Enter takes the one
  // reached: last names in descending order, with Zander on top.
  for (const key of ['ArrowDown', 'ArrowDown', 'Enter']) await page.keyboard.press(key);
  await expect.poll(async () => (await namesIn(report))[0]).toBe('Zander, Zoe');

  // With the most active members alone, no other order brings up anybody else.
  await services.firestore.doc(`organizations/${orgId}`).update({ showAllMembersReport: false });
  await page.goto(`${path}/dashboard`);
  const mostActive = page.locator('members-report-table');
  await mostActive.getByRole('button', { name: 'Active Days' }).click();
  // The ten most active are picked first and sorted afterwards. Ascending order over everybody
  // would fill the ten rows with inactive members and push Zoe out.
  await expect.poll(async () => (await namesIn(mostActive))[9]).toBe('Zoe Zander');

  await services.firestore
    .doc(`organizations/${orgId}`)
    .update({ hideAllMemberData: true, showAllMembersReport: true });
  for (const address of ['/members-report', `/members-report/${admin.uid}`]) {
    await page.goto(`${path}${address}`);
    await page.waitForURL('**/missing-permission');
  }
  await page.goto(`${path}/dashboard`);
  // Waits for the dashboard's figures, since the counts of 0 below would also hold on a page that
  // is still empty.
  await page.getByText(texts.ENGAGED_MEMBERS).waitFor();
  await expect.poll(() => page.locator('portal-dashboard-page .kv-report-card').count()).toBe(4);
  expect(await page.getByRole('button', { name: texts.EXPORT_MEMBERS_REPORT }).count()).toBe(0);
  expect(await page.locator('members-report-table').count()).toBe(0);
});
