import { Component, h, Prop } from '@stencil/core';
import { FlameNumberSvg } from '../flame-number/flame-number';
import { fittingSize, linesOf } from '../share-card/card-text';
import { renderCardLogo, ShareCard } from '../share-card/share-card';

const NAME_SIZE = 58;
const NAME_ROOM = 1015;

/** The share card of a finished meditation or challenge. */
@Component({ tag: 'kv-completed-workout-svg' })
export class KvCompletedWorkoutSvg {
  /** The line above the name. */
  @Prop() justCompleted?: string;

  @Prop() workoutName?: string | null;

  /** Without any there is no flame. */
  @Prop() calories?: number | null;

  /** The big figure, with its unit. */
  @Prop() minutes?: string;

  /** The content's picture. */
  @Prop() endWorkoutPhoto?: string | null;

  /** The member's own photo. */
  @Prop() customImage?: string | null;

  /** Such pictures are looked at in small, so a long name takes a second line before it shrinks. */
  private renderName() {
    const lines = linesOf(this.workoutName ?? '', NAME_SIZE, NAME_ROOM);
    const size = Math.min(...lines.map((line) => fittingSize(line, NAME_SIZE, NAME_ROOM)));
    return (
      <text y="59%" font-size={size} font-weight="700" text-anchor="middle">
        {lines.map((line, index) => (
          <tspan x="50%" dy={index ? '1.2em' : undefined}>
            {line}
          </tspan>
        ))}
      </text>
    );
  }

  render() {
    return (
      <ShareCard
        id="end-workout-svg"
        label={[this.justCompleted, this.workoutName, this.minutes].join(' ')}
        endWorkoutPhoto={this.endWorkoutPhoto}
        customImage={this.customImage}
      >
        <svg width="1080" height="1080" viewBox="0 0 1080 1080" fill="var(--color-kv-white)" aria-hidden="true">
          <text x="50%" y="48%" font-size="35" text-anchor="middle">
            {this.justCompleted?.toUpperCase()}
          </text>
          {this.renderName()}
          <text x="3.5%" y="94%" font-size={fittingSize(this.minutes ?? '', 100, 800)} font-weight="900">
            {this.minutes}
          </text>
          {!!this.calories && <FlameNumberSvg number={this.calories} attrs={{ x: '80%', y: '75%' }} />}
          {renderCardLogo('18%')}
        </svg>
      </ShareCard>
    );
  }
}
