/*
 * Feeds simulated knee angles through the pose library into followExercise, and checks the count,
 * the beeps and the meter that come out.
 */
import { expect, it, vi } from 'vitest';
import { testLibrary, useFakeClock } from '../../../packages/pose-library/testing/test-library';
import { followExercise } from './follow-exercise';

vi.mock('../../../global/assessments/coaching-toast', () => ({ showCoachingToast: vi.fn() }));
useFakeClock();

async function follow(slug: string) {
  const { library, bendKnees } = testLibrary();
  await library.initialize({}, () => {});
  // Starting from 9 and 50 shows that followExercise resets both to 0.
  const display = { repCount: 9, progressBar: 50, isPlaying: true };
  const beep = vi.fn();
  followExercise(library.initExercise({ slug }), display, beep);
  library.startCounting();
  return { bendKnees, display, beep };
}

it('beeps once for a squat of both knees, when it counts', async () => {
  const { bendKnees, display, beep } = await follow('squat');
  await bendKnees(175, 80, 80);
  // Bending alone counts nothing; the count and the beep arrive together once the knees are back
  // at 175.
  expect([display.repCount, beep.mock.calls.length]).toEqual([0, 0]);
  await bendKnees(175, 175);
  expect([display.repCount, beep.mock.calls.length]).toEqual([1, 1]);
});

it('fills the meter with the lifted knee in running', async () => {
  const { bendKnees, display } = await follow('running-in-place');
  await bendKnees([175, 175]);
  expect(display.progressBar).toBe(0);
  // One knee at 70 fills the meter although the other stays at 175.
  await bendKnees([70, 175]);
  expect(display.progressBar).toBe(100);
});
