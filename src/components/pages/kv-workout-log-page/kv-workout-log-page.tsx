/*
 * Shows the workout logs in an infinite list that is read page by page. The last log held is the
 * cursor for the next page, so the array must keep the order in which it was read. Reading starts
 * through forMember, which clears the list first, and goes on at the end of the list until a short
 * page arrives. Changed notes and deletions are applied to the local array without reading again.
 */
import type { InfiniteScrollCustomEvent } from '@ionic/core';
import { Component, h, State } from '@stencil/core';
import { PageReads } from '../../../global/pages/page-reads';
import { translate } from '../../../global/translations/translate';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';
import { showWorkoutLogActions } from '../../../global/workout-logs/workout-log-actions';
import { fetchWorkoutLogPage, LOGS_PER_PAGE } from '../../../global/workout-logs/workout-log-store';
import { renderLogRows } from '../../shared/logs/kv-workout-log-item/workout-log-rows';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { renderLogPlaceholders } from '../../shared/progress/log-placeholders/log-placeholders';

/** The member's whole history, newest first. More is read as the end comes into view. */
@Component({ tag: 'kv-workout-log-page', styleUrl: 'kv-workout-log-page.css' })
export class KvWorkoutLogPage {
  /** Nothing until the first page has arrived. */
  @State() workoutLogs?: WorkoutLog[];
  @State() allLoaded = false;

  private reads = new PageReads(this);

  connectedCallback() {
    this.reads.forMember(() => {
      // Emptied first, because loadNextPage takes its cursor from this array and would otherwise
      // go on from the logs held before.
      this.workoutLogs = undefined;
      void this.loadNextPage();
    });
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private loadNextPage() {
    return this.reads.once(
      'logs',
      () => fetchWorkoutLogPage(this.workoutLogs?.at(-1)),
      (page) => {
        this.workoutLogs = [...(this.workoutLogs ?? []), ...page];
        // A full page may still be the last one. The next read then brings an empty page, and 0 is
        // less than LOGS_PER_PAGE.
        this.allLoaded = page.length < LOGS_PER_PAGE;
      },
    );
  }

  private loadMore = async ({ target }: InfiniteScrollCustomEvent) => {
    await this.loadNextPage();
    // Ionic keeps the scroller in its loading state until complete is called, so without this no
    // further page would be asked for.
    await target.complete();
  };

  private showActions = async (tapped: WorkoutLog) => {
    const outcome = await showWorkoutLogActions(tapped, (note) => {
      // Puts a copy with the new note into a new array, because Stencil compares state by
      // reference.
      this.workoutLogs = this.workoutLogs?.map((log) => (log.id === tapped.id ? { ...log, note } : log));
    });
    if (outcome === 'delete') this.workoutLogs = this.workoutLogs?.filter(({ id }) => id !== tapped.id);
  };

  private renderLogs() {
    const logs = this.workoutLogs;
    // After a failure with no logs held this draws nothing, since renderEnd shows the retry.
    if (!logs) return !this.reads.hasFailed() && renderLogPlaceholders();
    if (logs.length) return renderLogRows(logs, this.showActions);
    return (
      <kv-zero-state labelText={translate('NO_LOGS_YET')}>
        <ion-icon slot="icon" name="list-outline" aria-hidden="true" />
      </kv-zero-state>
    );
  }

  private renderEnd() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!this.workoutLogs || this.allLoaded) return undefined;
    return (
      <ion-infinite-scroll threshold="100px" onIonInfinite={this.loadMore}>
        <ion-infinite-scroll-content loadingSpinner="circles" />
      </ion-infinite-scroll>
    );
  }

  render() {
    return [
      <ion-header>{renderBackToolbar(translate('WORKOUT_LOGS'), '/my-kavora')}</ion-header>,
      <ion-content class="ion-padding">
        <div class="logs">{this.renderLogs()}</div>
        {this.renderEnd()}
      </ion-content>,
    ];
  }
}
