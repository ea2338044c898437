import { Component, h, Prop } from '@stencil/core';
import { formatNumber } from '../../../../global/translations/numbers';
import { translate } from '../../../../global/translations/translate';
import { countable, roundToTenth } from '../../../../global/utils/numbers';
import { logDisplayName, logTimeText } from '../../../../global/workout-logs/log-content';
import type { WorkoutLog } from '../../../../global/workout-logs/workout-log';
import { renderLogPicture } from '../log-picture/log-picture';

const renderFigure = (name: string, value: number, unit: string) => (
  <span class={name}>
    <span class="kv-figure">{formatNumber(value)}</span> <small>{unit}</small>
  </span>
);

function renderFigures(log: WorkoutLog) {
  const calories = log.category === 'meditation' ? 0 : Math.round(countable(log.calories));
  const minutes = roundToTenth(countable(log.minutesCompleted));
  return (
    <div class="figures">
      {calories !== 0 && renderFigure('calories', calories, translate('CALORIE', calories))}
      {renderFigure('minutes', minutes, translate('MINUTE', minutes))}
    </div>
  );
}

/** One log in a list: the member's own, and in the organisation's report on a member. */
@Component({ tag: 'kv-workout-log-item', styleUrl: 'kv-workout-log-item.css' })
export class KvWorkoutLogItem {
  /** Without one the row is a placeholder. */
  @Prop() log?: WorkoutLog | null;

  /** The last row of a list has no line under it. */
  @Prop() lastItem = false;

  /** The list listens for a tap on the row, so the keyboard must be able to make one. */
  @Prop() tappable = false;

  render() {
    const { log } = this;
    const lines = this.lastItem ? 'none' : 'inset';
    if (!log) {
      return (
        <ion-item key="placeholder" lines={lines} aria-hidden="true">
          <div slot="start" class="picture">
            <ion-skeleton-text animated />
          </div>
          <div class="words">
            <ion-skeleton-text class="name" animated />
            <ion-skeleton-text class="time" animated />
          </div>
        </ion-item>
      );
    }
    return (
      <ion-item key="log" lines={lines} button={this.tappable} detail={false}>
        <div slot="start" class="picture">
          {renderLogPicture(log)}
        </div>
        <div class="log">
          <div class="words">
            <strong class="name">{logDisplayName(log)}</strong>
            <small class="time">{logTimeText(log)}</small>
            {log.note && <p class="note">{log.note}</p>}
          </div>
          {renderFigures(log)}
        </div>
      </ion-item>
    );
  }
}
