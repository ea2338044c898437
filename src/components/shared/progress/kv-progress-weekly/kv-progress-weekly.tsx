import { Component, h, Prop, State } from '@stencil/core';
import { endOfWeek, startOfWeek } from 'date-fns';
import { today } from '../../../../global/clock/clock';
import { getMemberStatsInRange } from '../../../../global/statistics/member-stats';
import { translate } from '../../../../global/translations/translate';
import { appStore } from '../../../../stores/app-store';
import { memberStatsStore } from '../../../../stores/member-stats';
import { minutesColumn, ProgressCard, selectGoals } from '../progress-card/progress-card';

/** This week's minutes, workouts and steps against the member's goals. */
@Component({ tag: 'kv-progress-weekly', styleUrl: '../progress-card/progress-card.css' })
export class KvProgressWeekly {
  /** The card stands on the home page, from where it leads to the member's progress. */
  @Prop() routingFromHomePage = false;

  @State() weeklyGoal = 0;
  @State() dailyStepGoal = 0;
  @State() workoutMinutesGoal = 0;
  @State() stepSource: string | null | undefined;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, selectGoals);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    const { weeklyGoal, workoutMinutesGoal } = this;
    const week = getMemberStatsInRange(memberStatsStore.memberStats, startOfWeek(today()), endOfWeek(today()));
    const averageSteps = this.stepSource ? week.dailyAverageSteps : undefined;
    return (
      <ProgressCard
        heading={translate('WEEKLY_PROGRESS')}
        leadsOn={this.routingFromHomePage}
        columns={[
          { ...minutesColumn(week.workoutMinutes, workoutMinutesGoal), outOf: workoutMinutesGoal },
          {
            icon: 'flame-orange',
            caption: translate('WORKOUTS', 2),
            figure: week.workoutCount,
            outOf: weeklyGoal,
            ring: { value: week.workoutCount, maxValue: weeklyGoal },
          },
          {
            icon: 'steps-orange',
            caption: translate('DAILY_AVERAGE'),
            figure: averageSteps,
            ring: { value: averageSteps ?? 0, maxValue: this.dailyStepGoal },
          },
        ]}
      />
    );
  }
}
