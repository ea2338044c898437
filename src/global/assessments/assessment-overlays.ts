/*
 * Builds the texts of the dialogs around an assessment and opens each through `presentModal`,
 * whose promise goes straight back to the caller. Two of them join translated sections into one
 * HTML string; the third passes no content and opens as a sheet with breakpoints.
 */
import { translate } from '../translations/translate';
import { presentModal } from '../ui/modals';
import { ASSESSMENTS_IMAGE } from './assessment-content';
import { assessmentLogsStore } from './assessment-logs';

/**
 * Neither argument is escaped, so pass translations here, not text that somebody typed.
 */
const section = (heading: string, text: string) => `<h5>${heading}</h5><p>${text}</p>`;

/** Suggests what to do after an assessment. */
export function showEndAssessmentModal(backgroundImage?: string): Promise<void> {
  const message = [
    section(translate('EVALUATE_YOUR_PROGRESS'), translate('EVALUATE_YOUR_PROGRESS_DESC')),
    section(translate('BOOST_YOUR_RESULTS'), translate('BOOST_YOUR_RESULTS_DESC')),
    section(translate('RECOMMENDED_FOR_YOU'), translate('RECOMMENDED_FOR_YOU_DESC')),
  ].join('');
  // Without `backdropDismiss` a tap beside the dialog would close it before it is read.
  return presentModal(
    'kv-modal-end-assessment',
    { backgroundImage, message, primaryCTAText: translate('OK_GOT_IT') },
    { cssClass: 'fullscreen-modal', backdropDismiss: false },
  );
}

/** Explains how the camera counts. */
export function showLearnMore(): Promise<void> {
  // Read once, when the dialog opens: logs that arrive later don't add the section. With no best
  // in the store, the empty string leaves no trace in the joined message.
  const hasBests = Object.keys(assessmentLogsStore.personalBestBySlug).length > 0;
  const message = [
    section(translate('COUNTING_REPS'), translate('COUNTING_REPS_DESC')),
    section(translate('NOT_COUNTING_REPS'), translate('NOT_COUNTING_REPS_DESC')),
    hasBests ? section(translate('PERSONAL_BEST'), translate('PERSONAL_BEST_DESC')) : '',
  ].join('');
  return presentModal(
    'kv-small-modal',
    {
      backgroundImage: ASSESSMENTS_IMAGE,
      overlayedTitle: translate('FITNESS_ASSESSMENT'),
      darkenImage: true,
      message,
      primaryCTAText: translate('OK_GOT_IT'),
      buttonColor: 'assessment',
    },
    { cssClass: 'kv-small-modal', backdropDismiss: false },
  );
}

/** Says what the camera is for and what is stored. */
export const showDataPrivacySheet = (): Promise<void> =>
  presentModal('kv-data-privacy', undefined, { breakpoints: [0.5, 0.85, 1], initialBreakpoint: 0.85 });
