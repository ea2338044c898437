import { Component, h, Prop } from '@stencil/core';
import { FlameNumberSvg } from '../flame-number/flame-number';
import { fittingSize } from '../share-card/card-text';
import { renderCardLogo, ShareCard } from '../share-card/share-card';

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

  render() {
    return (
      <ShareCard
        id="end-workout-svg"
        label={[this.justCompleted, this.workoutName, this.minutes].join(' ')}
        endWorkoutPhoto={this.endWorkoutPhoto}
        customImage={this.customImage}
      >
        <svg width="1080" height="1920" viewBox="0 0 1080 1080" fill="var(--color-kv-white)" aria-hidden="true">
          <text x="50%" y="48%" font-size="35" text-anchor="middle">
            {this.justCompleted?.toUpperCase()}
          </text>
          {this.workoutName && (
            <text
              x="50%"
              y="59%"
              font-size={fittingSize(this.workoutName, 58, 1015)}
              font-weight="700"
              text-anchor="middle"
            >
              {this.workoutName}
            </text>
          )}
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
