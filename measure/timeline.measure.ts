/*
 * Times how long the workout engine needs to build every second of a circuit, and compares ten
 * rounds with forty to see how the time grows. Each build makes its own workout, so none profits
 * from seconds that another has built.
 */
import { expect } from 'vitest';
import { createWorkout, exercise } from '../src/packages/workout-engine/testing/sample-workout';
import { measure, processorTime } from './support/figures';

async function buildCircuit(rounds: number) {
  const exercises = Array.from({ length: 9 }, (_, k) => exercise(`move-${k}`, { switchOption: k % 2 === 0 }));
  const workout = createWorkout({ timingStyle: 'circuit', exercises }, { settings: { userCircuitRounds: rounds } });
  // Only initializing and building count; the exercises and the workout are made before the clock
  // starts.
  const milliseconds = await processorTime(() => {
    workout.initializeWorkout();
    workout.buildAllSeconds();
  });
  return { seconds: workout.totalCircuitSeconds, milliseconds };
}

measure('Timeline of a circuit', async () => {
  // The first builds run before the compiler has warmed up.
  await buildCircuit(12);
  const hour = await buildCircuit(10);
  const fourHours = await buildCircuit(40);
  // Keeps the first figure true to its name: a sample of 3600 seconds or fewer fails here instead
  // of giving a flattering time.
  expect(hour.seconds).toBeGreaterThan(3600);
  return [
    { name: 'an hour is built in', value: hour.milliseconds, unit: 'ms', limit: 50 },
    // About four; work that grew with the square would take sixteen.
    { name: 'four times the rounds take', value: fourHours.milliseconds / hour.milliseconds, unit: 'times', limit: 6 },
  ];
});
