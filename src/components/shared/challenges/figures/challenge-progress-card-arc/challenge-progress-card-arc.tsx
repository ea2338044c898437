/*
 * Draws a ring and a rounded percentage from the same share of the goal, so the two agree.
 */
import { Component, h, Prop } from '@stencil/core';
import { shareOfGoal } from '../../../../../global/challenges/challenge-rankings';

const CIRCLE = { cx: 50, cy: 50, r: 44 };

/** How much of a goal is reached, as a ring around the percentage. */
@Component({ tag: 'challenge-progress-card-arc', styleUrl: 'challenge-progress-card-arc.css' })
export class ChallengeProgressCardArc {
  @Prop() color?: string;

  @Prop() value = 0;

  /** The goal. */
  @Prop() maxValue = 0;

  render() {
    // The path length is set to 1, so the dash offset works in fractions: a share of 0.25 gives an
    // offset of 0.75, which leaves a quarter of the ring visible beside "25%".
    const share = shareOfGoal(this.value, this.maxValue);
    return [
      <svg viewBox="0 0 100 100" aria-hidden="true">
        <circle {...CIRCLE} />
        <circle
          class="arc"
          {...CIRCLE}
          pathLength={1}
          stroke-dasharray={1}
          stroke-dashoffset={1 - share}
          style={{ stroke: this.color }}
        />
      </svg>,
      <span class="kv-figure">{Math.round(share * 100)}%</span>,
    ];
  }
}
