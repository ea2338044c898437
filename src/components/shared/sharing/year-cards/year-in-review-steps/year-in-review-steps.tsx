/*
 * Draws the upright card of a year's steps in three rows: total distance, step count and average
 * distance per week. The stored meters are converted once, and both the total and the average are
 * derived from that converted distance.
 */
import { Component, h, Prop } from '@stencil/core';
import { metersToUnit } from '../../../../../global/steps/distances';
import type { StepTotals } from '../../../../../global/steps/step-log';
import { formatNumber } from '../../../../../global/translations/numbers';
import { translate } from '../../../../../global/translations/translate';
import { roundToTenth } from '../../../../../global/utils/numbers';
import { renderFigureRow, wholeNumber, YearCard } from '../year-card';

const WEEKS_PER_YEAR = 52;

/** The card of a year's steps. */
@Component({ tag: 'year-in-review-steps' })
export class YearInReviewSteps {
  @Prop() year!: number;

  @Prop() yearlyStepTotals?: StepTotals;

  /** Anything but "kilometers" is miles. */
  @Prop() distanceUnit?: string;

  render() {
    // Without totals both values are undefined, and the step count is then shown as 0.
    const { stepCount, distanceMeters } = this.yearlyStepTotals ?? {};
    const distance = metersToUnit(distanceMeters, this.distanceUnit);
    // Has to follow the same prop as the conversion above, or the figures would carry the wrong
    // unit.
    const unit = this.distanceUnit === 'kilometers' ? translate('KILOMETERS_ABRV') : translate('MILES_ABRV');
    // Divides by a full year however much of it has passed: 100 becomes 1.9 a week.
    const weekly = formatNumber(roundToTenth(distance / WEEKS_PER_YEAR));
    return (
      <YearCard year={this.year}>
        {renderFigureRow(0, 'walk-sharp-blue', formatNumber(distance), `${translate('TOTAL_DISTANCE')} (${unit})`)}
        {renderFigureRow(1, 'steps-orange', wholeNumber(stepCount), translate('TOTAL_STEPS'))}
        {renderFigureRow(
          2,
          'my-kavora-red',
          weekly,
          translate('AVERAGE_DISTANCE'),
          `${translate('PER_WEEK')} (${unit})`,
        )}
      </YearCard>
    );
  }
}
