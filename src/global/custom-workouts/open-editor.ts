import { presentStackModal } from '../ui/modals';

/** There is one draft, so a second tap must not open a second editor. */
let openEditor: Promise<void> | undefined;

/**
 * Opens the editor on the store's draft; without an id it saves a new workout. Resolves when it has closed, whether
 * the member saved or not.
 */
export function openCustomWorkoutEditor(editExistingWorkoutId?: string): Promise<void> {
  openEditor ??= presentEditor(editExistingWorkoutId).finally(() => {
    openEditor = undefined;
  });
  return openEditor;
}

async function presentEditor(editExistingWorkoutId?: string): Promise<void> {
  const modal = await presentStackModal(
    'kv-edit-workout-page',
    { editExistingWorkoutId },
    { cssClass: 'kv-large-modal', backdropDismiss: false },
  );
  await modal.onDidDismiss();
}
