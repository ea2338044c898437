/*
 * Draws the goal rings and calendar beside the workout logs of the range chosen in the calendar.
 * `range` leads: a change of it starts a live read, whose answer fills `logs` for the list and
 * `workoutDates` for the calendar's marks. The rings take their day from the same range, but their
 * failure comes from the member stats store and is told apart from that of the logs.
 */
import { Component, Element, h, State } from '@stencil/core';
import { isSameDay } from 'date-fns';
import { today } from '../../../../global/clock/clock';
import { toDayKey, toMonthKey } from '../../../../global/clock/days';
import { PageReads } from '../../../../global/pages/page-reads';
import { translate } from '../../../../global/translations/translate';
import type { WorkoutLog } from '../../../../global/workout-logs/workout-log';
import { showWorkoutLogActions } from '../../../../global/workout-logs/workout-log-actions';
import { subscribeWorkoutLogsInRange } from '../../../../global/workout-logs/workout-log-store';
import { listenToMemberStats } from '../../../../stores/follow-member-stats';
import { memberStatsStore } from '../../../../stores/member-stats';
import { renderLogRows } from '../../../shared/logs/kv-workout-log-item/workout-log-rows';
import { type CalendarChangeDetail, calendarRange } from '../../../shared/progress/kv-calendar/calendar-days';
import { renderLogPlaceholders } from '../../../shared/progress/log-placeholders/log-placeholders';
import { emptyRangeText, getWorkoutDates, isOneDay, rangeLabel } from '../hub-rules';

const renderLink = (page: string, icon: string, label: string) => (
  <ion-item href={`/my-kavora/${page}`} detail lines="inset">
    <ion-icon slot="start" icon={icon} aria-hidden="true" />
    <ion-label>{label}</ion-label>
  </ion-item>
);

/** The goal rings, the calendar, and the logs of what the calendar shows. */
@Component({ tag: 'kv-hub-workouts', styleUrl: 'kv-hub-workouts.css' })
export class KvHubWorkouts {
  @Element() el!: HTMLKvHubWorkoutsElement;

  @State() range = calendarRange(today());
  /** Nothing while they load. */
  @State() logs?: WorkoutLog[];
  /**
   * Keys as `toDayKey` makes them. They stay while new logs load, so the marks don't blink.
   */
  @State() workoutDates: string[] = [];

  private reads = new PageReads(this);

  connectedCallback() {
    this.reads.forMember(() => this.followLogs());
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * The former bounds are read before `range` is replaced. A change that leaves both bounds alone
   * still moves the rings, but keeps the logs and their read. The page is measured first, while it
   * still has its present length.
   */
  private calendarChanged = ({ detail }: CustomEvent<CalendarChangeDetail>) => {
    const { start, end } = this.range;
    this.holdCalendar();
    this.range = detail;
    if (+detail.start !== +start || +detail.end !== +end) this.followLogs();
  };

  /** A month with fewer logs would shorten the page, and move the calendar away from under the pointer. */
  private holdCalendar() {
    const { el } = this;
    const calendar = el.querySelector<HTMLElement>('.calendar');
    if (!calendar) return;
    // Only one that sticks to the top depends on the page's length: it has left its place.
    const top = calendar.offsetTop;
    // Taking the stickiness away for a moment reveals the calendar's own place. If `offsetTop` was
    // 750 and now reads 600, it was stuck. Both happen in one go, so nothing is painted in
    // between.
    calendar.style.position = 'static';
    const isStuck = top > calendar.offsetTop;
    calendar.style.position = '';
    // A calendar in its own place needs no hold, so the height is let go and the page may shrink
    // again.
    el.style.minHeight = isStuck ? `${el.offsetHeight}px` : '';
  }

  /**
   * Works on the range it started with, so that an answer is matched to the range it was asked for
   * and not to a later one.
   */
  private followLogs() {
    const { range } = this;
    this.logs = undefined;
    this.reads.live<WorkoutLog[]>(
      'logs',
      (report, failed) => subscribeWorkoutLogsInRange(+range.start, +range.end, report, failed),
      (logs) => {
        this.logs = logs;
        // One day's logs tell of that day's mark alone; the month's others stay.
        const others = isOneDay(range) ? this.workoutDates.filter((marked) => marked !== toDayKey(range.start)) : [];
        // With marks on the 3rd, 10th and 21st and the 10th selected, an answer without logs
        // leaves the 3rd and 21st. A longer range replaces all marks.
        this.workoutDates = [...others, ...getWorkoutDates(logs)];
      },
    );
  }

  private renderCards() {
    if (memberStatsStore.hasFailed) return <kv-load-failed onRetry={listenToMemberStats} />;
    const { selectedDate, viewDate } = this.range;
    // Without a selected day the weekly and monthly figures follow the month in view, while the
    // middle card shows today.
    const day = selectedDate ?? viewDate;
    return [
      <kv-progress-weekly cardColor="kv-card" selectedDate={day} />,
      !selectedDate || isSameDay(selectedDate, today()) ? (
        <kv-progress-today cardColor="kv-card" />
      ) : (
        <kv-progress-selected-date selectedDate={selectedDate} />
      ),
      <kv-progress-monthly cardColor="kv-card" monthYearKey={toMonthKey(day)} />,
    ];
  }

  /**
   * The empty text comes last, since it holds only once the logs have loaded and turned out to be
   * none. Just the text for a range that includes now has a link; the others give a plain row
   * without an arrow.
   */
  private renderLogs() {
    const { logs } = this;
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!logs) return renderLogPlaceholders();
    if (logs.length) return renderLogRows(logs, showWorkoutLogActions);
    const { heading, note, href } = emptyRangeText(this.range);
    return (
      <ion-item href={href} detail={!!href} lines="none">
        <ion-label>
          <strong>{heading}</strong>
          {note && <p>{note}</p>}
        </ion-label>
      </ion-item>
    );
  }

  /**
   * `holdCalendar` finds the calendar by its class, so the two must change together.
   */
  render() {
    return [
      <div>
        {this.renderCards()}
        <kv-last-synced />
        <section key="calendar" class="calendar">
          <h2 class="kv-section-title">{translate('ACTIVITY_CALENDAR')}</h2>
          <kv-calendar workoutDates={this.workoutDates} onCalendarChange={this.calendarChanged} />
        </section>
      </div>,
      <div class="logs-column">
        <h2 class="kv-section-title">{rangeLabel(this.range)}</h2>
        <ion-card class="logs">{this.renderLogs()}</ion-card>
        <h2 class="kv-section-title">{translate('MY_KAVORA_STATS')}</h2>
        <ion-card class="links">
          {renderLink('stats', 'stats-chart-outline', translate('SEE_MY_STATS'))}
          {renderLink('workout-log', '/assets/icons/flame.svg', translate('VIEW_ALL_WORKOUT_LOGS'))}
          {renderLink('workouts-summary', '/assets/icons/my-kavora.svg', translate('MY_WORKOUTS_SUMMARY'))}
        </ion-card>
      </div>,
    ];
  }
}
