/*
 * Draws summary cards and usage charts for the members it is given. With a `uid` it shows that
 * member's period and all-time cards, for which it listens to step logs and all-time totals
 * itself; without one it shows the group's cards, worked out from `members` alone. A change of
 * `uid` or `dateRange` starts the listeners again, and their answers land in state and cause a new
 * render.
 */
import { Component, Host, h, Prop, State, Watch } from '@stencil/core';
import { toDayKey } from '../../../../../global/clock/days';
import type { ReportDateRange } from '../../../../../global/date-range/date-range';
import { formatDateRangeTitle } from '../../../../../global/date-range/format-date-range';
import { type AllTimeTotals, listenAllTimeTotals } from '../../../../../global/member-reports/all-time-totals';
import {
  type MemberStatsTotals,
  minutesPerActiveMember,
  sumMemberStats,
} from '../../../../../global/member-reports/member-stats-totals';
import type { MemberStats } from '../../../../../global/member-reports/report-figures';
import { PageReads } from '../../../../../global/pages/page-reads';
import { distanceUnitKey, metersToUnit } from '../../../../../global/steps/distances';
import { type StepLogDoc, type StepTotals, sumSteps } from '../../../../../global/steps/step-log';
import { listenStepLogsInRange } from '../../../../../global/steps/step-log-queries';
import { formatNumber } from '../../../../../global/translations/numbers';
import { translate } from '../../../../../global/translations/translate';
import { percentOf, roundToTenth, sumOf } from '../../../../../global/utils/numbers';
import { appStore } from '../../../../../stores/app-store';
import { uiPreferencesStore } from '../../../../../stores/ui-preferences';
import { ReportCard, renderUsageCharts } from '../../../../shared/reports/report-card/report-card';

/** Two cards of figures and two charts, above the report on a group or on one member. */
@Component({
  tag: 'members-usage-report-cards',
  styleUrls: ['members-usage-report-cards.css', '../../../../shared/reports/report-card/report-card.css'],
})
export class MembersUsageReportCards {
  @Prop() dateRange!: ReportDateRange;

  /** With their figures for the period. */
  @Prop() members: Partial<MemberStats>[] = [];

  /** Makes it the report on this one member. A group has the group's cards, however small it is. */
  @Prop() uid?: string;

  /**
   * The member's steps and distance in the period, which come from the step logs and not from
   * `members`. Undefined until the first answer.
   */
  @State() walked?: StepTotals;
  @State() allTime?: AllTimeTotals;
  @State() distanceUnit: string | null | undefined;

  private reads = new PageReads(this);
  private releaseStore?: () => void;

  /**
   * Calls `followMember` itself because the watchers answer only to later changes of the props,
   * not to their first values.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ distanceUnit: user.profile.distanceUnit }));
    this.followMember();
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  /**
   * Runs for a change of either prop. A group leaves at once, since its cards need no reads of
   * their own.
   */
  @Watch('uid')
  @Watch('dateRange')
  followMember() {
    const { uid } = this;
    if (!uid) return;
    // The step logs are asked for by day keys, so the times of day in the range are dropped here.
    const [first, last] = [toDayKey(this.dateRange.startDate), toDayKey(this.dateRange.endDate)];
    this.reads.live<StepLogDoc[]>(
      'steps',
      (answered, failed) => listenStepLogsInRange(first, last, answered, failed, uid),
      (days) => (this.walked = sumSteps(days)),
    );
    // These totals don't depend on the period, but they share this method and so are also asked
    // for again when it changes.
    this.reads.live<AllTimeTotals>(
      'all time',
      (...ears) => listenAllTimeTotals(uid, ...ears),
      (totals) => (this.allTime = totals),
    );
  }

  /**
   * Takes partial totals, so a card can be drawn before its listener has answered: counts, minutes
   * and steps then read 0. Distance is handed over in meters and converted here, for both cards
   * alike.
   */
  private renderSummary(title: string, totals: Partial<AllTimeTotals>) {
    return (
      <kv-user-summary-card
        key={title}
        cardTitle={title}
        activeDays={totals.activeDays ?? 0}
        workoutCount={totals.workoutCount ?? 0}
        minutes={totals.workoutMinutes ?? 0}
        distance={metersToUnit(totals.distanceMeters, this.distanceUnit)}
        distanceUnit={translate(distanceUnitKey(this.distanceUnit))}
        steps={totals.stepCount ?? 0}
      />
    );
  }

  private renderMemberCards({ totalUniqueMemberActiveDays, totalWorkouts }: MemberStatsTotals) {
    const minutes = sumOf(this.members, (member) => member.activeMinutes);
    // A failed read replaces both cards, though part of the numbers may be there, and offers to
    // try again. The charts below stay, as `render` draws them separately.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    const { walked, allTime } = this;
    // The order in the first object matters: `walked` is spread first, so the values from
    // `members` win for any field both have. Distance and steps are not set again and come from
    // `walked`. Minutes keep a tenth for the period but are whole for all time: 12.34 becomes 12.3
    // in the first card and 12 in the second.
    return [
      this.renderSummary(formatDateRangeTitle(this.dateRange), {
        ...walked,
        activeDays: totalUniqueMemberActiveDays,
        workoutCount: totalWorkouts,
        workoutMinutes: roundToTenth(minutes),
      }),
      this.renderSummary(translate('ALL_TIME_STATS'), {
        ...allTime,
        workoutMinutes: Math.round(allTime?.workoutMinutes ?? 0),
      }),
    ];
  }

  render() {
    // Summed once per render, for whichever kind of cards is drawn.
    const totals = sumMemberStats(this.members);
    return (
      // The charts' options hold the text colour, so they are made anew with the scheme.
      <Host class={{ 'kv-portal-cards': true, dark: uiPreferencesStore.prefersDark }}>
        {this.uid ? this.renderMemberCards(totals) : renderGroupCards(totals, this.members.length)}
        {renderUsageCharts(this.members, this.dateRange)}
      </Host>
    );
  }
}

/**
 * The first card measures active members against the whole group, so 3 active out of 12 read as
 * 3/12 and 25%. The second divides by active members only, so those who did nothing don't lower
 * the average, and gives the group's total in whole minutes beneath.
 */
const renderGroupCards = (totals: MemberStatsTotals, memberCount: number) => [
  <ReportCard title={translate('ACTIVE_MEMBERS')}>
    <p class="large kv-figure">
      <kv-animate-number number={totals.activeMemberCount} />/{memberCount}
    </p>
    <p class="kv-quiet">
      <kv-animate-number number={percentOf(totals.activeMemberCount, memberCount)} />% {translate('ENGAGEMENT')}
    </p>
  </ReportCard>,
  <ReportCard title={translate('AVERAGE_MINUTES')}>
    <p class="large kv-figure">
      <kv-animate-number number={minutesPerActiveMember(totals)} />
    </p>
    <p class="kv-quiet">{translate('MINS_PER_ACTIVE_MEMBER')}</p>
    <p class="kv-quiet">
      {formatNumber(Math.round(totals.totalMinutes))} {translate('TOTAL_MINUTES')}
    </p>
  </ReportCard>,
];
