/*
 * Draws today's card from totals that memberStatsStore already holds, so it starts no read of its
 * own. The goals and the step source come from the app store while the card is connected, and
 * dayColumns joins them with the totals. It divides the weekly minutes goal by 7: with a goal of
 * 140, the ring's maximum is 20 minutes.
 */
import { Component, h, Prop, State } from '@stencil/core';
import type { CardColor } from '../../../../global/goals/step-goal';
import { translate } from '../../../../global/translations/translate';
import { appStore } from '../../../../stores/app-store';
import { memberStatsStore } from '../../../../stores/member-stats';
import { dayColumns, type GoalOwner, ProgressCard, selectGoalOwner } from '../progress-card/progress-card';

/** Today's minutes, distance and steps against a day's share of the member's goals. */
@Component({ tag: 'kv-progress-today', styleUrl: '../progress-card/progress-card.css' })
export class KvProgressToday {
  @Prop() cardColor: CardColor = 'kv-card-dark';

  /** The card stands on the home page, from where it leads to the member's progress. */
  @Prop() routingFromHomePage = false;

  @State() profile: GoalOwner['profile'] = {};
  @State() stepSource: GoalOwner['stepSource'];

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, selectGoalOwner);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    const { workoutMinutesToday: minutes, stepsToday: steps, distanceToday } = memberStatsStore;
    // The store keeps the distance once for each unit, so nothing is converted here. A profile
    // without a unit, as before the store has filled it, reads the miles.
    const distance = distanceToday[this.profile.distanceUnit ?? 'miles'];
    return (
      <ProgressCard
        heading={translate('TODAYS_ACTIVITY')}
        color={this.cardColor}
        leadsOn={this.routingFromHomePage}
        isLoading={memberStatsStore.isLoading}
        columns={dayColumns({ minutes, distance, steps }, this)}
      />
    );
  }
}
