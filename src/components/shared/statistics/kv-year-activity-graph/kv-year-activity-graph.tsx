import { Component, h, Prop, State } from '@stencil/core';
import type { ActivityStatsCard } from '../../../../global/statistics/activity-stats-card';
import { formatDate } from '../../../../global/translations/dates';
import { integerRange } from '../../../../global/utils/lists';

/** In the drawing's units. A full bar reaches from the floor to the highest line. */
const [WIDTH, HEIGHT, FLOOR, FULL_BAR] = [341, 207, 186, 117];
const [BAR_WIDTH, BAR_RADIUS, MONTH_WIDTH] = [19, 5, 26.5];

const middleOf = (month: number) => 14 + MONTH_WIDTH * month;

const monthName = (month: number, pattern = 'LLLL') => formatDate(new Date(2000, month), pattern);

function barOutline(month: number, height: number): string {
  const r = Math.min(BAR_RADIUS, height);
  const top = `a${r} ${r} 0 0 1 ${r} ${-r}h${BAR_WIDTH - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}`;
  return `M${5 + MONTH_WIDTH * month} ${FLOOR}v${r - height}${top}V${FLOOR}z`;
}

/** A bar for each month of a year; a tap on one opens its numbers. */
@Component({ tag: 'kv-year-activity-graph', styleUrl: 'kv-year-activity-graph.css' })
export class KvYearActivityGraph {
  /** Twelve months, January first. */
  @Prop() activityStats: ActivityStatsCard[] = [];

  @Prop() year?: string;

  /** The unit of the bars. */
  @Prop() yLabel?: string;

  /** The value of a bar of full height. */
  @Prop() yMax = 0;

  /** Levels on the scale, at least two. */
  @Prop() lineCount = 3;

  /** A title above the chart. */
  @Prop() label?: string;

  @State() selectedMonthIndex?: number;

  private shareOf = (value = 0) => (this.yMax ? value / this.yMax : 0);

  private toggle(month: number) {
    this.selectedMonthIndex = month === this.selectedMonthIndex ? undefined : month;
  }

  private renderLevel(level: number) {
    const share = level / (this.lineCount - 1);
    const y = FLOOR + 1 - share * FULL_BAR;
    return [
      level > 0 && <line x1="2" x2="323" y1={y} y2={y} stroke-dasharray="3 3" />,
      <text class="level" x="334" y={y + 3} font-size="10" text-anchor="middle">
        {String(Math.floor(this.yMax * share))}
      </text>,
    ];
  }

  private renderMonth(month: number) {
    const height = this.shareOf(this.activityStats[month]?.value) * FULL_BAR;
    const selected = month === this.selectedMonthIndex;
    const pressKey = (press: KeyboardEvent) => {
      if (press.key !== 'Enter' && press.key !== ' ') return;
      press.preventDefault();
      this.toggle(month);
    };
    return (
      // biome-ignore lint/a11y/useSemanticElements: a drawing has no buttons of its own
      <g
        class={{ month: true, selected }}
        role="button"
        tabindex={0}
        aria-label={monthName(month)}
        aria-pressed={String(selected)}
        onClick={() => this.toggle(month)}
        onKeyDown={pressKey}
      >
        <rect x={middleOf(month) - MONTH_WIDTH / 2} y="66" width={MONTH_WIDTH} height={HEIGHT - 66} />
        {height > 0 && <path class="bar" d={barOutline(month, height)} />}
        <text x={middleOf(month)} y="201" font-size="12" text-anchor="middle">
          {monthName(month, 'LLLLL')}
        </text>
      </g>
    );
  }

  private renderTooltip(month: number) {
    const card = this.activityStats[month];
    if (!card) return null;
    const anchor = {
      bottom: `${((this.shareOf(card.value) * 119) / HEIGHT) * 100 + 10}%`,
      left: `${(middleOf(month) / WIDTH) * 100}%`,
    };
    // The later the month, the further the box leans left, so that it stays inside the chart.
    const lean = { transform: `translateX(calc(${(-month / 11) * 88}% - 12px))` };
    return (
      <div class="tooltip" style={anchor}>
        <table style={lean}>
          <tr>
            <td>{monthName(month)}</td>
            <td>{`${card.value} ${card.valueLabel}`}</td>
          </tr>
          <tr>
            <td>{this.year}</td>
            <td>{`${card.subValue} ${card.subValueLabel}`}</td>
          </tr>
        </table>
      </div>
    );
  }

  render() {
    return [
      // biome-ignore lint/a11y/useSemanticElements: a drawing can't be a fieldset
      <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} role="group" aria-label={this.label ?? this.yLabel}>
        <text class="title" x={WIDTH / 2} y="18" font-size="18" text-anchor="middle">
          {this.label}
        </text>
        <text class="title" x="0" y="50" font-size="15">
          {this.year}
        </text>
        <text x={WIDTH} y="50" font-size="13" text-anchor="end">
          {this.yLabel}
        </text>
        {integerRange(0, this.lineCount - 1).map((level) => this.renderLevel(level))}
        <line x1="0" x2="323" y1="186.5" y2="186.5" />
        <line x1="319" x2="319" y1="66" y2="192" />
        {integerRange(0, 11).map((month) => this.renderMonth(month))}
      </svg>,
      <div role="status">{this.selectedMonthIndex !== undefined && this.renderTooltip(this.selectedMonthIndex)}</div>,
    ];
  }
}
