import { presentStackModal } from '../ui/modals';

/**
 * Opens the editor on the store's draft; without an id it saves a new workout. Resolves when it has closed, whether
 * the member saved or not.
 */
export const openCustomWorkoutEditor = (editExistingWorkoutId?: string): Promise<void> =>
  presentStackModal(
    'kv-edit-workout-page',
    { editExistingWorkoutId },
    // Saving opens the member's list under it, and a save that fails must keep the form.
    { cssClass: 'kv-large-modal', backdropDismiss: false, outlivesPage: true },
  );
