/*
 * Pins the rules that turn a snapshot of the player into what its screen shows: the clock in the
 * title, the round counter, the badge and the state of the skip button. Each table row pairs a
 * partial snapshot with the expected answer. The row is spread over a small base, so it names only
 * what matters to its case.
 */
import { expect, it } from 'vitest';
import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';
import { exerciseHint, isLastExerciseOnCircuit, showsCircuitCounter, titleClock } from './player-rules';

type Case<Answer> = [Partial<WorkoutPlayerSliceState>, Answer];

it.each<Case<string | undefined>>([
  [{ workoutTimingStyle: 'standard', workoutTimeLeft: '4:10' }, '4:10'],
  [{ workoutTimingStyle: 'yoga', workoutTimeLeft: '0:00', isLastExercise: true }, undefined],
  [{ workoutTimingStyle: 'standard', workoutTimeLeft: '0:00' }, '0:00'],
  [{ workoutTimingStyle: 'circuit', workoutTimeLeft: '0:00' }, '0:50'],
])('the title of %o is %s', (snapshot, clock) => {
  // The row for the last yoga pose gives undefined because both conditions hold there: '0:00' is
  // left and nothing follows. The circuit row ignores its '0:00' and takes the logged '0:50' from
  // the base.
  expect(titleClock({ totalTimeLogged: '0:50', ...snapshot })).toBe(clock);
});

it.each<Case<boolean>>([
  [{}, true],
  [{ circuitCount: 1 }, false],
  [{ isCooldown: true }, false],
  [{ workoutTimingStyle: 'seven' }, false],
])('a circuit of two rounds with %o counts them: %s', (snapshot, isShown) => {
  // The row is spread last and so overrides the base: 'seven' makes the count 0 although
  // circuitCount is still 2.
  expect(showsCircuitCounter({ workoutTimingStyle: 'circuit', circuitCount: 2, ...snapshot })).toBe(isShown);
});

it.each<Case<string | undefined>>([
  [{ workoutStarted: false }, undefined],
  [{ workoutStarted: true }, 'CHANGE_SIDES_HALF_WAY'],
  [{ workoutStarted: true, isLastExercise: true }, 'FINISH_LAST_EXERCISE'],
])('an exercise of two sides with %o has the badge %s', (snapshot, hint) => {
  expect(exerciseHint({ canChangeSides: true, ...snapshot })).toBe(hint);
});

it.each<Case<boolean>>([
  [{ workoutTimingStyle: 'circuit', currentExerciseIndex: 1 }, true],
  [{ workoutTimingStyle: 'circuit', currentExerciseIndex: 0 }, false],
  [{ workoutTimingStyle: 'seven', currentExerciseIndex: 1 }, false],
])('with %o of two items the skip button says that it ends: %s', (snapshot, ends) => {
  const item = { name: 'Squat', url: '', isBreak: false, isDownloaded: true };
  expect(isLastExerciseOnCircuit({ exercises: [item, item], ...snapshot })).toBe(ends);
});
