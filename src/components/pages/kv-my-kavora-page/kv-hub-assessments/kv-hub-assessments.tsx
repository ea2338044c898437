/*
 * Shows the row of assessments to explore and, below it, the member's results as they come in.
 * Connecting starts a live read that fills `logs`, and setting that state draws the cards anew;
 * disconnecting ends the reads. The lower part stands for one of four states: failed, loading,
 * empty or a list of results.
 */
import { Component, h, State } from '@stencil/core';
import { ASSESSMENTS_IMAGE } from '../../../../global/assessments/assessment-content';
import {
  type AssessmentLog,
  FIRST_ASSESSMENT_MILLIS,
  listenAssessmentLogs,
} from '../../../../global/assessments/assessment-logs';
import { showEndAssessmentModal } from '../../../../global/assessments/assessment-overlays';
import { followAssessmentLogs } from '../../../../global/assessments/follow-assessment-logs';
import { resolveLocalMediaUrl } from '../../../../global/cloud/device-services';
import { PageReads } from '../../../../global/pages/page-reads';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { contentName } from '../../../../global/workout-logs/log-content';
import { AssessmentResults } from '../../../shared/assessments/assessment-results/assessment-results';
import { renderLogPlaceholders } from '../../../shared/progress/log-placeholders/log-placeholders';

/**
 * The image's URL is resolved first, so the modal opens once that is done.
 */
const showWhatsNext = async () => showEndAssessmentModal(await resolveLocalMediaUrl(ASSESSMENTS_IMAGE));

/**
 * The time doubles as the key, so two logs of the same millisecond would share one. The log's own
 * name stands in where its slug yields none, and a log without results shows just its name and
 * time.
 */
const renderAssessmentLog = ({ slug, name, timestampMillis, results }: AssessmentLog) => (
  <ion-card key={timestampMillis}>
    <h3>{contentName(slug) || name}</h3>
    <p class="kv-quiet">{formatDate(timestampMillis, 'MMM do - h:mm a')}</p>
    {results && <AssessmentResults results={results} />}
  </ion-card>
);

/** The assessments that there are, and how the member did in those they took. */
@Component({
  tag: 'kv-hub-assessments',
  styleUrls: ['kv-hub-assessments.css', '../../../shared/assessments/assessment-results/assessment-results.css'],
})
export class KvHubAssessments {
  /** Nothing while they load. */
  @State() logs?: AssessmentLog[];

  private reads = new PageReads(this);

  /**
   * Runs again whenever the element is put back into the document, which is why the reads start
   * here and end in `disconnectedCallback`.
   */
  connectedCallback() {
    followAssessmentLogs();
    this.reads.forMember(() =>
      this.reads.live<AssessmentLog[]>(
        'assessments',
        // Without an end: the page lives for days.
        (report, failed) => listenAssessmentLogs(FIRST_ASSESSMENT_MILLIS, Number.MAX_SAFE_INTEGER, report, failed),
        (logs) => (this.logs = logs),
      ),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * The order matters: a failure is told before the logs are looked at, or a read that failed
   * before its first answer would show placeholders for good. An empty list has loaded, so it is
   * kept apart from undefined.
   */
  private renderLogs() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!this.logs) return <ion-card>{renderLogPlaceholders()}</ion-card>;
    if (!this.logs.length) {
      return (
        <kv-zero-state labelText={translate('NO_ASSESSMENTS')} labelSubtext={translate('NO_ASSESSMENTS_DESC')}>
          <ion-icon slot="icon" src="/assets/icons/doc-magic.svg" aria-hidden="true" />
        </kv-zero-state>
      );
    }
    return [
      <header>
        <h2 class="kv-section-title">{translate('RECENT_ASSESSMENTS')}</h2>
        <ion-button fill="clear" size="small" onClick={showWhatsNext}>
          {translate('WHATS_NEXT')}
        </ion-button>
      </header>,
      <div class="results">{this.logs.map(renderAssessmentLog)}</div>,
    ];
  }

  render() {
    return [<kv-assessments-explore-row />, this.renderLogs()];
  }
}
