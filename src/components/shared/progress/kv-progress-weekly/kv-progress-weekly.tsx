/*
 * Shows one week's totals beside the member's goals and lets a tap on a column change its goal.
 * The week's bounds are worked out on each render from selectedDate or today, and the totals for
 * them are taken from the statistics in memberStatsStore. Goals, step source and the isVirginPulse
 * flag come from the app store. The columns' taps only work where routingFromHomePage is false,
 * because otherwise the card as a whole leads on.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { endOfWeek, startOfWeek } from 'date-fns';
import { today } from '../../../../global/clock/clock';
import { formatDateRangeLabel } from '../../../../global/date-range/format-date-range';
import { showMinutesGoalPrompt } from '../../../../global/goals/minutes-goal';
import { type CardColor, editDailyStepGoal } from '../../../../global/goals/step-goal';
import { showWeeklyGoalPicker } from '../../../../global/goals/weekly-goal';
import { type ActivityTotals, getMemberStatsInRange } from '../../../../global/statistics/activity-totals';
import { translate } from '../../../../global/translations/translate';
import { appStore } from '../../../../stores/app-store';
import { memberStatsStore } from '../../../../stores/member-stats';
import {
  DEFAULT_GOALS,
  type GoalOwner,
  minutesColumn,
  ProgressCard,
  type ProgressColumn,
  selectGoalOwner,
} from '../progress-card/progress-card';

/** A week's minutes, workouts and steps against the member's goals, which a tap changes. */
@Component({ tag: 'kv-progress-weekly', styleUrl: '../progress-card/progress-card.css' })
export class KvProgressWeekly {
  @Prop() cardColor: CardColor = 'kv-card-dark';

  /** The card stands on the home page, from where it leads to the member's progress. */
  @Prop() routingFromHomePage = false;

  /** A day of the week to show; without one it is this week. */
  @Prop() selectedDate?: Date;

  @State() profile: GoalOwner['profile'] = {};
  @State() stepSource: GoalOwner['stepSource'];
  @State() isVirginPulse = false;

  private releaseStore?: () => void;

  connectedCallback() {
    // Adds one field to the shared selection. The flag changes nothing in the drawing and is only
    // handed to the minutes prompt.
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      ...selectGoalOwner(state),
      isVirginPulse: state.user.entitlements?.allowPremium?.source === 'virgin-pulse',
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private columnsOf({ workoutMinutes, workoutCount, dailyAverageSteps }: ActivityTotals): ProgressColumn[] {
    const { profile, stepSource } = this;
    const minutesGoal = profile.workoutMinutesGoal ?? DEFAULT_GOALS.workoutMinutesGoal;
    // A stored 0 counts as no goal here, so the default takes its place.
    const weeklyGoal = profile.weeklyGoal || DEFAULT_GOALS.weeklyGoal;
    const stepGoal = profile.dailyStepGoal ?? DEFAULT_GOALS.dailyStepGoal;
    // Without a step source the average is withheld: the card then writes two dashes and a caution
    // in place of a 0, while the ring gets 0.
    const averageSteps = stepSource ? dailyAverageSteps : undefined;
    // The minutes column brings no outOf, so it is added here. With 90.4 minutes and a goal of 150
    // it reads 90/150, and the ring is 90 of 150.
    return [
      {
        ...minutesColumn(workoutMinutes, minutesGoal),
        outOf: minutesGoal,
        editGoal: () => showMinutesGoalPrompt(minutesGoal, this.isVirginPulse),
      },
      {
        icon: 'flame-orange',
        caption: translate('WORKOUTS', 2),
        figure: workoutCount,
        outOf: weeklyGoal,
        ring: { value: workoutCount, maxValue: weeklyGoal },
        editGoal: () => showWeeklyGoalPicker(weeklyGoal),
      },
      {
        icon: 'steps-orange',
        caption: translate('DAILY_AVERAGE'),
        figure: averageSteps,
        ring: { value: averageSteps ?? 0, maxValue: stepGoal },
        // The goal passed on is the one shown, default included, so the editor is given the same
        // number that the ring uses.
        editGoal: () => editDailyStepGoal(stepSource, stepGoal),
      },
    ];
  }

  render() {
    const day = this.selectedDate ?? today();
    // Unless other date-fns defaults are set, a week runs from Sunday 00:00 to the last
    // millisecond of Saturday. A Wednesday therefore gives the Sunday before it and the Saturday
    // after it.
    const [start, end] = [startOfWeek(day), endOfWeek(day)];
    return (
      <ProgressCard
        heading={translate('WEEKLY_PROGRESS')}
        note={formatDateRangeLabel(start, end)}
        color={this.cardColor}
        leadsOn={this.routingFromHomePage}
        isLoading={memberStatsStore.isLoading}
        columns={this.columnsOf(getMemberStatsInRange(memberStatsStore.memberStats, start, end))}
      />
    );
  }
}
