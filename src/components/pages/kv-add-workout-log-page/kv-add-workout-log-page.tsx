/*
 * Reads the log that workoutLogId names together with its activity weight, shows it, and saves a
 * copy when the button is tapped. The field shared steers the page: the button exists only while
 * it holds an object, so a copy is never made from a log that is still being read or wasn't found.
 * PageReads runs the read, reports its failure and offers the retry.
 */
import { Component, h, Listen, Prop, State, Watch } from '@stencil/core';
import { AnalyticsEvent, trackEvent } from '../../../global/analytics/analytics';
import { showLoggedActivityToast } from '../../../global/outside-activities/log-activity';
import { PageReads } from '../../../global/pages/page-reads';
import { goTo } from '../../../global/routing/go-to';
import { showErrorToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { whileLoading } from '../../../global/ui/loading';
import { copyOfSharedLog, sharedActivityWeight } from '../../../global/workout-logs/shared-log';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';
import { findWorkoutLogById, hasWorkoutLog, saveWorkoutLog } from '../../../global/workout-logs/workout-log-store';
import { CUSTOM_WORKOUT_IMAGE } from '../../../global/workouts/images';
import { appStore } from '../../../stores/app-store';

/**
 * Both parts are read before either is shown, so the button has all that the copy needs.
 */
interface Shared {
  log: WorkoutLog;
  activityWeight: number;
}

/** Shows a log that somebody has shared, and copies it for a member who trained along. */
@Component({ tag: 'kv-add-workout-log-page', styleUrl: 'kv-add-workout-log-page.css' })
export class KvAddWorkoutLogPage {
  /** From the link or the scanned code. */
  @Prop() workoutLogId?: string;

  /** Nothing while it is read; null when there is no such log. */
  @State() shared?: Shared | null;

  private reads = new PageReads(this);
  private isAdding = false;

  connectedCallback() {
    this.load();
  }

  componentDidLoad() {
    void trackEvent(AnalyticsEvent.viewed_workout_log_import_page);
  }

  disconnectedCallback() {
    this.reads.end();
  }

  @Watch('workoutLogId')
  @Listen('kvApiDataRefresh', { target: 'window' })
  load() {
    // A missing id and an unknown one both give null. A read that throws gives neither; renderLog
    // asks hasFailed about that case.
    const find = async () => {
      const log = this.workoutLogId ? await findWorkoutLogById(this.workoutLogId) : undefined;
      return log ? { log, activityWeight: await sharedActivityWeight(log) } : null;
    };
    this.reads.forMember(() => this.reads.once('shared log', find, (shared) => (this.shared = shared)));
  }

  private async addToMyLog({ log, activityWeight }: Shared) {
    // A second tap while the first is being saved would otherwise start another save.
    if (this.isAdding) return;
    this.isAdding = true;
    const user = appStore.getState()?.user;
    const copy = copyOfSharedLog(log, activityWeight, user?.profile.weightInLbs);
    // Theirs may hold a note and measured calories by now, or be the very log that was shared.
    const add = async () => (copy.id && (await hasWorkoutLog(copy.id)) ? 'written' : saveWorkoutLog(copy, user));
    try {
      // A copy that is already stored counts as 'written' and isn't saved again, so it leads to
      // the same page and toast as a new one. No outcome means too short, and 'failed' shows no
      // message here.
      const outcome = await whileLoading(add);
      if (!outcome) void showErrorToast(translate('LOG_TOO_SHORT'));
      else if (outcome !== 'failed') {
        // Awaited first, so that the toast comes after the change of page.
        await goTo('/my-kavora');
        if (outcome === 'written') showLoggedActivityToast(copy);
      }
    } catch (error) {
      console.error('own log not looked up', error);
      void showErrorToast(translate('NO_CONNECTION'));
    }
    // Reached after errors too, since the catch block swallows them, so the member can try again.
    this.isAdding = false;
  }

  private renderLog() {
    // A log that is already shown stays when a later read fails.
    if (!this.shared && this.reads.hasFailed()) {
      return <kv-load-failed labelText={translate('ERROR_LOADING_LOG')} onRetry={this.reads.retry} />;
    }
    // While the read runs, shared is undefined and the item is drawn without a log.
    if (this.shared !== null) return <kv-workout-log-item log={this.shared?.log} lastItem />;
    return (
      <p class="problem" role="alert">
        <ion-icon name="warning" color="danger" aria-hidden="true" />
        {translate('ERROR_LOADING_LOG')}
      </p>
    );
  }

  render() {
    // The local constant lets the click handler keep the very object that was drawn, already known
    // to be neither null nor undefined.
    const { shared } = this;
    return [
      <ion-content>
        <kv-page-header headerTitle={translate('IMPORT_WORKOUT_LOG')} background={CUSTOM_WORKOUT_IMAGE} showMenu />
        <div class="shared-log">{this.renderLog()}</div>
      </ion-content>,
      shared && (
        <ion-footer class="footer-cta no-animation ion-no-border">
          <ion-button expand="block" onClick={() => this.addToMyLog(shared)}>
            {translate('ADD_TO_MY_LOG')}
          </ion-button>
        </ion-footer>
      ),
    ];
  }
}
