import { Component, Element, h, Prop, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { computeYearStats, type StatsBucket } from '../../../global/statistics/compute-user-stats';
import { categoryLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import { showConfetti } from '../../../global/ui/confetti';
import { closeModal } from '../../../global/ui/modals';
import { appStore } from '../../../stores/app-store';
import { renderIconButton } from '../../shared/page-frames/back-header/back-header';

const renderFact = (icon: string, label: string, value?: string | number) =>
  value ? (
    <li>
      <img src={`/assets/icons/${icon}.svg`} alt="" />
      <strong class="kv-figure">{value.toLocaleString()}</strong>
      <span>{label}</span>
    </li>
  ) : null;

/** What a member achieved in one calendar year. */
@Component({ tag: 'kv-year-in-review-page', styleUrl: 'kv-year-in-review-page.css' })
export class KvYearInReviewPage {
  @Element() el!: HTMLElement;

  /** The year to look back on. */
  @Prop() year!: number;

  @State() yearlyStats?: StatsBucket;
  @State() yearlyStatsUpdating = true;

  componentDidLoad() {
    trackEvent('viewed_year_in_review');
    showConfetti(50);
    this.loadYearlyStats();
  }

  private async loadYearlyStats() {
    try {
      this.yearlyStats = await computeYearStats(this.year);
    } catch (error) {
      console.error('year in review not read', error);
    }
    this.yearlyStatsUpdating = false;
  }

  private renderFacts() {
    if (this.yearlyStatsUpdating)
      return <ion-progress-bar type="indeterminate" aria-label={translate('YEAR_IN_REVIEW')} />;
    if (!this.yearlyStats) return <p role="alert">{translate('THERE_WAS_AN_ERROR')}</p>;
    const { totalSessions, workoutTime, averageDuration, mostPopularWorkoutName, mostPopularType } = this.yearlyStats;
    const streak = appStore.getState()?.user.allTimeStats.workoutStreakWeeks;
    return (
      <ul>
        {renderFact('workouts-blue', translate('WORKOUTS', totalSessions), totalSessions)}
        {renderFact('flame-orange', translate('MINS_WORKED_OUT', Math.round(workoutTime)), Math.round(workoutTime))}
        {renderFact('my-kavora-red', translate('AVERAGE_DURATION'), averageDuration)}
        {renderFact('flame-blue', translate('WEEK_STREAK', streak), streak)}
        {renderFact('workouts-orange', translate('TOP_CATEGORY'), categoryLabel(mostPopularType))}
        {renderFact('walk-sharp-blue', translate('TOP_WORKOUT'), mostPopularWorkoutName)}
      </ul>
    );
  }

  render() {
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <ion-buttons slot="end">
            {renderIconButton('close', translate('CLOSE'), () => closeModal(this.el))}
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <h1>
          <span class="year">{this.year}</span> {translate('YEAR_IN_REVIEW')}
        </h1>
        {this.renderFacts()}
      </ion-content>,
    ];
  }
}
