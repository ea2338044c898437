/*
 * Draws one stored day of steps as a list row with icon, date, step count and miles, or a skeleton
 * row while there is no log, so that a list can be laid out before its data arrives.
 */
import { Component, h, Prop } from '@stencil/core';
import { parseDayStart } from '../../../../global/clock/days';
import { INTEGRATION_DISPLAY_NAMES } from '../../../../global/integrations/integrations';
import type { StepLogDoc } from '../../../../global/steps/step-log';
import { formatDate } from '../../../../global/translations/dates';
import { formatNumber } from '../../../../global/translations/numbers';
import { translate } from '../../../../global/translations/translate';
import { countable, roundToTenth } from '../../../../global/utils/numbers';

/**
 * Divides the stored meters, so 4000 meters show as 2.5 miles. An exact mile is about 1609 meters,
 * so the distances come out slightly high.
 */
const ROUGH_METERS_PER_MILE = 1600;

const renderFigure = (figure: number, caption: string) => (
  <span slot="end">
    <span class="kv-figure">{formatNumber(figure)}</span>
    <small>{caption}</small>
  </span>
);

/** One day of steps, with the service that counted them. */
@Component({ tag: 'kv-step-log-item', styleUrl: 'kv-step-log-item.css' })
export class KvStepLogItem {
  /** Without one the row is a placeholder. */
  @Prop() log?: StepLogDoc;

  /** The line under the last row has the full width. */
  @Prop() lastItem = false;

  render() {
    const lines = this.lastItem ? 'full' : 'inset';
    // The skeleton is hidden from screen readers, as it has nothing to say.
    if (!this.log) {
      return (
        <ion-item lines={lines} aria-hidden="true">
          <ion-skeleton-text slot="start" animated />
          <ion-label>
            <ion-skeleton-text animated />
            <ion-skeleton-text animated />
          </ion-label>
        </ion-item>
      );
    }
    const { source, stepDay, stepCount, distanceMeters } = this.log;
    // A source without a display name gets the general footsteps icon, and no picture is requested
    // for it.
    const service = INTEGRATION_DISPLAY_NAMES[source];
    return (
      <ion-item lines={lines}>
        {service ? (
          <img slot="start" src={`/assets/img/apps/${source}-icon.svg`} alt={service} />
        ) : (
          <ion-icon slot="start" name="footsteps" aria-hidden="true" />
        )}
        <ion-label>{formatDate(parseDayStart(stepDay), 'MMM do')}</ion-label>
        {renderFigure(countable(stepCount), translate('STEPS'))}
        {renderFigure(roundToTenth(countable(distanceMeters) / ROUGH_METERS_PER_MILE), translate('DISTANCE_IN_MILES'))}
      </ion-item>
    );
  }
}
