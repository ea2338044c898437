import type { ContentExercise, ContentWorkout } from '../../packages/kv-api';

/** The workout's own difficulty from 1 to 3, or what its exercises add up to. */
export function workoutDifficulty({ difficulty, exercises = [] }: Partial<ContentWorkout>): number {
  if (difficulty) return difficulty;
  const share = (level: number) =>
    exercises.filter((exercise) => exercise.difficulty === level).length / exercises.length;
  if (share(3) > 0.5) return 3;
  return share(1) > 0.5 && share(3) < 0.25 ? 1 : 2;
}

/** Each piece once: first those that the workout names, then those of its exercises. */
export function collectEquipment(
  exercises: Pick<ContentExercise, 'equipmentType'>[] = [],
  equipmentTypes: string[] = [],
): string[] {
  const pieces = [...equipmentTypes, ...exercises.map(({ equipmentType }) => equipmentType)];
  return [...new Set(pieces.filter((piece): piece is string => !!piece))];
}
