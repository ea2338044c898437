import { presentStackModal } from '../ui/modals';
import type { CustomWorkoutDraft } from './custom-workout';

/**
 * Opens the editor on the store's draft, or on one that wasn't saved; without an id it saves a new workout. Resolves when
 * it has closed, whether the member saved or not.
 */
export const openCustomWorkoutEditor = (editExistingWorkoutId?: string, unsaved?: CustomWorkoutDraft): Promise<void> =>
  presentStackModal(
    'kv-edit-workout-page',
    { editExistingWorkoutId, unsaved },
    // A visitor who signs in to save keeps the form, wherever the sign-in leads the page under it.
    { cssClass: 'kv-large-modal', backdropDismiss: false, outlivesPage: true },
  );
