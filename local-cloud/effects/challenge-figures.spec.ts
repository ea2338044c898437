import { expect, it } from 'vitest';
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import { memberFigures } from './challenge-figures';

it.each([
  [1e308, 1440],
  [-1e308, 0],
])('a log of %d minutes adds %d to a challenge', (minutesCompleted, minutes) => {
  const log = { id: 'log', challengeIds: ['walk'], timestampMillis: Date.now(), minutesCompleted } as WorkoutLog;
  expect(memberFigures({ id: 'walk', state: 'published' }, { workoutLogs: [log], stepLogs: [] }).totalMinutes).toBe(
    minutes,
  );
});
