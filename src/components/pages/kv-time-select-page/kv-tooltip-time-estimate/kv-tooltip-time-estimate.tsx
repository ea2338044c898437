/*
 * Shows how many seconds go to warm-ups, exercises and cool-downs as rows of one description list,
 * where a part of zero seconds drops out unless it is the exercise time.
 */
import { Component, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { approxDurationText } from '../../../../global/workouts/durations';

/** How a workout's time divides. All times in seconds. */
@Component({ tag: 'kv-tooltip-time-estimate', styleUrl: 'kv-tooltip-time-estimate.css' })
export class KvTooltipTimeEstimate {
  @Prop() warmupTime = 0;

  @Prop() exerciseTime = 0;

  @Prop() cooldownTime = 0;

  /**
   * Returns the term and its value as a bare pair, so that both end up as direct children of the
   * list with no wrapper between them.
   */
  private renderRow = (label: string, seconds: number) => [<dt>{label}</dt>, <dd>{approxDurationText(seconds)}</dd>];

  render() {
    const { cooldownTime, exerciseTime, warmupTime } = this;
    return (
      <dl>
        {warmupTime !== 0 && this.renderRow(translate('WARM_UPS'), warmupTime)}
        {this.renderRow(translate('EXERCISE', exerciseTime), exerciseTime)}
        {cooldownTime !== 0 && this.renderRow(translate('COOL_DOWNS'), cooldownTime)}
      </dl>
    );
  }
}
