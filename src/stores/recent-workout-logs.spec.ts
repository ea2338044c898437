/*
 * Moves a fixed clock past the week's end while the stored logs stay the same, and counts again.
 */
import { afterEach, expect, it } from 'vitest';
import { setClock } from '../global/clock/clock';
import { recentWorkoutLogsStore, workoutsThisWeek } from './recent-workout-logs';

afterEach(() => setClock());

it('counts the workouts of the current week, and none of them when the next has begun', () => {
  const wednesday = new Date(2024, 4, 1, 12);
  setClock(() => wednesday.getTime());
  const log = (day: number) => ({ timestampMillis: new Date(2024, 3, day, 8).getTime() });
  // The 28th is a Sunday, with which the week begins.
  recentWorkoutLogsStore.recent = [log(30), log(29), log(28), log(27), {}];
  // The 27th lies before the week's start, and the log without a time is left out.
  expect(workoutsThisWeek()).toBe(3);
  setClock(() => +new Date(2024, 4, 5));
  expect(workoutsThisWeek()).toBe(0);
});
