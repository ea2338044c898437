/*
 * Browser tests of a member's own progress pages: goals and calendar, logging by hand, steps, and
 * the summary with its PDF. Each test starts with a new member who has the same history, nearly
 * all of it in the previous month, and moves the page back to that month. The expected figures are
 * sums over this history. Dates are reckoned from today, so the tests don't depend on the day they
 * run.
 */
import { readFile } from 'node:fs/promises';
import { differenceInCalendarDays, format, setDate, subMonths } from 'date-fns';
import type { Locator } from 'playwright';
import { expect, it } from 'vitest';
import texts from '../local-cloud/content/uiTranslations.json';
import { sampleWorkoutLog } from '../local-cloud/members/sample-logs';
import { toDayKey } from '../src/global/clock/days';
import { integerRange } from '../src/global/utils/lists';
import { accessibilityFaults } from './support/accessibility';
import { openPage } from './support/browser';
import { fillIn } from './support/fill-in';
import { createMember } from './support/members';

/**
 * The day replaces whatever `subMonths` arrives at, so a run on the 31st does no harm. It must be
 * a day that every month has; those used here go no further than the 12th.
 */
const lastMonth = (day: number) => setDate(subMonths(new Date(), 1), day);

/**
 * Turns a date into the distance from today that the sample log asks for. On 5 March, 10 February
 * is 23 days ago in a year without a leap day.
 */
const workoutOn = (day: Date, minutes: number, slug = 'morning-yoga-flow') => {
  const daysAgo = differenceInCalendarDays(new Date(), day);
  return sampleWorkoutLog({ slug, name: slug, category: 'yoga', collectionSlug: 'yoga', daysAgo, minutes });
};

/**
 * One metre per step, which makes distances easy to check: 4,000 steps are 4 km, shown as 2.5
 * miles.
 */
const stepsOn = (day: Date, stepCount: number) => ({
  stepDay: toDayKey(day),
  stepCount,
  distanceMeters: stepCount,
  source: 'apple-health',
  lastSyncTimestampMillis: +day,
});

/** Today 20 minutes. Last month 22 workouts of 240 minutes in all, and 9,000 steps on two days. */
async function openAsRegular(path: string) {
  // The 240 minutes are 30 on the 10th and 21 × 10 on the 12th. The rounds have slugs of their
  // own, and the locale fixes how numbers and distances are written.
  const member = await createMember({
    firstName: 'Ada',
    lastName: 'Quill',
    userDoc: { account: { stepSource: 'apple-health' } },
    workoutLogs: [
      workoutOn(new Date(), 20),
      workoutOn(lastMonth(10), 30),
      ...integerRange(1, 21).map((round) => workoutOn(lastMonth(12), 10, `round-${round}`)),
    ],
    stepLogs: [stepsOn(lastMonth(10), 4000), stepsOn(lastMonth(12), 5000)],
  });
  return openPage({ member, path, locale: 'en-US' });
}

/**
 * Compares all figures of a place in their order, and polls because they fill in after the page
 * appears.
 */
const expectFigures = (place: Locator, figures: string[]) =>
  expect.poll(() => place.locator('.kv-figure').allTextContents()).toEqual(figures);

it('changes goals, walks the calendar, and shows the same month in the statistics', async () => {
  const page = await openAsRegular('/my-kavora');
  const hub = page.locator('kv-my-kavora-page');
  await expectFigures(hub.locator('kv-progress-today'), ['20', '0', '0']);
  // The kit's labels arrive a moment after their rows.
  await expect.poll(() => accessibilityFaults(page)).toEqual([]);

  const weekly = hub.locator('kv-progress-weekly');
  await weekly.getByRole('button').first().click();
  await fillIn(page.getByLabel(texts.WEEKLY_WORKOUT_MINUTES_GOAL), '200');
  await page.getByRole('button', { name: texts.SAVE }).click();
  await weekly.getByText('/200').waitFor();

  const calendar = hub.locator('kv-calendar');
  await calendar.getByRole('button', { name: texts.PREVIOUS }).click();
  await expectFigures(hub.locator('kv-progress-monthly'), ['240', '22', '9,000']);
  // Leaves out the days of neighbouring months that fill up the grid, as today's workout might
  // otherwise be among them.
  const marks = () => calendar.locator('.active:not(.not-month)').allTextContents();
  await expect.poll(marks).toEqual(['10', '12']);
  await calendar.getByRole('button', { name: format(lastMonth(10), 'PPPP') }).click();
  await expectFigures(hub.locator('kv-progress-selected-date'), ['30', '2.5', '4,000']);
  await expect.poll(() => hub.locator('kv-workout-log-item').count()).toBe(1);
  // Choosing a day narrows the list of workouts but must not take the marks off the other days.
  await expect.poll(marks).toEqual(['10', '12']);
  await calendar.getByRole('button', { name: texts.SHOW_WHOLE_MONTH }).click();
  // The month has 22 workouts, so more than 21 means that the list is no longer narrowed to one
  // day.
  await expect.poll(() => hub.locator('kv-workout-log-item').count()).toBeGreaterThan(21);

  await hub.getByRole('link', { name: texts.SEE_MY_STATS }).click();
  const stats = page.locator('kv-user-stats');
  await stats.getByRole('button', { name: texts.NEXT }).click();
  await expect.poll(() => stats.locator('.active td:last-child').allTextContents()).toContain('240');
  await stats.getByRole('button', { name: texts.NEXT }).click();
  await stats.getByRole('button', { name: format(new Date(), 'MMMM') }).click();
  // Only today's workout falls in the current month; all others lie in the previous one.
  await expect.poll(() => stats.getByRole('status').textContent()).toContain('1 Workout');
});

it('logs an activity for a day of the calendar, and changes the step goal on its card', async () => {
  const page = await openAsRegular('/my-kavora');
  const hub = page.locator('kv-my-kavora-page');
  const calendar = hub.locator('kv-calendar');
  const day = hub.locator('kv-progress-selected-date');
  await calendar.getByRole('button', { name: texts.PREVIOUS }).click();
  await calendar.getByRole('button', { name: format(lastMonth(1), 'PPPP') }).click();
  await calendar.getByRole('button', { name: texts.LOG_ACTIVITY }).click();
  await page.getByRole('button', { name: texts.walking, exact: true }).click();
  await fillIn(page.getByLabel(texts.DURATION), '30');
  await page.getByRole('button', { name: texts.SAVE }).click();

  // The log is stamped at the very first moment of its day and month.
  await expectFigures(day, ['30', '0', '0']);
  // The new activity adds to the month: 240 + 30 minutes, 22 + 1 workouts. The steps stay as they
  // were.
  await expectFigures(hub.locator('kv-progress-monthly'), ['270', '23', '9,000']);
  await hub.locator('kv-workout-log-item', { hasText: texts.walking }).waitFor();
  // The day is still selected after saving, and now carries the mark of an active day.
  await calendar.locator('.selected-day.active').waitFor();

  await day.getByRole('button').click();
  await page.getByRole('textbox', { name: texts.DAILY_STEP_GOAL }).fill('6000');
  await page.locator('ion-alert').getByRole('button', { name: texts.SAVE }).click();
  // The field opened next has the same label, so the old alert must be gone before its value is
  // read.
  await page.locator('ion-alert').waitFor({ state: 'detached' });
  await hub.locator('kv-progress-weekly').getByRole('button').last().click();
  await expect.poll(() => page.getByRole('textbox', { name: texts.DAILY_STEP_GOAL }).inputValue()).toBe('6000');
});

it('averages the steps of a month over its days with data, and says when it can read none', async () => {
  const page = await openAsRegular('/my-kavora/steps');
  const steps = page.locator('kv-step-detail-page');
  await steps.locator('ion-segment-button', { hasText: texts.MONTH }).click();
  await steps.getByRole('button', { name: texts.PREVIOUS }).click();
  // The average is 9,000 over the 2 days with steps, not over the whole month. After the total
  // come the lowest and the highest day.
  await expectFigures(steps, ['4,500', '9,000', '4,000', '5,000']);

  // The connection is cut only after the first figures have arrived, so it is the step to an
  // earlier month that fails.
  await page.context().setOffline(true);
  await steps.getByRole('button', { name: texts.PREVIOUS }).click();
  // Without the service worker, the notice's own code can't be fetched any more.
  await steps.locator('kv-load-failed').waitFor({ state: 'attached' });
});

it('sums up a chosen period and exports every row of it', async () => {
  const page = await openAsRegular('/my-kavora/workouts-summary');
  const summary = page.locator('kv-my-workouts-summary-page');
  const exportButton = summary.getByRole('button', { name: texts.EXPORT_SUMMARY_LABEL });
  // Sets a period by hand. Both ends belong to it: the 10th to the 12th takes in the workouts of
  // both days.
  async function choose(first: Date, last: Date) {
    await summary.locator('ion-header').getByRole('button', { name: texts.CHANGE_DATE_RANGE }).click();
    await page.getByRole('button', { name: texts.CUSTOM_DATE_RANGE }).click();
    await fillIn(page.getByLabel(texts.START_DATE), toDayKey(first));
    await fillIn(page.getByLabel(texts.END_DATE), toDayKey(last));
    await page.getByRole('button', { name: texts.SAVE }).click();
  }

  await choose(lastMonth(10), lastMonth(12));
  // Two active days, 22 workouts, 240 minutes, 9,000 metres as 5.6 miles, and 9,000 steps.
  await expectFigures(summary.locator('kv-user-summary-card'), ['2', '22', '240', '5.6', '9,000']);
  await expect.poll(() => summary.locator('#workout-logs-list-1 kv-workout-log-item').count()).toBe(2);

  await exportButton.click();
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: texts.CONTINUE }).click(),
  ]);
  expect(download.suggestedFilename()).toMatch(/^Ada-Quill-.+\.pdf$/);
  // Latin-1 turns each byte into one character, so the binary parts of the PDF can't upset the
  // search.
  const pdf = await readFile(await download.path(), 'latin1');
  // The word boundary leaves out `/Type /Pages`, the node that holds the pages together.
  expect(pdf.match(/\/Type \/Page\b/g)).toHaveLength(3);
  expect(pdf.match(/\/ColorSpace \/DeviceRGB/g)).toHaveLength(3);
  // What is transparent on the page is to stay so.
  expect(pdf).toContain('/SMask');

  // No log of this member falls on these two days, so there is nothing to export and the button is
  // disabled.
  await choose(lastMonth(1), lastMonth(2));
  await summary.getByText(texts.NO_WORKOUTS_MATCH).waitFor();
  await expect.poll(() => exportButton.isDisabled()).toBe(true);
});
