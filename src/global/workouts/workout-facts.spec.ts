/*
 * Pins down how a workout's difficulty is rated from its exercises and how its equipment is
 * gathered.
 */
import { expect, it } from 'vitest';
import { collectEquipment, workoutDifficulty } from './workout-facts';

// The average levels 2.6, 2.5, 1.6 and 1.7 rate as 3, 2, 1 and 2; no exercises rate as 2.
it.each([
  { easy: 0, medium: 4, hard: 6, difficulty: 3 },
  { easy: 0, medium: 5, hard: 5, difficulty: 2 },
  { easy: 6, medium: 2, hard: 2, difficulty: 1 },
  { easy: 6, medium: 1, hard: 3, difficulty: 2 },
  { easy: 0, medium: 0, hard: 0, difficulty: 2 },
])('rates $easy easy, $medium medium and $hard hard exercises as $difficulty', ({ easy, medium, hard, difficulty }) => {
  const exercises = [easy, medium, hard].flatMap((count, level) =>
    Array.from({ length: count }, () => ({ slug: 'squat', name: 'Squat', difficulty: level + 1 })),
  );
  expect(workoutDifficulty({ exercises })).toBe(difficulty);
  // A difficulty set on the workout itself overrides the computed one.
  expect(workoutDifficulty({ exercises, difficulty: 1 })).toBe(1);
});

it("names the workout's equipment before that of its exercises, each piece once", () => {
  const exercises = [{ equipmentType: 'chair' }, {}, { equipmentType: 'band' }, { equipmentType: 'chair' }];
  expect(collectEquipment(exercises, ['band'])).toEqual(['band', 'chair']);
});
