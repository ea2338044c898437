/*
 * Draws the upright card of a member's favourites: the framed picture and name of the most popular
 * workout above, the top category below. The picture stands where other cards have their first two
 * rows, so only the third row comes from the shared row helper.
 */
import { Component, h, Prop } from '@stencil/core';
import { translate } from '../../../../../global/translations/translate';
import { CardText } from '../../share-card/card-text';
import { FIGURES, renderFigureRow, renderFramedPicture, renderIcon, YearCard } from '../year-card';

/** The card of what the member did most often in a year. */
@Component({ tag: 'year-in-review-category' })
export class YearInReviewCategory {
  @Prop() year!: number;

  /** As members read it. */
  @Prop() topCategory?: string;

  @Prop() mostPopularWorkoutName?: string;

  /** Address of its picture. */
  @Prop() mostPopularWorkoutImage?: string;

  render() {
    // The frame is 300 wide from x 550, so its right edge is at 850, where the texts end too.
    return (
      <YearCard year={this.year}>
        {renderIcon('flame-orange', 1040)}
        {renderFramedPicture(this.mostPopularWorkoutImage, 550, 840)}
        <CardText {...FIGURES} text={this.mostPopularWorkoutName} y={1220} size={36} weight={900} room={760} />
        <CardText {...FIGURES} text={translate('TOP_WORKOUT')} y={1285} size={48} />
        {renderFigureRow(2, 'workouts-blue', this.topCategory, translate('TOP_CATEGORY'))}
      </YearCard>
    );
  }
}
