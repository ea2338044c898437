import { expect, it } from 'vitest';
import type { Challenge } from '../../src/global/challenges/challenge';
import { memberFigures } from './challenge-figures';

it.each([
  ['the first morning in Auckland', '2030-05-10 08:00:00', '2030-05-09T20:00Z', 1],
  ['the last evening in Los Angeles', '2030-05-20 19:00:00', '2030-05-21T02:00Z', 1],
  ['the evening before it there', '2030-05-09 19:00:00', '2030-05-10T02:00Z', 0],
])('counts a day as the member lived it: %s', (_when, createdOn, moment, counted) => {
  const challenge = { id: 'may', challengeStartDate: '2030-05-10', challengeEndDate: '2030-05-20' } as Challenge;
  const log = { createdOn, timestampMillis: Date.parse(moment), challengeIds: ['may'] };
  const figures = memberFigures(challenge, { workoutLogs: [log], stepLogs: [] });
  expect(figures.activeDaysCompleted).toEqual(counted ? { [createdOn.slice(0, 10)]: 1 } : {});
});

it('names no activity that is yet to come among the latest', () => {
  const log = (timestampMillis: number) => ({ createdOn: '2026-05-10', timestampMillis, challengeIds: ['may'] });
  const workoutLogs = [log(1e12), log(Date.now() + 1e12)];
  const figures = memberFigures({ id: 'may' } as Challenge, { workoutLogs, stepLogs: [] });
  expect(figures).toMatchObject({ totalWorkouts: 2, latestActivities: [1e12] });
});
