/*
 * Draws the upright card of a year's workouts in three rows: how many, how many minutes and how
 * long on average. The shared row helper places each icon, figure and label.
 */
import { Component, h, Prop } from '@stencil/core';
import { translate } from '../../../../../global/translations/translate';
import { renderFigureRow, wholeNumber, YearCard } from '../year-card';

/** The card of a year's workouts. */
@Component({ tag: 'year-in-review-workouts' })
export class YearInReviewWorkouts {
  @Prop() year!: number;

  @Prop() totalWorkouts = 0;

  @Prop() totalMinutes = 0;

  /** In minutes. */
  @Prop() averageDuration = 0;

  render() {
    const { totalWorkouts } = this;
    // Rounded before use, so that the label gets the number that is shown: 1.4 gives 1 to both.
    const minutes = Math.round(this.totalMinutes ?? 0);
    return (
      <YearCard year={this.year}>
        {renderFigureRow(0, 'workouts-blue', wholeNumber(totalWorkouts), translate('WORKOUTS', totalWorkouts))}
        {renderFigureRow(1, 'flame-orange', wholeNumber(minutes), translate('MINS_WORKED_OUT', minutes))}
        {renderFigureRow(2, 'my-kavora-red', wholeNumber(this.averageDuration), translate('AVERAGE_DURATION'))}
      </YearCard>
    );
  }
}
