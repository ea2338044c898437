/*
 * Lists a member's figures in a titled report card, one row for each, through a shared row helper.
 * Nothing is summed, rounded or converted here, so the parent must pass figures that are ready to
 * show.
 */
import { Component, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { ReportCard } from '../report-card/report-card';

/**
 * The icon may be the name of an Ionicon or the path of an SVG, since ion-icon's icon property
 * takes both.
 */
const renderRow = (icon: string, label: string, figure: number) => (
  <div class="row">
    <ion-icon icon={icon} aria-hidden="true" />
    <span class="label">{label}</span>
    <kv-animate-number class="kv-figure" number={figure} />
  </div>
);

/** One member's five figures, each shown as it is given. */
@Component({ tag: 'kv-user-summary-card', styleUrls: ['kv-user-summary-card.css', '../report-card/report-card.css'] })
export class KvUserSummaryCard {
  @Prop() cardTitle?: string;
  @Prop() activeDays = 0;
  @Prop() workoutCount = 0;
  @Prop() minutes = 0;
  @Prop() distance = 0;
  @Prop() steps = 0;

  /** The unit's name as members read it. */
  @Prop() distanceUnit?: string;

  /**
   * The unit is mere text in the label, so the distance must already be measured in it. The 2
   * given to two of the labels is fixed and doesn't follow the figure.
   */
  render() {
    return (
      <ReportCard title={this.cardTitle}>
        <div class="rows">
          {renderRow('today-outline', translate('ACTIVE_DAYS'), this.activeDays)}
          {renderRow('/assets/icons/flame.svg', translate('WORKOUTS', 2), this.workoutCount)}
          {renderRow('/assets/icons/workouts.svg', translate('MINUTES', 2), this.minutes)}
          {renderRow('walk', `${translate('DISTANCE')} (${this.distanceUnit})`, this.distance)}
          {renderRow('footsteps', translate('STEPS'), this.steps)}
        </div>
      </ReportCard>
    );
  }
}
