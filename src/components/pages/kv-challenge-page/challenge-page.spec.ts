/*
 * Pins down two pure functions: viewOf, which decides what a viewer may see and do with a
 * challenge, and workoutSections, which groups workouts under headings. The cases for viewOf vary
 * one running challenge and one uninvolved colleague, so each row names only what differs.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import type { StoredChallenge } from '../../../global/challenges/challenge';
import type { ChallengeMember } from '../../../global/challenges/challenge-participants';
import { setClock } from '../../../global/clock/clock';
import { type ChallengeView, type ChallengeVisit, viewOf } from './challenge-view';
import { workoutSections } from './workout-sections';

// Months count from 0, so this is noon on 10 May 2030, the day RUNNING starts. An end on 9 May is
// thus over and a start on 11 May still to come. The clock is reset after each test.
beforeEach(() => setClock(() => new Date(2030, 4, 10, 12).getTime()));
afterEach(() => setClock());

const RUNNING: StoredChallenge = {
  id: 'may',
  state: 'published',
  orgId: 'acme',
  showInvite: true,
  showTeamRankings: true,
  challengeType: 'minutes',
  perMemberMinutesGoal: 100,
  challengeStartDate: '2030-05-10',
  challengeEndDate: '2030-05-20',
};

/**
 * The cast lets a membership consist of the minutes alone, which the goal cases set to 99 and 100
 * around the goal of 100.
 */
const joined = (totalMinutes = 0) => ({ hasJoined: true, membership: { totalMinutes } as ChallengeMember });

describe('what a viewer gets of a challenge', () => {
  // toMatchObject compares arrays by length and order, so the expected tabs must be complete and
  // in this order.
  const ALL: ChallengeView['tabs'] = ['details', 'progress', 'leaderboard'];
  const STRANGER = { accountOrgId: 'other' };

  // The columns are the case's name, changes to the challenge, changes to the visit, and the
  // expected part of the view. Properties of the view that a row leaves out are not checked.
  it.each<[string, Partial<StoredChallenge>, Partial<ChallengeVisit>, Partial<ChallengeView>]>([
    ['an invited colleague', {}, {}, { canShow: true, canJoin: true, isLocked: true, tabs: ALL }],
    ['a colleague who is not invited', { showInvite: false }, {}, { canShow: false, canJoin: false }],
    ['one who was added', { showInvite: false }, joined(), { canShow: true, canJoin: false, isLocked: false }],
    ['a stranger', {}, STRANGER, { canShow: false, canJoin: false, tabs: ['details'] }],
    ['a stranger, if public', { public: true }, STRANGER, { canJoin: true, tabs: ['details'] }],
    ['a stranger who joined', { public: true }, { ...STRANGER, ...joined() }, { tabs: ['details', 'progress'] }],
    ['two without an organisation', { orgId: null }, { accountOrgId: null }, { canShow: false, tabs: ['details'] }],
    [
      'its administrator',
      {},
      { ...STRANGER, org: { id: 'acme' }, orgView: true },
      { canShow: true, canJoin: false, tabs: ALL },
    ],
    [
      'staff who preview an example',
      { orgId: null },
      { ...STRANGER, isStaff: true },
      { canShow: true, canJoin: false },
    ],
    ['a draft', { state: 'draft' }, {}, { canJoin: false }],
    ['one that was ended early', { state: 'ended' }, {}, { canJoin: false }],
    ['one that is over', { challengeEndDate: '2030-05-09' }, {}, { canJoin: false }],
    ['before the start', { challengeStartDate: '2030-05-11' }, joined(), { isLocked: true }],
    ['just short of the goal', {}, joined(99), { isCompleted: false }],
    ['at the goal', {}, joined(100), { isCompleted: true }],
    ['without a goal', { perMemberMinutesGoal: 0 }, joined(5), { isCompleted: false }],
  ])('%s', (_case, fields, visit, expected) => {
    // Later spreads win: a row's fields replace those of RUNNING, and its visit replaces the
    // defaults of a colleague at 'acme' who has not joined.
    const challenge = { ...RUNNING, ...fields };
    expect(viewOf({ challenge, teams: [], hasJoined: false, accountOrgId: 'acme', ...visit })).toMatchObject(expected);
  });
});

it('keeps workouts outside the headings, and takes neither for the other', () => {
  // Neither 'gone' nor 'lost' can be found. Dropping 'gone' leaves b under WEEK_1, and WEEK_2, set
  // on 'lost', appears nowhere. The heading of d is spelled like the workout a and must still come
  // out as a heading.
  const challenge = {
    workoutSlugs: ['warm-up', 'a', 'gone', 'b', 'lost', 'c', 'd', 'e'],
    workoutSlugsWithDividers: { a: 'WEEK_1', lost: 'WEEK_2', c: 'WEEK_12', d: 'a', e: '' },
  };
  const find = (slug: string) => (['warm-up', 'a', 'b', 'c', 'd', 'e'].includes(slug) ? slug : undefined);
  // toEqual ignores undefined properties, so a section without a heading may leave divider out or
  // hold undefined.
  expect(workoutSections(challenge, find)).toEqual([
    { workouts: ['warm-up'] },
    { divider: 'WEEK_1', workouts: ['a', 'b'] },
    { divider: 'WEEK_12', workouts: ['c'] },
    { divider: 'a', workouts: ['d'] },
    { workouts: ['e'] },
  ]);
});
