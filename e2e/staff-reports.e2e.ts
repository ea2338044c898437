/*
 * Checks the staff reports from both sides: who is kept out, and whether the figures, charts and
 * CSV files agree with logs whose numbers are known. The second test creates an organisation with
 * a random name, gives its members logs and a challenge, and narrows the page to that name. It
 * then moves from the overview into the single report and back, so each dialog has to be closed
 * before the next step.
 */
import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { Locator } from 'playwright';
import { expect, it } from 'vitest';
import { sampleWorkoutLog } from '../local-cloud/members/sample-logs';
import { arrange, asMember } from './support/access';
import { openPage } from './support/browser';
import { createChallenge, dayIn } from './support/challenges';
import { openClient } from './support/member-client';
import { createMember } from './support/members';
import { createOrganization } from './support/organizations';

/**
 * Listens for the download before it clicks, since a quick one would otherwise be missed. path()
 * resolves once the file is complete, so the text is never cut short.
 */
async function downloadBy(button: Locator) {
  const [file] = await Promise.all([button.page().waitForEvent('download'), button.click()]);
  return { name: file.suggestedFilename(), text: await readFile(await file.path(), 'utf8') };
}

it('keeps the reports from whoever lacks the staff claim', async () => {
  const { admin, orgId } = await createOrganization();
  const page = await openPage({ member: admin, path: '/reports' });
  await page.getByText('Must be signed in as a Kavora Admin for report access').waitFor();
  expect(await page.locator('kv-orgs-report, kv-org-challenge').count()).toBe(0);

  // Hiding the page is not enough, so the same refusal is checked in two more places: an
  // organisation's owner may not list organisations in the database, and the function behind the
  // report turns the admin away.
  expect(await (await asMember({ orgId, orgOwner: [orgId] })).canList('organizations')).toBe(false);
  const client = await openClient(admin);
  await expect(client.call('getReportData', { reportType: 'workoutsPerWeek', orgId })).rejects.toThrow('Only staff');
  await client.close();
});

it('reports on an organisation from its members’ logs, in figures, charts and files', async () => {
  const name = `Works ${randomUUID()}`;
  // The key is planted to be looked for: the CSV files below must contain neither its value nor
  // the name of its field.
  const fields = { name, awardcoApiKey: 'a-reward-secret', totalAvailableRedemptions: 10 };
  const { orgId, members } = await createOrganization({ fields, members: [{}, {}] });
  const outsider = await createMember();
  // Returns a pair of path and document, ready for Object.fromEntries. The outsider's log carries
  // the orgId too, so it can be kept out of the figures only by who the members are.
  const logOf = (uid: string, daysAgo: number) => {
    const log = sampleWorkoutLog({
      slug: 'run',
      name: 'Run',
      category: 'cardio',
      collectionSlug: 'cardio',
      daysAgo,
      minutes: 20,
    });
    return [`users/${uid}/workoutLogs/${log.id}`, { ...log, orgId }];
  };
  const [ada, ben] = members.map(({ uid }) => uid);
  await arrange(
    Object.fromEntries([logOf(ada, 2), logOf(ada, 3), logOf(ada, 40), logOf(ben, 4), logOf(outsider.uid, 2)]),
  );
  const title = { en: `Challenge ${orgId}` };
  await createChallenge({ orgId, title, challengeStartDate: dayIn(-10) }, { members: [{ uid: ada }] });

  const staff = await createMember({ claims: { kavoraAdmin: true } });
  const page = await openPage({ member: staff, path: '/reports', viewport: { width: 1280, height: 800 } });
  // The random name leaves a single row, and typing it in capitals shows that the search ignores
  // case.
  await page.getByRole('searchbox').fill(name.toUpperCase());
  const row = page.locator('kv-org-line-item');
  await expect.poll(() => row.locator('dd').allTextContents()).toEqual(['2', '2', '2', '2', '2', '1', '2', '+50%']);
  await expect.poll(() => row.textContent()).toContain('3/10 activations');

  const files = [
    await downloadBy(page.locator('kv-orgs-report').getByRole('button')),
    await downloadBy(page.locator('kv-org-challenge').getByRole('button', { name: 'Download raw data CSV' })),
  ];
  expect(files.map((file) => file.name)).toEqual(['kavora-company-orgs.csv', 'kavora-org-challenges.csv']);
  for (const { text } of files) {
    expect(text).toContain(name);
    // Also rules out a byte order mark inside the text.
    expect(text).not.toMatch(/awardco|a-reward-secret|\uFEFF/i);
  }

  await page.getByRole('button', { name: 'View Challenges timeline' }).click();
  await page.locator('.timeline .row', { hasText: title.en }).getByText('1 members participating').waitFor();
  await page.getByRole('button', { name: 'Done' }).click();

  await row.click();
  const report = page.locator('kv-admin-org-report');
  await expect.poll(() => report.locator('.line strong').allTextContents()).toEqual(['3', '2', '2', '1', '1']);
  await report.locator('ion-select').click();
  await page.getByRole('radio', { name: 'Total Workouts' }).click();
  const plotted = async () =>
    (await report.locator('kv-chart li').allTextContents()).map((point) => Number(point.split(': ')[1]));
  // Ada has three logs and Ben one, which makes 4. With the outsider's the sum would be 5.
  await expect.poll(async () => (await plotted()).reduce((sum, workouts) => sum + workouts, 0)).toBe(4);
  expect(await report.locator('kv-chart li').first().textContent()).toMatch(/^\w+ \d+, \d{4}: \d+$/);
  const totals = await downloadBy(report.getByRole('button', { name: 'Download Raw Totals' }));
  expect(totals.name).toBe(`Kavora ${name} Member Totals.csv`);
  // Ada's three runs of 20 minutes make the 60. The log from 40 days ago counts here as well.
  expect(totals.text).toContain(`${ada},3,60,3,`);
  await report.getByRole('button', { name: 'Done' }).click();

  await page.getByRole('button', { name: 'Filter organizations' }).click();
  await page.locator('kv-organizations-select ion-select').click();
  await page.getByRole('radio', { name: 'School' }).click();
  await page.getByText('EDUCATION Organization Count').waitFor();
  await page.getByText('No Results.').waitFor();
});
