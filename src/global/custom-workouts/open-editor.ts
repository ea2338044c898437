import { presentStackModal } from '../ui/modals';

/**
 * Opens the editor on the store's draft; without an id it saves a new workout. Resolves when it has closed, whether
 * the member saved or not.
 */
export const openCustomWorkoutEditor = (editExistingWorkoutId?: string): Promise<void> =>
  presentStackModal(
    'kv-edit-workout-page',
    { editExistingWorkoutId },
    // A visitor who signs in to save keeps the form, wherever the sign-in leads the page under it.
    { cssClass: 'kv-large-modal', backdropDismiss: false, outlivesPage: true },
  );
