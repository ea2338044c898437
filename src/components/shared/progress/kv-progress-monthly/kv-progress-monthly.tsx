import { Component, h, Prop } from '@stencil/core';
import { getMemberStatsInRange } from '../../../../global/statistics/member-stats';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { memberStatsStore } from '../../../../stores/member-stats';
import { minutesColumn, ProgressCard } from '../progress-card/progress-card';

/** A month's minutes, workouts and steps. */
@Component({ tag: 'kv-progress-monthly', styleUrl: '../progress-card/progress-card.css' })
export class KvProgressMonthly {
  /** The card stands on the home page, from where it leads to the member's progress. */
  @Prop() routingFromHomePage = false;

  /** The first moment that counts. */
  @Prop() startOfMonth!: Date;

  /** The last moment that counts. */
  @Prop() endOfMonth!: Date;

  render() {
    const month = getMemberStatsInRange(memberStatsStore.memberStats, this.startOfMonth, this.endOfMonth);
    return (
      <ProgressCard
        heading={`${formatDate(this.startOfMonth, 'LLLL')} ${translate('STATS')}`}
        leadsOn={this.routingFromHomePage}
        columns={[
          minutesColumn(month.workoutMinutes),
          { icon: 'flame-orange', caption: translate('WORKOUTS', 2), figure: month.workoutCount },
          { icon: 'steps-orange', caption: translate('STEPS'), figure: Math.round(month.stepCount) },
        ]}
      />
    );
  }
}
