/*
 * Measures the members' report in two ways. The first folds a year of made-up records without a
 * browser and compares 500 members with 2,000, to show how the cost grows. The second writes one
 * month for each of 1,999 members, opens the report and times sorting and searching inside the
 * page, from the event to the frame that follows the changed rows.
 */
import { eachDayOfInterval, eachMonthOfInterval, endOfMonth } from 'date-fns';
import { openPage } from '../e2e/support/browser';
import { services } from '../e2e/support/members';
import { createOrganization } from '../e2e/support/organizations';
import texts from '../local-cloud/content/uiTranslations.json';
import { writeDocuments } from '../local-cloud/documents';
import { toDayKey, toMonthKey } from '../src/global/clock/days';
import { type StatsSnapshot, statsByUserFromStatsDocs } from '../src/global/member-reports/stats-from-months';
import { integerRange } from '../src/global/utils/lists';
import { measure, median, processorTime, repeat } from './support/figures';

const YEAR = { start: new Date(2025, 0, 1), end: new Date(2025, 11, 31, 23, 59) };

/** Steps on every day, and a workout on every third. */
function monthText(start: Date): string {
  const days = eachDayOfInterval({ start, end: endOfMonth(start) });
  const workout = (day: Date) => ({
    createdOn: `${toDayKey(day)} 08:00:00`,
    timestampMillis: +day,
    minutesCompleted: 20,
    type: 'yoga',
    slug: `yoga-${day.getDate()}`,
  });
  // Steps are keyed by day, workouts by the milliseconds of their day. January has 31 step entries
  // and 11 workouts, at the indexes 0, 3 and so on to 30.
  return JSON.stringify({
    stepLogs: Object.fromEntries(days.map((day) => [toDayKey(day), { stepCount: 8000, distanceMeters: 6000.5 }])),
    workoutLogs: Object.fromEntries(days.filter((_, index) => index % 3 === 0).map((day) => [+day, workout(day)])),
  });
}

/** Every member has records of their own, as when they come from the database. */
const yearOf = (members: number): StatsSnapshot[] =>
  eachMonthOfInterval(YEAR).flatMap((month) => {
    // The text is made once a month but parsed once per member, so that no two snapshots share
    // objects. For 2,000 members that makes 24,000 snapshots.
    const text = monthText(month);
    return integerRange(1, members).map((member) => {
      const data = JSON.parse(text);
      return { ref: { path: `users/member-${member}/stats/${toMonthKey(month)}` }, data: () => data };
    });
  });

function timeFold(members: number) {
  // Made outside the timed function, so that only the folding counts.
  const months = yearOf(members);
  return processorTime(() => statsByUserFromStatsDocs(months, +YEAR.start, +YEAR.end));
}

measure('Folding twelve months of members who all have daily steps', async () => {
  // Four times the members should cost about four times as much if the work grows in step with
  // them; quadratic growth would come near 16, far above the limit of 6.
  const [few, many] = [await timeFold(500), await timeFold(2000)];
  return [
    { name: '2,000 members', value: many, unit: 'ms', limit: 700, goal: 500 },
    { name: '2,000 members against 500', value: many / few, unit: 'times', limit: 6 },
  ];
});

/** Runs in the page: the time from a press or a typed search to the frame with the new rows. */
function timeAnswers() {
  let start = 0;
  // Listening in the capture phase on the window takes the time before handlers further down do
  // their work.
  for (const event of ['click', 'kvSearch']) addEventListener(event, () => (start = performance.now()), true);
  new MutationObserver(() => {
    const pressed = start;
    // Cleared at the first change of the rows, so that further changes from the same press add no
    // second measure.
    start = 0;
    if (pressed) requestAnimationFrame(() => setTimeout(() => performance.measure('answer', { start: pressed })));
  }).observe(document.querySelector('tbody')!, { subtree: true, characterData: true, childList: true });
}

measure('The report on 2,000 members', async () => {
  const { orgId, path, admin } = await createOrganization();
  const today = toDayKey(new Date());
  const documents = integerRange(1, 1999).flatMap((number): [string, object][] => {
    const uid = `${orgId}-${number}`;
    // Each member has a different number of steps today, so sorting by steps meets no ties among
    // them.
    const month = { orgId, monthYear: today.slice(0, 7), stepLogs: { [today]: { stepCount: number } } };
    return [
      [`organizations/${orgId}/members/${uid}`, { uid, firstName: 'Member', lastName: `No. ${number}` }],
      [`users/${uid}/stats/${month.monthYear}`, month],
    ];
  });
  await writeDocuments(services.firestore, new Map(documents));
  const page = await openPage({
    member: admin,
    path: `${path}/members-report`,
    viewport: { width: 1280, height: 800 },
  });
  await page.getByText(texts.VIEW_ALL_MEMBERS).waitFor();
  await page.evaluate(timeAnswers);
  async function timeOf(act: () => Promise<void>) {
    // Without this, the wait below would find the previous answer and return its duration.
    await page.evaluate(() => performance.clearMeasures('answer'));
    await act();
    return (await page.waitForFunction(() => performance.getEntriesByName('answer')[0]?.duration)).jsonValue();
  }
  // The text holds several forms divided by four bars; the second is the one the column's button
  // shows.
  const steps = page.locator('thead button', { hasText: texts.STEPS.split(' |||| ')[1] });
  // In their first order the rows stand by steps already.
  await steps.click();
  const sorts = await repeat(5, () => timeOf(() => steps.click()));
  let digit = 2;
  // Types "no. 2", then "no. 3" and so on, since filling in the same term again would leave the
  // rows as they are.
  const searches = await repeat(5, () => timeOf(() => page.locator('kv-search-field input').fill(`no. ${digit++}`)));
  return [
    { name: 'sorted after a press', value: median(sorts), unit: 'ms', limit: 150, goal: 100 },
    { name: 'searched after a pause in typing', value: median(searches), unit: 'ms', limit: 100 },
  ];
});
