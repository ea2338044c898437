/*
 * Tests how `memberFigures` turns a member's logs into figures for one challenge: which day a log
 * belongs to, which activities are the latest and what a lesson adds. The last test also reads the
 * database's rules and indexes as text, so that a total added to `TOTAL_FIELDS` can't be forgotten
 * there.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import type { Challenge } from '../../src/global/challenges/challenge';
import { TOTAL_FIELDS } from '../../src/global/challenges/challenge-participants';
import { memberFigures } from './challenge-figures';

const NOTHING = { workoutLogs: [], learningLibraryLogs: [], stepLogs: [] };

// The day comes from `createdOn`, not from the moment: 08:00 on 10 May in Auckland is still 9 May
// in UTC, yet it counts.
it.each([
  ['the first morning in Auckland', '2030-05-10 08:00:00', '2030-05-09T20:00Z', 1],
  ['the last evening in Los Angeles', '2030-05-20 19:00:00', '2030-05-21T02:00Z', 1],
  ['the evening before it there', '2030-05-09 19:00:00', '2030-05-10T02:00Z', 0],
])('counts a day as the member lived it: %s', (_when, createdOn, moment, counted) => {
  const challenge = { id: 'may', challengeStartDate: '2030-05-10', challengeEndDate: '2030-05-20' } as Challenge;
  const log = { createdOn, timestampMillis: Date.parse(moment), challengeIds: ['may'] };
  const figures = memberFigures(challenge, { ...NOTHING, workoutLogs: [log] });
  expect(figures.activeDaysCompleted).toEqual(counted ? { [createdOn.slice(0, 10)]: 1 } : {});
});

it('names no activity that is yet to come among the latest', () => {
  const log = (timestampMillis: number) => ({ createdOn: '2026-05-10', timestampMillis, challengeIds: ['may'] });
  // The second log ends some thirty years from now, far beyond the hour of tolerance. It still
  // counts as a workout and is missing only from `latestActivities`.
  const workoutLogs = [log(1e12), log(Date.now() + 1e12)];
  const figures = memberFigures({ id: 'may' } as Challenge, { ...NOTHING, workoutLogs });
  expect(figures).toMatchObject({ totalWorkouts: 2, latestActivities: [1e12] });
});

it('takes a lesson for one of the challenge’s own workouts, and for nothing else', () => {
  const log = (slug: string) => ({ createdOn: '2026-05-10', slug, minutesCompleted: 10, challengeIds: ['may'] });
  const challenge = { id: 'may', workoutSlugs: ['core', 'eat-well'] } as Challenge;
  // "core" gives the ten minutes and the one workout. "eat-well" raises only the challenge's own
  // items to two, and "sleep-well" adds nothing, as its slug isn't in `workoutSlugs`.
  const logs = { ...NOTHING, workoutLogs: [log('core')], learningLibraryLogs: [log('eat-well'), log('sleep-well')] };
  expect(memberFigures(challenge, logs)).toMatchObject({
    totalMinutes: 10,
    totalWorkouts: 1,
    totalCollectionWorkouts: 2,
    activeDaysCompleted: { '2026-05-10': 1 },
    workoutSlugsCompleted: { core: 1, 'eat-well': 1 },
  });
});

it.each(TOTAL_FIELDS)('counts %s, keeps members from writing it, and can rank by it', (total) => {
  // The format must be "steps", or the step totals would be left out of the figures.
  expect(memberFigures({ id: 'may', challengeFormat: 'steps' } as Challenge, NOTHING)).toHaveProperty(total, 0);
  const [rules, indexes] = ['firestore.rules', 'firestore.indexes.json'].map((file) => readFileSync(file, 'utf8'));
  // The match ends at the first closing brace, so the name has to stand before any nested block of
  // the function.
  expect(/function challengeTotals\(\) {[^}]*}/.exec(rules)?.[0]).toContain(`'${total}'`);
  expect(/function startsFromNothing[^}]*}/.exec(rules)?.[0]).toContain(`'${total}'`);
  expect(indexes).toContain(`"fieldPath": "${total}"`);
});
