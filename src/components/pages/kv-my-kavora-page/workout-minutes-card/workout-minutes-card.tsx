/*
 * Draws a card with two rows, workout minutes and steps, each with the month's figure over the
 * all-time one. The month may be missing, and its figures then pass through the same helpers as
 * the others. The steps row depends on a step source and otherwise leads to the settings.
 */
import { Component, h, Prop } from '@stencil/core';
import type { MonthlyStatsDoc } from '../../../../global/statistics/member-months';
import { formatNumber } from '../../../../global/translations/numbers';
import { translate } from '../../../../global/translations/translate';
import type { AllTimeStats } from '../../../../global/user-doc/user-doc';
import { countable, sumOf } from '../../../../global/utils/numbers';
import { uiPreferencesStore } from '../../../../stores/ui-preferences';

/**
 * `countable` goes first, because rounding undefined would give NaN.
 */
const whole = (figure?: number) => formatNumber(Math.round(countable(figure)));

/** A month's minutes and steps over those of all time. */
@Component({ tag: 'workout-minutes-card' })
export class WorkoutMinutesCard {
  @Prop() allTimeStats!: AllTimeStats;

  @Prop() monthlyStats?: MonthlyStatsDoc;

  /** Without one the card offers to choose one. */
  @Prop() stepSource?: string;

  private renderSteps() {
    const icon = <ion-icon slot="start" name="footsteps" aria-hidden="true" />;
    if (!this.stepSource) {
      return (
        <ion-item lines="none" href="/settings">
          {icon}
          <ion-label> -- </ion-label>
          <ion-chip slot="end" outline>
            {translate('CHOOSE_STEP_SOURCE')}
          </ion-chip>
        </ion-item>
      );
    }
    // Switches the hub's segment through the shared store instead of opening a page, so it takes
    // effect where that segment is drawn.
    return (
      <ion-item lines="none" button onClick={() => (uiPreferencesStore.activeSegment = 'steps')}>
        {icon}
        <ion-label>
          <strong>{whole(this.monthlyStats?.stepCountTotal)}</strong> {translate('STEPS')}
          <p>{`${whole(this.allTimeStats.stepCountTotal)} ${translate('ALL_TIME')} ${translate('STEPS')}`}</p>
        </ion-label>
      </ion-item>
    );
  }

  render() {
    // Rounding waits until the sum is made: logs of 12.4 and 20.3 minutes show as 33, where
    // rounding them singly would give 32.
    const minutes = sumOf(Object.values(this.monthlyStats?.workoutLogs ?? {}), (log) => log.minutesCompleted);
    return (
      <ion-card>
        <ion-item href="/my-kavora/workouts-summary">
          <ion-icon slot="start" src="/assets/icons/flame.svg" aria-hidden="true" />
          <ion-label>
            <strong>{whole(minutes)}</strong> {translate('WORKOUT_MINUTES')}
            <p>{`${whole(this.allTimeStats.totalWorkoutTime)} ${translate('ALL_TIME_WORKOUT_MINUTES')}`}</p>
          </ion-label>
        </ion-item>
        {this.renderSteps()}
      </ion-card>
    );
  }
}
