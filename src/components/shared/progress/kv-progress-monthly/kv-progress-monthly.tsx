import { Component, h, Prop } from '@stencil/core';
import { endOfMonth, isSameYear, startOfMonth } from 'date-fns';
import { today } from '../../../../global/clock/clock';
import { parseDayStart } from '../../../../global/clock/days';
import type { CardColor } from '../../../../global/goals/step-goal';
import { getMemberStatsInRange } from '../../../../global/statistics/activity-totals';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { memberStatsStore } from '../../../../stores/member-stats';
import { minutesColumn, ProgressCard } from '../progress-card/progress-card';

/** A month's minutes, workouts and steps. */
@Component({ tag: 'kv-progress-monthly', styleUrl: '../progress-card/progress-card.css' })
export class KvProgressMonthly {
  @Prop() cardColor: CardColor = 'kv-card-dark';

  /** The card stands on the home page, from where it leads to the member's progress. */
  @Prop() routingFromHomePage = false;

  /** The month as "yyyy-MM"; without one it is this month. */
  @Prop() monthYearKey?: string;

  /** The first moment that counts, in place of the month's own. */
  @Prop() startOfMonth?: Date;

  /** The last moment that counts, in place of the month's own. */
  @Prop() endOfMonth?: Date;

  render() {
    const day = parseDayStart(this.monthYearKey && `${this.monthYearKey}-01`) ?? today();
    const start = this.startOfMonth ?? startOfMonth(day);
    const month = getMemberStatsInRange(memberStatsStore.memberStats, start, this.endOfMonth ?? endOfMonth(day));
    return (
      <ProgressCard
        heading={`${formatDate(start, isSameYear(start, today()) ? 'LLLL' : 'LLLL yyyy')} ${translate('STATS')}`}
        color={this.cardColor}
        leadsOn={this.routingFromHomePage}
        isLoading={memberStatsStore.isLoading}
        columns={[
          minutesColumn(month.workoutMinutes),
          { icon: 'flame-orange', caption: translate('WORKOUTS', 2), figure: month.workoutCount },
          { icon: 'steps-orange', caption: translate('STEPS'), figure: Math.round(month.stepCount) },
        ]}
      />
    );
  }
}
