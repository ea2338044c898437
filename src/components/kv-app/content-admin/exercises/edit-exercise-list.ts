import type { ExerciseWithOptions } from '../../../../packages/kv-api';
import { openEditor } from '../kit/open-editor';

/** Resolves to the new list, or to nothing when staff cancel. */
export const editExerciseList = (
  exercisesWithOptions: ExerciseWithOptions[],
  exerciseListName: string,
  advancedTiming = false,
) =>
  openEditor<ExerciseWithOptions[]>('kv-edit-exercise-list', {
    exercisesWithOptions,
    exerciseListName,
    advancedTiming,
  });
