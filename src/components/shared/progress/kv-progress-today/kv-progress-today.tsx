import { Component, h, Prop, State } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { distanceUnitKey } from '../../../../global/utils/distances';
import { appStore } from '../../../../stores/app-store';
import { memberStatsStore } from '../../../../stores/member-stats';
import { minutesColumn, ProgressCard, selectGoals } from '../progress-card/progress-card';

/** Today's minutes, distance and steps against a day's share of the member's goals. */
@Component({ tag: 'kv-progress-today', styleUrl: '../progress-card/progress-card.css' })
export class KvProgressToday {
  /** The card stands on the home page, from where it leads to the member's progress. */
  @Prop() routingFromHomePage = false;

  @State() dailyStepGoal = 0;
  @State() workoutMinutesGoal = 0;
  @State() stepSource: string | null | undefined;
  @State() distanceUnit: 'miles' | 'kilometers' = 'miles';

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => {
      const { dailyStepGoal, workoutMinutesGoal, stepSource } = selectGoals(state);
      const distanceUnit = state.user.profile.distanceUnit ?? 'miles';
      return { dailyStepGoal, workoutMinutesGoal, stepSource, distanceUnit };
    });
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    const { workoutMinutesToday, stepsToday, distanceToday } = memberStatsStore;
    // Distance has no goal of its own.
    const ring = { value: stepsToday, maxValue: this.dailyStepGoal };
    return (
      <ProgressCard
        heading={translate('TODAYS_ACTIVITY')}
        leadsOn={this.routingFromHomePage}
        columns={[
          minutesColumn(workoutMinutesToday, this.workoutMinutesGoal / 7),
          {
            icon: 'walk-sharp-orange',
            caption: translate(distanceUnitKey(this.distanceUnit)),
            figure: distanceToday[this.distanceUnit],
            ring,
          },
          { icon: 'steps-orange', caption: translate('STEPS'), figure: this.stepSource ? stepsToday : undefined, ring },
        ]}
      />
    );
  }
}
