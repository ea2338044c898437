import { type FunctionalComponent, h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import type { AssessmentResult } from '../../../packages/pose-library';
import { AssessmentResults } from '../../shared/assessments/assessment-results/assessment-results';
import { renderEndHeadline } from '../../shared/media/end-page/end-page';
import { FlameNumberSvg } from '../../shared/sharing/flame-number/flame-number';

interface WorkoutStatsProps {
  title?: string;
  minutes: number;
  calories: number;
  /** Those of an assessment take the place of minutes and calories. */
  results?: AssessmentResult[];
}

/** The middle of the end page, which is also what the member shares. */
export const WorkoutStats: FunctionalComponent<WorkoutStatsProps> = ({ title, minutes, calories, results }) => (
  <div id="stats-completed">
    {/* An assessment may be over in seconds, and is done all the same. */}
    {minutes > 0 || results
      ? renderEndHeadline('🎉', translate('I_JUST_COMPLETED'), title)
      : renderEndHeadline(null, translate('JUST_VISITING'), title)}
    {results ? (
      <div key="results">
        <h2>{translate('PERFORMANCE_STATS')}</h2>
        <AssessmentResults results={results} />
      </div>
    ) : (
      <div key="figures" class="figures">
        {minutes > 0 && <span class="kv-figure">{translate('SMART_MIN', minutes)}</span>}
        {calories > 0 && (
          <span class="calories" role="img" aria-label={`${calories} ${translate('CALORIES_BG')}`}>
            <FlameNumberSvg number={calories} />
          </span>
        )}
      </div>
    )}
  </div>
);
