/*
 * Checks the figures, tables and CSV text of the staff reports, with small hand-made rows in place
 * of the backend's answers. Organisations are first joined with their activity, then picked by
 * type and summed. Challenges are grouped by organisation before they become table or timeline
 * rows. Weekly rows go through two functions that treat the first day of the range differently.
 * Dates and the current time are passed in as arguments, so no clock is set here.
 */
import { describe, expect, it } from 'vitest';
import type { StoredChallenge } from '../challenges/challenge';
import { toOrganization } from '../organizations/organization';
import { groupChallenges, toChallengeRows, toTimelineRows } from './org-challenges';
import {
  activityChange,
  defaultReportRange,
  formatShare,
  hasStaleFigures,
  joinActivity,
  orgsOfType,
  sumOrgs,
} from './org-figures';
import { toReportCsv } from './report-csv';
import type { ActiveUsersRow, WeeklyRow } from './report-rows';
import { countEngagement, weeklyPoints } from './weekly-figures';

describe('organisations', () => {
  // Months count from 0, so these are 31 May and 1 June: through May the range still reaches back
  // to January of the year before.
  it.each([
    [new Date(2025, 4, 31), '2024-01-01T00:00:00.000Z'],
    [new Date(2025, 5, 1), '2025-01-01T00:00:00.000Z'],
  ])('on %s the range begins with %s', (today, startDate) => {
    expect(defaultReportRange(today).startDate).toBe(startDate);
  });

  it('sums the licences and members of one type', () => {
    // The activity of "gone" matches no organisation, yet it is kept as an entry of its own after
    // the others.
    const orgs = joinActivity(
      [
        toOrganization('a', { orgType: 'company', totalActivatedRedemptions: 3, totalAvailableRedemptions: 8 }),
        toOrganization('b', { orgType: 'company', totalActivatedRedemptions: 50 }),
        toOrganization('c', { orgType: 'education', totalActivatedRedemptions: 7, totalAvailableRedemptions: 9 }),
      ],
      [{ orgId: 'a', month_1: 2 }, { orgId: 'gone' }] as ActiveUsersRow[],
    );
    expect(orgsOfType(orgs, 'all')).toMatchObject([{ orgType: 'company', month_1: 2 }, {}, {}, { id: 'gone' }]);
    // "b" has no number of available licences, so its 50 activated ones stay out of the sum, while
    // its participant still counts. "c" is of another type and adds nothing, which leaves 3 of 8
    // licences and 2 participants.
    expect(sumOrgs(orgsOfType(orgs, 'company'), [{ orgId: 'a' }, { orgId: 'b' }, { orgId: 'c' }])).toEqual({
      totalActivatedRedemptions: 3,
      totalAvailableRedemptions: 8,
      totalMembersParticipating: 2,
    });
    // 3 of 8 is 37.5%, rounded to 38%. A total of 0 gives a dash instead of a division by zero.
    expect([formatShare(3, 8), formatShare(0, 8), formatShare(2, 0), formatShare(0, 0)]).toEqual([
      '38%',
      '0%',
      '–',
      '–',
    ]);
  });

  // The change is a share of the current figure and is rounded down: 5 after 10 is -5/5, or -100%,
  // and 3 after 4 is -33.3%, shown as -34%. With nobody active now there is nothing to divide by,
  // hence the dash, but the arrow still points down.
  it.each([
    [5, 10, '-100%', 'arrow-down'],
    [10, 5, '+50%', 'arrow-up'],
    [3, 4, '-34%', 'arrow-down'],
    [4, 4, '0%', 'remove'],
    [0, 0, '0%', 'remove'],
    [0, 4, '–', 'arrow-down'],
    [undefined, 4, '0%', 'arrow-down'],
  ])('%s active members after %s are %s', (activeMembersCurrentPeriod, activeMembersPreviousPeriod, text, icon) => {
    expect(activityChange({ activeMembersCurrentPeriod, activeMembersPreviousPeriod })).toMatchObject({ text, icon });
  });

  it('calls figures stale after twelve hours', () => {
    const org = { id: 'a', lastStatRefresh: 1000 };
    // Twelve hours are 43,200,000 ms. Counted from 1000, exactly that long is still fresh, and one
    // millisecond more is stale.
    expect([43_201_000, 43_201_001].map((now) => hasStaleFigures(org, now))).toEqual([false, true]);
  });
});

it('gives customers’ challenges a row each, and counts the deleted ones without listing them', () => {
  const challenges = [
    {
      id: '1',
      orgId: 'a',
      state: 'ended',
      title: { en: 'Go', de: 'Los' },
      challengeStartDate: '2025-03-01',
      memberCount: 2,
    },
    { id: '2', orgId: 'a', state: 'deleted' },
    { id: '3', orgId: 'ours', state: 'published' },
    { id: '4', orgId: null, state: 'published' },
  ] as StoredChallenge[];
  const groups = groupChallenges(challenges, [
    { id: 'a', name: 'kavora fans', totalActivatedRedemptions: 8 },
    { id: 'ours', name: 'Kavora Test' },
  ]);
  // Challenge 2 is deleted: it raises the count to 2 but adds no titles. Challenges 3 and 4 get no
  // row, the latter having no organisation.
  expect(toChallengeRows(groups)).toMatchObject([
    { id: '1', orgName: 'kavora fans', titles: ['Go', 'Los'], challengeCount: 2 },
  ]);
  const now = Date.UTC(2025, 5);
  // The first challenge has no end date, so its bar runs until now. Its share is 2 members of 8
  // activated licences, and the deleted one without a member count has 0.
  expect(toTimelineRows(groups[0], now)).toMatchObject([{ label: 'Go', end: now, share: 0.25 }, { share: 0 }]);
});

describe('weeks', () => {
  const range = { startDate: '2024-01-01T00:00:00.000Z', endDate: '2024-01-29T10:00:00.000Z' };
  const row = (day: string, uid: string, active_challenges = 0, minutes = '10'): WeeklyRow => ({
    wk: { value: `2024-${day}T00:00:00` },
    uid,
    active_challenges,
    minutes_this_week: minutes,
    workouts_this_week: 2,
  });
  // The rows are deliberately out of order, since both functions must sort the weeks themselves.
  const rows = [
    row('01-29', 'last day', 1),
    row('01-01', 'first day'),
    row('01-08', 'ada', 1, '50'),
    row('01-08', 'ben', 1, '12.5'),
    row('01-15', 'ada'),
    row('01-22', 'cem'),
    row('02-05', 'too late', 1),
  ];

  it('counts members once, from the second day of the range to its last', () => {
    // As a text, "2024-01-01" sorts before the start time, so that week drops out, and
    // "2024-01-29" sorts before the end time and stays. The first three remaining weeks hold ada,
    // ben and cem; the fourth adds "last day".
    expect(countEngagement(rows, range)).toEqual({ first30days: 3, total: 4, inChallenges: 3 });
  });

  // The figures run from 29 January back to 1 January. Here days are compared as times, so the
  // week on the range's first day is included, unlike in the count above. The 47.5 minutes are
  // ada's 50 capped at 35, plus ben's 12.5. A week without matching members keeps its place with
  // 0.
  it.each([
    ['people', true, [1, 0, 0, 2, 0]],
    ['people', false, [0, 1, 1, 0, 1]],
    ['minutes', true, [10, 0, 0, 47.5, 0]],
    ['workouts', true, [2, 0, 0, 4, 0]],
  ] as const)('charts %s, with challenges: %s', (measure, withChallenges, figures) => {
    expect(weeklyPoints(rows, range, measure, withChallenges).map(({ y }) => y)).toEqual(figures);
  });
});

it('writes the columns of the first row, and no credential', () => {
  const rows = [
    { name: 'Oak, "Ltd"', awardcoApiKey: 'secret', editors: ['a', 'b'], title: { en: 'Go' }, seats: -1 },
    { name: '=1+1', motivositySecureToken: 'secret', later: true },
  ];
  // Quotes are doubled, lists are joined by commas and objects become JSON. The apostrophe makes a
  // spreadsheet read "=1+1" as text, while the number -1 stays as it is. "later" is missing from
  // the first row and so has no column.
  expect(toReportCsv(rows).split('\r\n')).toEqual([
    'name,editors,title,seats',
    '"Oak, ""Ltd""","a,b","{""en"":""Go""}",-1',
    "'=1+1,,,",
  ]);
  expect(toReportCsv([])).toBe('');
});
