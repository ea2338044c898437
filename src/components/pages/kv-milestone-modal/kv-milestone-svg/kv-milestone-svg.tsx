/*
 * Draws the milestone total as an SVG picture: a background image, the phrase, the logo and the
 * shield with the number. The drawing sits in a nested SVG with its own 1080 by 1080 coordinates.
 */
import { Component, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { MilestoneShieldSvg } from '../../../shared/sharing/milestone-shield/milestone-shield';
import { CardText } from '../../../shared/sharing/share-card/card-text';
import { CARD_FONT, renderCardLogo } from '../../../shared/sharing/share-card/share-card';

/** The share card of a milestone. It is square until the member picks upright. */
@Component({ tag: 'kv-milestone-svg' })
export class KvMilestoneSvg {
  /** The total that was reached. */
  @Prop() workoutCount = 0;

  render() {
    // The phrase is both drawn and used as the label. The inner SVG is hidden from screen readers,
    // so they meet it once. The shield is centred: 203 + 674 / 2 = 540, half the width.
    const phrase = translate('I_COMPLETED_WORKOUTS', { workouts: this.workoutCount });
    return (
      <svg id="share-milestone" role="img" aria-label={phrase} width="1080" height="1080" viewBox="0 0 1080 1080">
        <rect width="100%" height="100%" fill="var(--color-kv-blue-steel)" />
        <image href="/assets/img/blue-bg.jpg" width="100%" height="100%" preserveAspectRatio="xMaxYMid slice" />
        <svg width="1080" height="1080" viewBox="0 0 1080 1080" font-family={CARD_FONT} aria-hidden="true">
          <CardText text={phrase} x={540} y={958} size={45} weight={700} />
          {renderCardLogo('18%')}
          <MilestoneShieldSvg number={this.workoutCount} attrs={{ width: 674, height: 526, x: 203, y: '30%' }} />
        </svg>
      </svg>
    );
  }
}
