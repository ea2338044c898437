/*
 * Draws the challenges of the organisations as bars on one common time axis, grouped by
 * organisation. The data is read from the report state once, when the component is created, and
 * the outermost start and end among all rows set the scale. Every bar is then placed by its share
 * of that span, so bars of different organisations can be compared directly.
 */
import { Component, Element, h } from '@stencil/core';
import { format } from 'date-fns';
import { now } from '../../../../global/clock/clock';
import { type TimelineRow, toTimelineRows } from '../../../../global/staff-reports/org-challenges';
import { orgChallengeData } from '../../../../stores/org-report';
import { renderModalHeader } from './report-parts';

const formatDay = (time: number) => format(time, 'MMMM dd, yyyy');

/**
 * Turns a fraction into a CSS length, 0.25 into "25%". Anything above 1 is held at "100%".
 */
const percent = (share: number) => `${Math.min(share, 1) * 100}%`;

/** When the organisations' challenges ran. The darker a bar, the more of the members joined. */
@Component({ tag: 'kv-challenge-timelines-chart', styleUrl: 'kv-challenge-timelines-chart.css' })
export class KvChallengeTimelinesChart {
  @Element() el!: HTMLElement;

  /**
   * Field initialisers run from top to bottom, so the groups must stay above the two limits that
   * are computed from them.
   */
  private groups = orgChallengeData().map((group) => ({
    name: group.name || group.id,
    rows: toTimelineRows(group, now()),
  }));
  private first = Math.min(...this.groups.flatMap(({ rows }) => rows.map(({ start }) => start)));
  private last = Math.max(...this.groups.flatMap(({ rows }) => rows.map(({ end }) => end)));

  /**
   * An arrow function, because it is handed to map as it is and still needs this for the scale. A
   * row without a share counts as 0.
   */
  private renderRow = ({ label, start, end, share = 0, valueLabel }: TimelineRow) => {
    // If everything starts and ends at the same moment the span is 0, and dividing by it would
    // give NaN. With 1 instead, such a bar gets margin and width 0%.
    const span = this.last - this.first || 1;
    const days = `${formatDay(start)} – ${formatDay(end)}`;
    // With a scale from day 0 to day 100, a challenge from day 25 to day 75 gets a left margin of
    // 25% and a width of 50%.
    const place = { marginLeft: percent((start - this.first) / span), width: percent((end - start) / span) };
    return (
      <div class="row">
        <span>{label}</span>
        <div class="track">
          <div class="bar" role="img" aria-label={days} title={days} style={{ ...place, '--share': percent(share) }} />
        </div>
        <span>{valueLabel}</span>
      </div>
    );
  };

  /**
   * Labels the start, the middle and the end of the scale. Without groups there is no scale, which
   * is why render leaves the axis out then.
   */
  private renderAxis() {
    return (
      <div class="row">
        <div class="axis">
          {[this.first, (this.first + this.last) / 2, this.last].map((time) => (
            <span>{formatDay(time)}</span>
          ))}
        </div>
      </div>
    );
  }

  render() {
    return [
      renderModalHeader(this.el, 'Challenges Timeline'),
      <ion-content class="ion-padding">
        <div class="timeline">
          {this.groups.length > 0 && this.renderAxis()}
          {this.groups.map(({ name, rows }) => [<h2>{name}</h2>, rows.map(this.renderRow)])}
        </div>
      </ion-content>,
    ];
  }
}
