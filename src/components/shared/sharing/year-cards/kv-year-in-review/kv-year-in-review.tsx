/*
 * Draws a member's whole year as one SVG of 1080 by 1080 units: minutes, workouts, top category
 * and most popular workout, with a hashtag and the logo. The props go straight to the shared
 * drawing helpers, and each text is placed by fixed coordinates. The two column presets are spread
 * into a text first, so an x or a room written after them wins.
 */
import { Component, h, Prop } from '@stencil/core';
import { translate } from '../../../../../global/translations/translate';
import { renderLogo } from '../../../kv-logo/wordmark';
import { CardText } from '../../share-card/card-text';
import { renderFramedPicture, renderHashtag, YearCanvas } from '../year-card';

/**
 * The columns don't touch unless a text names its own room: left texts run from 100 to at most 620
 * (100 + 520), right ones from 980 back to 640 (980 - 340).
 */
const LEFT = { x: 100, anchor: 'start', room: 520 } as const;
const RIGHT = { x: 980, anchor: 'end', room: 340 } as const;

/** A whole year on one square card. */
@Component({ tag: 'kv-year-in-review' })
export class KvYearInReview {
  @Prop() year!: number;

  @Prop() totalMinutes = 0;

  @Prop() totalWorkouts = 0;

  /** As members read it. */
  @Prop() topCategory?: string;

  @Prop() mostPopularWorkoutName?: string;

  /** Address of its picture. */
  @Prop() mostPopularWorkoutImage?: string;

  render() {
    // Rounded once, so that the figure and the number handed to its label agree: 89.6 gives 90 to
    // both. A null counts as 0.
    const minutes = Math.round(this.totalMinutes ?? 0);
    return (
      <YearCanvas height={1080}>
        <circle
          cx="1001"
          cy="1001"
          r="631"
          fill="none"
          stroke="var(--color-kv-blue)"
          stroke-width="314"
          opacity="0.5"
        />
        <path d="M100 118v-18h18M213 138v18h-18" fill="none" stroke="var(--color-kv-orange)" stroke-width="4" />
        <g transform="rotate(-1.5 110 130)">
          <CardText {...LEFT} text={this.year} x={114} y={131} size={33} weight={900} spacing={1.5} />
        </g>
        <CardText
          {...LEFT}
          text={translate('YEAR_IN_REVIEW')}
          y={240}
          size={110}
          weight={900}
          spacing={-3}
          room={1000}
        />
        <CardText {...LEFT} text={minutes} y={500} size={145} weight={900} spacing={-5} />
        <CardText {...LEFT} text={translate('MINS_WORKED_OUT', minutes)} y={590} size={37} />
        <CardText {...RIGHT} text={this.totalWorkouts} y={460} size={135} weight={900} spacing={-5} />
        <CardText {...RIGHT} text={translate('WORKOUTS', this.totalWorkouts)} y={540} size={46} />
        <CardText {...LEFT} text={translate('TOP_CATEGORY').toUpperCase()} y={750} size={30} />
        <CardText {...LEFT} text={this.topCategory} y={830} size={110} weight={900} spacing={-1} />
        <CardText {...RIGHT} text={translate('MOST_POPULAR').toUpperCase()} y={655} size={25} />
        {renderFramedPicture(this.mostPopularWorkoutImage, 680, 680)}
        <CardText {...RIGHT} text={this.mostPopularWorkoutName} y={1010} size={27} spacing={-0.5} room={700} />
        {renderHashtag(100, 955)}
        {/* Last: after a nested drawing, Stencil makes HTML elements of whatever follows. */}
        {renderLogo({ color: 'var(--color-kv-white)', attrs: { x: 772, y: 100, width: 208, height: 36 } })}
      </YearCanvas>
    );
  }
}
