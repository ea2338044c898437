import { Component, h, Prop } from '@stencil/core';

const RADIUS = 40;
const CIRCUMFERENCE = 2 * Math.PI * RADIUS;

/** A goal of nothing is reached by anything. */
const calcOffset = (value: number, maxValue: number): number =>
  value > maxValue ? 0 : (1 - (value / maxValue || 0)) * CIRCUMFERENCE;

const iconUrl = (name?: string) => `/assets/icons/${name}.svg`;

/** A ring around an icon; it is full when the goal is reached. */
@Component({ tag: 'kv-progress-cards-arc', styleUrl: 'kv-progress-cards-arc.css' })
export class KvProgressCardsArc {
  /** The name of a file among the application's icons. */
  @Prop() icon?: string;

  @Prop() value = 0;

  /** The goal. */
  @Prop() maxValue = 0;

  /** A small icon on the ring, for a member without a source of steps. */
  @Prop() connectStepsIcon?: string;

  /** Of the progress, in place of the brand's orange. */
  @Prop() color?: string;

  /** A month has no goal, so it shows the icon alone. */
  @Prop() isMonthlyCard = false;

  private renderRing() {
    const circle = { cx: '50', cy: '50', r: String(RADIUS) };
    return [
      <circle class="track" {...circle} />,
      <circle
        class={{ progress: true, 'is-empty': !this.value }}
        {...circle}
        style={{ stroke: this.color }}
        stroke-dasharray={CIRCUMFERENCE}
        stroke-dashoffset={calcOffset(this.value, this.maxValue)}
      />,
      this.connectStepsIcon && <image href={iconUrl(this.connectStepsIcon)} x="65" y="0" width="36" height="36" />,
    ];
  }

  render() {
    const size = this.isMonthlyCard ? 62 : 46;
    return (
      <svg viewBox="0 0 100 100" aria-hidden="true">
        <image href={iconUrl(this.icon)} x={50 - size / 2} y={50 - size / 2} width={size} height={size} />
        {!this.isMonthlyCard && this.renderRing()}
      </svg>
    );
  }
}
