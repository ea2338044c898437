/*
 * Draws one chosen day's minutes, distance and steps in the shared card. The step log is read
 * once, while the workout logs stay listened to, so the minutes can still change after the first
 * drawing. Both results land in state fields that render combines with the goals and step source
 * taken from the app store. Connecting starts the store subscription and the loading, a new
 * selectedDate loads again, and disconnecting ends both.
 */
import { Component, h, Prop, State, Watch } from '@stencil/core';
import { PageReads } from '../../../../global/pages/page-reads';
import { metersToUnit } from '../../../../global/steps/distances';
import type { StepTotals } from '../../../../global/steps/step-log';
import { getStepLogForDay } from '../../../../global/steps/step-log-queries';
import { formatDate } from '../../../../global/translations/dates';
import { countable, sumOf } from '../../../../global/utils/numbers';
import { creditedMinutes, type WorkoutLog } from '../../../../global/workout-logs/workout-log';
import { listenAllLogsOfDay } from '../../../../global/workout-logs/workout-log-store';
import { appStore } from '../../../../stores/app-store';
import { dayColumns, type GoalOwner, ProgressCard, selectGoalOwner } from '../progress-card/progress-card';

/** The rings of any one day. Its minutes follow what the member logs for it. */
@Component({ tag: 'kv-progress-selected-date', styleUrl: '../progress-card/progress-card.css' })
export class KvProgressSelectedDate {
  /** The day to show. */
  @Prop() selectedDate?: Date;

  @State() profile: GoalOwner['profile'] = {};
  @State() stepSource: GoalOwner['stepSource'];
  @State() walked?: Partial<StepTotals>;
  @State() minutes?: number;

  private reads = new PageReads(this);
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, selectGoalOwner);
    this.reads.forMember(() => this.loadStats());
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  @Watch('selectedDate')
  loadStats() {
    const day = this.selectedDate;
    // With no day nothing is requested, and on a fresh card minutes stays undefined, so it shows
    // as loading.
    if (!day) return;
    // Emptied before the reads begin, or the former day's figures would stand under the new day's
    // heading until the answers come. An undefined minutes also turns the loading look back on.
    this.walked = undefined;
    this.minutes = undefined;
    void this.reads.once(
      'steps',
      () => getStepLogForDay(day),
      (walked) => (this.walked = walked),
    );
    // Each report is summed afresh and replaces the total. Adding to the former total would count
    // the same logs twice.
    this.reads.live<WorkoutLog[]>(
      'logs',
      (report, failed) => listenAllLogsOfDay(day, report, failed),
      (logs) => (this.minutes = sumOf(logs, creditedMinutes)),
    );
  }

  render() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    // The 0 only fills the column. Loading is judged by this.minutes itself, which tells a day
    // with 0 minutes from one not yet known.
    const { minutes = 0, walked } = this;
    const distance = metersToUnit(walked?.distanceMeters, this.profile.distanceUnit);
    return (
      <ProgressCard
        heading={formatDate(this.selectedDate, 'MMM d, yyyy')}
        color="kv-card"
        isLoading={this.minutes === undefined}
        columns={dayColumns({ minutes, distance, steps: countable(walked?.stepCount) }, this)}
      />
    );
  }
}
