/*
 * Draws the upright card of a training streak: a large flame with the number of weeks written over
 * it. The shared card brings the background, headings and hashtag, and this one adds its picture
 * and three centred texts.
 */
import { Component, h, Prop } from '@stencil/core';
import { translate } from '../../../../../global/translations/translate';
import { CardText } from '../../share-card/card-text';
import { YearCard } from '../year-card';

/** The card of the weeks in a row that the member has trained. */
@Component({ tag: 'year-in-review-banner' })
export class YearInReviewBanner {
  @Prop() year!: number;

  @Prop() workoutStreakWeeks = 0;

  render() {
    const weeks = this.workoutStreakWeeks;
    // SVG paints in order, so the flame has to come before the figure that lies on it.
    return (
      <YearCard year={this.year}>
        <image href="/assets/icons/flame-orange.svg" x="240" y="800" width="600" height="600" />
        <CardText text={weeks} x={540} y={1222} size={110} weight={900} spacing={-5} room={190} />
        <CardText text={translate('WEEK_STREAK', weeks)} x={540} y={1424} size={48} />
        <CardText text={translate('CHEERS_TO_PROGRESS')} x={540} y={1524} size={48} />
      </YearCard>
    );
  }
}
