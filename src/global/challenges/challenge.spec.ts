/*
 * Checks the rules of challenges against a clock set to days in May 2030: status, progress, full
 * teams, names, list segments, figures and the copy of an example. Most cases spread `running` and
 * override what they are about. The clock is shared, and a time set by one case stays until the
 * next call, so a case that depends on the day must call `onMay` itself.
 */
import { afterAll, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { type Challenge, challengeHasEnded, challengeTitle, isTeamFull } from './challenge';
import { formatChallengeDateRange, getChallengeStatusText, getChallengeTimeProgress } from './challenge-days';
import { segmentOf } from './challenge-lists';
import { membershipOf } from './challenge-members';
import { getChallengeTotalStats, getMemberChallengeStats, getTeamChallengeStats } from './challenge-stats';
import { getChallengeFromExample } from './new-challenge';

// `challengeTitle` reads the language from here, which makes English the reader's language in
// every case.
vi.mock('../content/content-client', () => ({ kvApi: { language: 'en' } }));

afterAll(() => setClock());

/**
 * Months count from 0, so 4 is May. Without a time it is midnight, local time.
 */
const onMay = (day: number, ...time: number[]) => setClock(() => new Date(2030, 4, day, ...time).getTime());

/**
 * Ten days, both ends included, with a goal per member and no total goal, so expected totals have
 * to come from the member count.
 */
const running: Challenge = {
  id: 'may',
  state: 'published',
  challengeStartDate: '2030-05-11',
  challengeEndDate: '2030-05-20',
  challengeType: 'minutes',
  perMemberMinutesGoal: 30,
};

// The text turns from the start to the end between the fifth and the sixth of the ten days.
it.each([
  [10, 'CHALLENGE_STARTS'],
  [11, 'CHALLENGE_STARTS_TODAY'],
  [15, 'CHALLENGE_STARTED'],
  [16, 'CHALLENGE_ENDS'],
  [20, 'CHALLENGE_ENDS_TODAY'],
  [21, 'CHALLENGE_ENDED'],
])('on May %i a challenge from the 11th to the 20th says %s', (day, expected) => {
  onMay(day, 12);
  expect(getChallengeStatusText('2030-05-11', '2030-05-20')).toBe(expected);
  // The last day still belongs to the challenge; it has ended from the 21st on.
  expect(challengeHasEnded(running)).toBe(day > 20);
});

it('is half over at noon of its only day, and names a year as often as needed', () => {
  // Half a minute before noon the exact share is about 0.4997, so the 0.5 expected below also
  // shows that progress is rounded.
  onMay(11, 11, 59, 30);
  expect(getChallengeTimeProgress({ ...running, challengeEndDate: '2030-05-11' })).toBe(0.5);
  // A challenge in the ended state has no progress, though its days include the 11th.
  expect(getChallengeTimeProgress({ ...running, state: 'ended' })).toBe(0);
  expect(formatChallengeDateRange('2030-05-11', '2030-05-20')).toBe('May 11 - May 20, 2030');
  expect(formatChallengeDateRange('2030-12-28', '2031-01-03')).toBe('Dec 28, 2030 - Jan 3, 2031');
});

// The last free place makes the difference: 8 of 8 is full, while null sets no limit.
it.each([
  [7, 8, false],
  [8, 8, true],
  [8, null, false],
])('a team of %i with %s places is full: %s', (memberCount, maxTeamSize, isFull) => {
  expect(isTeamFull({ ...running, maxTeamSize }, { id: 'a', name: 'A', deleted: false, memberCount })).toBe(isFull);
});

it('takes no longer name of a member than the access rules do', () => {
  // 150 characters go in and 100 come out; a missing last name becomes an empty text, not null.
  const { firstName, lastName } = membershipOf(
    { uid: 'ann', firstName: 'Ann'.repeat(50), lastName: null },
    null,
    'org',
  );
  expect([firstName.length, lastName]).toEqual([100, '']);
});

it('is called by a name that it has', () => {
  // The second has a blank English name, which is passed over for the German one. The last two
  // have nothing to show and give an empty text.
  const names = [{ en: 'May', de: 'Mai' }, { en: ' ', de: 'Mai' }, { de: '' }, undefined];
  expect(names.map((title) => challengeTitle({ title }))).toEqual(['May', 'Mai', '', '']);
});

it('keeps a draft among the drafts, whatever its days', () => {
  onMay(21);
  const states = ['draft', 'published', 'ended', 'deleted'] as const;
  // On the 21st a published challenge counts as ended because its last day is over. A deleted one
  // belongs to no segment.
  expect(states.map((state) => segmentOf({ ...running, state }))).toEqual(['draft', 'ended', 'ended', undefined]);
});

it('expects the total goal, else that of each member, and averages over those who are there', () => {
  const twelve = { ...running, memberCount: 12, totalMinutes: 40 };
  // 12 members times 30 minutes are 360; 40 minutes among 12 are 3.3, rounded to 3.
  expect(getChallengeTotalStats(twelve)).toMatchObject({ expectedAmount: 360, perGroupMemberAverage: 3 });
  expect(getChallengeTotalStats({ ...twelve, minutesGoal: 500 }).expectedAmount).toBe(500);
  expect(getTeamChallengeStats(running, { memberCount: 4, totalMinutes: 10 })).toMatchObject({
    expectedAmount: 120,
    perGroupMemberAverage: 3,
  });
  // Without a member count the results must be 0, not NaN or Infinity.
  expect(getTeamChallengeStats(running, { totalMinutes: 10 })).toMatchObject({
    expectedAmount: 0,
    perGroupMemberAverage: 0,
  });
});

it.each<[Partial<Challenge>, number]>([
  [{ challengeType: 'distance' }, 7.7],
  [{ challengeType: 'distance', challengeDistanceUnit: 'kilometers' }, 12.3],
  [{ challengeType: 'activeDays' }, 1],
  [{ challengeType: 'steps' }, 0],
])('a member of %o has done %d', (type, amount) => {
  // One member serves all rows. The total of 9 active days must lose to the map, which has one day
  // with activities, and steps that are not a number must count as 0.
  const member = {
    totalDistanceMeters: 12_345,
    totalActiveDays: 9,
    activeDaysCompleted: { a: 2, b: 0 },
    totalSteps: Number.NaN,
  };
  expect(getMemberChallengeStats({ ...running, ...type }, member).completedAmount).toBe(amount);
});

it("makes an example the organisation's own draft, as long as it was and from today", () => {
  // The 11th to the 20th are ten days, so a copy made on the 25th runs until June 3.
  onMay(25);
  const example = { ...running, public: true, archiveAsExample: true, totalMinutes: 9 };
  expect(getChallengeFromExample(example, { id: 'org', hideAllMemberData: true })).toMatchObject({
    id: null,
    state: 'draft',
    orgId: 'org',
    public: false,
    archiveAsExample: false,
    showLastTenWorkouts: false,
    totalMinutes: 0,
    perMemberMinutesGoal: 30,
    challengeStartDate: '2030-05-25',
    challengeEndDate: '2030-06-03',
  });
  // Without a last day to measure by, the copy gets seven days.
  expect(getChallengeFromExample({ ...example, challengeEndDate: null }).challengeEndDate).toBe('2030-05-31');
});
