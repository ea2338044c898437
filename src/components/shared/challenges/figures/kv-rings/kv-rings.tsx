import { Component, Host, h, Prop } from '@stencil/core';
import { type ProgressRing, shareOfGoal } from '../../../../../global/challenges/challenge-rankings';
import { translate } from '../../../../../global/translations/translate';

/** Of so many rings in a box of 100 by 100: how wide each is, and their radii from the outside. */
function ringGeometry(count: number): { width: number; radii: number[] } {
  const width = Math.min(30 / count, 10);
  const gap = width / 3;
  return { width, radii: Array.from({ length: count }, (_, index) => 50 - width / 2 - index * (width + gap)) };
}

/** A stopwatch of progress rings, whose needle shows where an even pace would be. */
@Component({ tag: 'kv-rings', styleUrl: 'kv-rings.css' })
export class KvRings {
  /** From the outside. Empty entries are left out. */
  @Prop() rings: (ProgressRing | undefined)[] = [];

  /** The share of the time that has passed. Before and after it there is no needle. */
  @Prop() pacerComplete = 0;

  private renderRings() {
    const rings = this.rings.filter((ring): ring is ProgressRing => Boolean(ring?.id));
    const { width, radii } = ringGeometry(rings.length);
    return rings.map(({ id, portion, total, color }, index) => {
      const circle = { cx: 50, cy: 50, r: radii[index], 'stroke-width': width };
      const share = shareOfGoal(portion, total);
      return (
        <g key={id} class="ring">
          <circle class="track" {...circle} />
          {share > 0 && (
            <circle
              class="arc"
              {...circle}
              pathLength={1}
              stroke-dasharray={1}
              stroke-dashoffset={1 - share}
              style={{ stroke: color }}
            />
          )}
        </g>
      );
    });
  }

  render() {
    if (!this.rings.length) return <Host />;
    const degrees = this.pacerComplete * 360;
    const isRunning = degrees > 0 && degrees <= 360;
    return (
      // The cards and rows beside the rings say the same in words.
      <Host aria-hidden="true" style={{ '--pace': `${degrees}deg` }}>
        <svg viewBox="0 0 100 100" aria-hidden="true">
          <path class="case" d="M43-10h14a2 2 0 0 1 0 5h-4v5h-6v-5h-4a2 2 0 0 1 0-5Z" />
          <rect class="case" x="46" y="-6" width="8" height="6.5" rx="1.5" transform="rotate(45 50 50)" />
          <circle class="rim" cx="50" cy="50" r="49.5" />
          <g>{this.renderRings()}</g>
          {isRunning && (
            <g class="needle" transform={`rotate(${degrees} 50 50)`}>
              <circle cx="50" cy="50" r="2" />
              <line x1="50" y1="50" x2="50" y2="0" stroke-width="2" />
            </g>
          )}
        </svg>
        {isRunning && <span class="on-track">{translate('ON_TRACK')}</span>}
      </Host>
    );
  }
}
