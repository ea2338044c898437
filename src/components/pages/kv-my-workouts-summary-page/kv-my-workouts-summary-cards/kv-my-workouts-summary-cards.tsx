/*
 * Turns the figures of a period into a summary card and the usage charts below it. The page hands
 * in the date range, the member's figures and the distance walked; the unit for that distance
 * comes from the member's profile in the app store. The component loads nothing itself, and new
 * props simply draw it again.
 */
import { Component, Host, h, Prop, State } from '@stencil/core';
import type { ReportDateRange } from '../../../../global/date-range/date-range';
import { sumMemberStats } from '../../../../global/member-reports/member-stats-totals';
import type { MemberStats } from '../../../../global/member-reports/report-figures';
import { distanceUnitKey, metersToUnit } from '../../../../global/steps/distances';
import type { StepTotals } from '../../../../global/steps/step-log';
import { translate } from '../../../../global/translations/translate';
import { sumOf } from '../../../../global/utils/numbers';
import { appStore } from '../../../../stores/app-store';
import { uiPreferencesStore } from '../../../../stores/ui-preferences';
import { renderUsageCharts } from '../../../shared/reports/report-card/report-card';

/** The figures and the two charts above the summary's logs. */
@Component({
  tag: 'kv-my-workouts-summary-cards',
  styleUrls: ['kv-my-workouts-summary-cards.css', '../../../shared/reports/report-card/report-card.css'],
})
export class KvMyWorkoutsSummaryCards {
  @Prop() dateRange!: ReportDateRange;

  /** The one member, with the figures of their logs. */
  @Prop() members: Partial<MemberStats>[] = [];

  /** What the member walked in the period. */
  @Prop() walked!: StepTotals;

  /**
   * Null or undefined where the profile names no unit; both helpers that take it are given it as
   * it is.
   */
  @State() distanceUnit: string | null | undefined;

  private releaseStore?: () => void;

  /**
   * The unit follows the profile for as long as the element is connected, and is released with it.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ distanceUnit: user.profile.distanceUnit }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Minutes are added up before they are rounded, so fractions aren't lost one by one. The
   * distance and its label are derived from the same unit and must stay so, or the number would
   * stand beside the wrong word.
   */
  render() {
    const { totalUniqueMemberActiveDays, totalWorkouts } = sumMemberStats(this.members);
    return (
      // The charts' options hold the text colour, so they are made anew with the scheme.
      <Host class={{ dark: uiPreferencesStore.prefersDark }}>
        <kv-user-summary-card
          cardTitle={translate('MY_WORKOUTS_SUMMARY')}
          activeDays={totalUniqueMemberActiveDays}
          workoutCount={totalWorkouts}
          minutes={Math.round(sumOf(this.members, (member) => member.activeMinutes))}
          distance={metersToUnit(this.walked.distanceMeters, this.distanceUnit)}
          distanceUnit={translate(distanceUnitKey(this.distanceUnit))}
          steps={this.walked.stepCount}
        />
        {renderUsageCharts(this.members, this.dateRange)}
      </Host>
    );
  }
}
