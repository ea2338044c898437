/*
 * Shows today's steps and distance in one card, then a chart card for each step view. The profile
 * comes from the app store and the step logs from a live read, both landing in state that redraws
 * the component, while today's totals are read from the member stats store during rendering.
 * Listening begins on connecting and ends on disconnecting. A failure of either the logs or the
 * member stats replaces the whole output with a retry.
 */
import { Component, h, State } from '@stencil/core';
import { endOfDay, startOfDay, subDays } from 'date-fns';
import { today } from '../../../../global/clock/clock';
import { PageReads } from '../../../../global/pages/page-reads';
import { distanceUnitKey } from '../../../../global/steps/distances';
import { stepChartTitle } from '../../../../global/steps/step-charts';
import type { StepLogDoc } from '../../../../global/steps/step-log';
import { listenRecentStepLogs } from '../../../../global/steps/step-log-queries';
import { STEP_VIEW_OPTIONS, type StepView } from '../../../../global/steps/step-views';
import { translate } from '../../../../global/translations/translate';
import type { UserProfile } from '../../../../global/user-doc/user-doc';
import { appStore } from '../../../../stores/app-store';
import { listenToMemberStats } from '../../../../stores/follow-member-stats';
import { memberStatsStore } from '../../../../stores/member-stats';

const ICONS = { steps: 'footsteps', distance: 'walk' };

/**
 * The figure stays in place while the store loads and only gains a class.
 */
const renderFigure = (view: StepView, figure: number, caption: string) => (
  <p>
    <ion-icon name={ICONS[view]} aria-hidden="true" />
    <span class={{ 'kv-figure': true, 'is-loading': memberStatsStore.isLoading }}>
      <kv-animate-number number={figure} />
    </span>
    <small>{caption}</small>
  </p>
);

/** Today's steps and distance, and a chart of the last seven days for each. */
@Component({ tag: 'kv-user-step-stats', styleUrl: 'kv-user-step-stats.css' })
export class KvUserStepStats {
  /**
   * Starts as an empty object so that its fields can be read before the store has delivered a
   * profile.
   */
  @State() profile: Partial<UserProfile> = {};
  @State() stepLogs?: StepLogDoc[];

  private reads = new PageReads(this);
  private releaseStore?: () => void;

  /**
   * An element that is moved in the page disconnects and connects again, so whatever is begun here
   * has to be ended in `disconnectedCallback`, or listeners would pile up.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user: { profile } }) => ({ profile }));
    this.reads.forMember(() => this.reads.live('steps', listenRecentStepLogs, (logs) => (this.stepLogs = logs)));
  }

  disconnectedCallback() {
    this.reads.end();
    this.releaseStore?.();
  }

  /**
   * Six days back plus today makes seven whole days: on 10 March the axis runs from the start of 4
   * March to the end of 10 March, as milliseconds. The goal is undefined for distance because the
   * chart leaves out its line only then; a missing step goal becomes 0.
   */
  private renderChart(view: StepView) {
    return (
      <ion-card>
        <ion-item href={`/my-kavora/${view}`} detail lines="none">
          <ion-icon slot="start" name={ICONS[view]} aria-hidden="true" />
          <ion-label>
            <strong>{stepChartTitle(view)}</strong>
            <p>{translate('LAST_SEVEN_DAYS')}</p>
          </ion-label>
        </ion-item>
        <kv-step-chart
          view={view}
          entries={this.stepLogs}
          min={+startOfDay(subDays(today(), 6))}
          max={+endOfDay(today())}
          distanceUnit={this.profile.distanceUnit}
          goal={view === 'steps' ? (this.profile.dailyStepGoal ?? 0) : undefined}
        />
      </ion-card>
    );
  }

  render() {
    // Each failure needs its own retry: the first restarts this component's reads, the second the
    // listener behind the shared store.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (memberStatsStore.hasFailed) return <kv-load-failed onRetry={listenToMemberStats} />;
    // The unit picks an entry of `distanceToday`, so null or undefined has to become a real key
    // first.
    const unit = this.profile.distanceUnit ?? 'miles';
    return [
      <ion-card class="today">
        <h2>{translate('TODAYS_ACTIVITY')}</h2>
        {renderFigure('steps', memberStatsStore.stepsToday, translate('STEPS'))}
        {renderFigure('distance', memberStatsStore.distanceToday[unit], translate(distanceUnitKey(unit)))}
        <kv-donut-element />
      </ion-card>,
      STEP_VIEW_OPTIONS.map((view) => this.renderChart(view)),
    ];
  }
}
