/*
 * Lists results in the order given, one entry for each. The exercise slug is the key to both the
 * name and the personal best, which are looked up while rendering.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { findAssessmentExercise } from '../../../../global/assessments/assessment-content';
import { assessmentLogsStore } from '../../../../global/assessments/assessment-logs';
import { translate } from '../../../../global/translations/translate';
import type { AssessmentResult } from '../../../../packages/pose-library';

/** The repetitions of one assessment against the member's bests. Its page lists assessment-results.css. */
export const AssessmentResults: FunctionalComponent<{ results: AssessmentResult[] }> = ({ results }) => (
  <ul class="kv-rep-count-wrapper">{results.map(renderResult)}</ul>
);

function renderResult({ exerciseSlug, reps }: AssessmentResult) {
  // Without a recorded best this is undefined, and the second row is left out.
  const best = assessmentLogsStore.personalBestBySlug[exerciseSlug];
  // Equalling the best counts as new: with a best of 12, 12 repetitions get the star and 11 do
  // not. A best of 0 is still shown, but never as new.
  const isNewBest = !!best && best <= reps;
  return (
    <li>
      <div class="rep-count-row">
        <ion-icon src="/assets/icons/chevron-forward-three.svg" color="assessment" aria-hidden="true" />
        <span>{findAssessmentExercise(exerciseSlug)?.name}</span>
        <span>{reps}</span>
      </div>
      {best !== undefined && (
        <div class={{ 'rep-count-row': true, 'personal-best': true, 'new-personal-best': isNewBest }}>
          <span>{isNewBest ? translate('PERSONAL_BEST_NEW') : translate('PERSONAL_BEST')}</span>
          {isNewBest && <ion-icon name="star" aria-hidden="true" />}
          <span>{best}</span>
        </div>
      )}
    </li>
  );
}
