/*
 * Opens the exercise preview in a stack modal, which a tap on the backdrop also closes.
 */
import { presentStackModal } from '../ui/modals';

/** Shows an exercise over the page. */
export async function showExercisePreview(exerciseSlug: string): Promise<void> {
  await presentStackModal(
    'kv-exercise-preview-page',
    { exerciseSlug, standalone: true },
    { cssClass: 'exercise-modal', backdropDismiss: true },
  );
}
