/*
 * Shows steps or distance for one week, month or year as a chart, two figures and a list. The
 * segments, the arrows, the change of day and the first load all go through show(), which sets the
 * period, empties the old steps and starts a listener for the new ones. An undefined steps field
 * is thus the sign of loading for the whole page. A manual sync runs for the period on screen and
 * hands nothing back here, so new figures have to come through the listener.
 */
import { Capacitor } from '@capacitor/core';
import { Component, h, Prop, State } from '@stencil/core';
import { isSameYear, isWithinInterval } from 'date-fns';
import { onDayChange, today } from '../../../global/clock/clock';
import { parseDayStart } from '../../../global/clock/days';
import { PageReads } from '../../../global/pages/page-reads';
import { goTo } from '../../../global/routing/go-to';
import {
  stepChartColor,
  stepChartTitle,
  stepChartUnitLabel,
  stepChartValue,
  stepRangeLabel,
  stepTotalLabel,
} from '../../../global/steps/step-charts';
import type { StepEntry } from '../../../global/steps/step-log';
import {
  listenPeriodSteps,
  type PeriodSteps,
  type StepPeriod,
  shiftStepPeriod,
  stepFigures,
  stepPeriod,
} from '../../../global/steps/step-periods';
import type { StepSegment, StepView } from '../../../global/steps/step-views';
import { syncSteps } from '../../../global/steps/sync-steps';
import { formatDate } from '../../../global/translations/dates';
import { formatNumber } from '../../../global/translations/numbers';
import { translate } from '../../../global/translations/translate';
import { presentActionSheet } from '../../../global/ui/action-sheet';
import { appStore } from '../../../stores/app-store';
import { healthIntegrationsStore } from '../../../stores/health-integrations';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { PeriodHeader } from '../../shared/progress/period-header/period-header';

/** The member's steps or distance by week, month or year. */
@Component({
  tag: 'kv-step-detail-page',
  styleUrls: ['kv-step-detail-page.css', '../../shared/progress/period-header/period-header.css'],
})
export class KvStepDetailPage {
  /** What the page measures. */
  @Prop() viewOption: StepView = 'steps';

  @State() distanceUnit: string | null | undefined;
  @State() stepSource: string | null | undefined;
  @State() period = stepPeriod('week', today());
  /** Nothing while the period loads. */
  @State() steps?: PeriodSteps;
  @State() isSyncing = false;

  private reads = new PageReads(this);
  private releaseStore?: () => void;
  private stopWaitingForMidnight?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({
      distanceUnit: user.profile.distanceUnit,
      stepSource: user.account.stepSource,
    }));
    // The period is read when the callback runs, so a later call shows the period chosen by then
    // and not the first week.
    this.reads.forMember(() => this.show(this.period));
    let day = today();
    this.stopWaitingForMidnight = onDayChange(() => {
      // Whoever has gone to another period is left there.
      if (isWithinInterval(day, this.period)) this.show(stepPeriod(this.period.segment, today()));
      // Moved on after the test, which needs the old day. Say the shown week ends on Sunday: at
      // midnight Sunday still lies inside it, so the page goes on to Monday's week. Had Monday
      // been tested, it would have fallen outside and the page would have stayed behind.
      day = today();
    });
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
    this.stopWaitingForMidnight?.();
  }

  private show(period: StepPeriod) {
    this.period = period;
    // The old period's numbers must not stand under the new label while the listener has yet to
    // answer.
    this.steps = undefined;
    this.reads.live<PeriodSteps>(
      'steps',
      (...ears) => listenPeriodSteps(period, ...ears),
      (steps) => (this.steps = steps),
    );
  }

  private get label() {
    return stepRangeLabel(this.period.start, this.period.end, this.period.segment);
  }

  /** Weeks and months are named without their year. */
  private get otherYear() {
    // The end of the period decides. A week from 30 December 2024 to 5 January 2025 gets no note
    // when seen in 2025, and gets 2025 when seen in 2026.
    const { segment, end } = this.period;
    return segment === 'year' || isSameYear(end, today()) ? undefined : formatDate(end, 'yyyy');
  }

  private sync = async () => {
    // The button on the page and the action sheet both lead here; a call during a running sync is
    // dropped.
    if (this.isSyncing) return;
    this.isSyncing = true;
    await syncSteps(this.stepSource, this.period);
    this.isSyncing = false;
  };

  private offerSync = async () => {
    // Kept in a constant, so that the choice between syncing and the settings matches the text of
    // the sheet, even if the store changes while it is open.
    const { stepSource } = this;
    const text = stepSource ? `${translate('STEPS')} ${this.label}` : translate('CHOOSE_STEP_SOURCE');
    const isWanted = await presentActionSheet<boolean>({
      header: translate('START_MANUAL_SYNC'),
      cssClass: 'left-align',
      buttons: [
        { text, icon: 'footsteps', data: true },
        { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
      ],
    });
    if (isWanted) await (stepSource ? this.sync() : goTo('/settings', 'back'));
  };

  /**
   * A new segment is built from the period's own anchor and not from today, so whoever looks at an
   * earlier month and switches to weeks is not thrown back to the present.
   */
  private renderSegments() {
    const labels = { week: translate('WEEK', 1), month: translate('MONTH', 1), year: translate('YEAR', 1) };
    return (
      <ion-segment
        mode="ios"
        value={this.period.segment}
        onIonChange={({ detail }) => this.show(stepPeriod(detail.value as StepSegment, this.period.anchor))}
      >
        {Object.entries(labels).map(([segment, label]) => (
          <ion-segment-button mode="ios" value={segment}>
            {label}
          </ion-segment-button>
        ))}
      </ion-segment>
    );
  }

  private renderChart() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    const { viewOption: view, period, steps, distanceUnit } = this;
    // While the steps load, the figures are worked out from an empty list; the is-loading class
    // marks them as not yet real.
    const { total, dailyAverage } = stepFigures(view, steps?.days ?? [], distanceUnit);
    const renderFigure = (figure: number, caption: string) => (
      <p>
        <span class={{ 'kv-figure': true, 'is-loading': !steps }} style={{ color: stepChartColor(view) }}>
          <kv-animate-number number={figure} />
        </span>
        <small>{caption}</small>
      </p>
    );
    // The bar rests only when the steps are there and no sync is running.
    const idle = !!steps && !this.isSyncing;
    return [
      <ion-progress-bar class={{ idle }} type={idle ? 'determinate' : 'indeterminate'} aria-label={this.label} />,
      <kv-step-chart
        view={view}
        entries={steps?.entries}
        segment={period.segment}
        min={+period.start}
        max={+period.end}
        distanceUnit={distanceUnit}
      />,
      <div class="figures">
        {renderFigure(dailyAverage, translate('DAILY_AVERAGE'))}
        {renderFigure(total, stepTotalLabel(view))}
      </div>,
    ];
  }

  private renderEntry(entry: StepEntry, isLast: boolean) {
    const { viewOption: view, distanceUnit } = this;
    const isYear = this.period.segment === 'year';
    // In a browser a row can be tapped only with fitbit as the source; in the native app the
    // source does not matter. The rows of a year stand for months and can't be tapped.
    const canSync = !isYear && (this.stepSource === 'fitbit' || Capacitor.isNativePlatform());
    return (
      <ion-item
        key={entry.stepDay}
        lines={isLast ? 'none' : 'inset'}
        button={canSync}
        detail={false}
        onClick={() => canSync && this.offerSync()}
      >
        <div class="entry">
          <span>{formatDate(parseDayStart(entry.stepDay), isYear ? 'LLLL' : 'EEEE, MMMM do')}</span>
          <span class="amount">
            <span class="kv-figure">{formatNumber(stepChartValue(view, entry, distanceUnit))}</span>{' '}
            <small>{stepChartUnitLabel(view, distanceUnit)}</small>
          </span>
        </div>
      </ion-item>
    );
  }

  render() {
    // Empty while loading as well as for a period without entries; the data section is left out in
    // both cases.
    const entries = this.steps?.entries ?? [];
    // Returns a handler that takes the period shown at the tap, so repeated taps go one period
    // further each time.
    const shift = (by: number) => () => this.show(shiftStepPeriod(this.period, by));
    return [
      <ion-header>{renderBackToolbar(stepChartTitle(this.viewOption), '/my-kavora')}</ion-header>,
      <ion-content>
        <div class="period">
          {this.renderSegments()}
          <ion-card key="chart" class="chart">
            <PeriodHeader title={this.label} note={this.otherYear} previous={shift(-1)} next={shift(1)} />
            {this.renderChart()}
          </ion-card>
          <kv-last-synced />
          {(this.stepSource === 'fitbit' || healthIntegrationsStore.hasHealthSyncIntegrations) && (
            <ion-button fill="outline" size="small" onClick={this.sync}>
              <ion-icon slot="start" name="sync" aria-hidden="true" />
              {translate('START_MANUAL_SYNC')}
            </ion-button>
          )}
          {entries.length > 0 && [
            <h2 class="kv-section-title">{translate('DATA')}</h2>,
            <ion-card key="entries" class="entries">
              {entries.map((entry) => this.renderEntry(entry, entry === entries.at(-1)))}
            </ion-card>,
          ]}
        </div>
      </ion-content>,
    ];
  }
}
