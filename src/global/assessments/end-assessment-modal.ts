import { presentModal } from '../ui/modals';

/** Suggests what to do after an assessment. */
export async function showEndAssessmentModal(backgroundImage?: string): Promise<void> {
  await presentModal(
    'kv-modal-end-assessment',
    { backgroundImage },
    { cssClass: 'fullscreen-modal', backdropDismiss: false },
  );
}
