/*
 * Reads the challenges of a date range into orgReportState and shows how many there are, how many
 * are published and how many organisations run them. Loading runs on connect and again when either
 * end of the range changes. The figures are not kept: each render derives them from the store,
 * which must hold the organisations as well as the challenges.
 */
import { Component, h, Prop, Watch } from '@stencil/core';
import { isChallengeVisible } from '../../../../global/challenges/challenge';
import { PageReads } from '../../../../global/pages/page-reads';
import { toChallengeRows } from '../../../../global/staff-reports/org-challenges';
import { downloadRawCsv } from '../../../../global/staff-reports/report-csv';
import { getChallengesStartingIn } from '../../../../global/staff-reports/report-sources';
import { presentModal } from '../../../../global/ui/modals';
import { orgChallengeData, orgReportState } from '../../../../stores/org-report';
import { ReportCard } from '../../../shared/reports/report-card/report-card';
import { renderCardButton, renderLine } from './report-parts';

/** The challenges that the chosen organisations began in a range. */
@Component({ tag: 'kv-org-challenge' })
export class KvOrgChallenge {
  /** An ISO time. Challenges of its day are left out. */
  @Prop() startDay!: string;

  /** An ISO time. Challenges of its day count. */
  @Prop() endDay!: string;

  private reads = new PageReads(this);

  connectedCallback() {
    // Needed because a watcher does not fire for the first values of the props.
    this.load();
  }

  disconnectedCallback() {
    this.reads.end();
  }

  @Watch('startDay')
  @Watch('endDay')
  load() {
    // The range is taken when the read runs, not when this closure is made.
    const read = () => getChallengesStartingIn({ startDate: this.startDay, endDate: this.endDay });
    // Cleared first, so that the old range's figures do not stand under the new range while it
    // loads.
    orgReportState.challenges = undefined;
    void this.reads.once('challenges', read, (challenges) => (orgReportState.challenges = challenges));
  }

  private presentChallengeTimeline = () =>
    presentModal('kv-challenge-timelines-chart', {}, { cssClass: 'kv-large-modal' });

  private renderFigures() {
    // Tested before the missing challenges, which a failed read leaves undefined; otherwise the
    // loading text would stay.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    // The organisations are not read here, so this waits until something else fills them.
    if (!orgReportState.challenges || !orgReportState.organizations) return <p>Loading...</p>;
    const groups = orgChallengeData();
    const rows = toChallengeRows(groups);
    // With no groups the three lines still show, and just the buttons are left out.
    return [
      renderLine('Orgs running challenges:', groups.length),
      renderLine('Total number of challenges created:', rows.length),
      renderLine('Total number of challenges published:', rows.filter(isChallengeVisible).length),
      groups.length > 0 && (
        <div class="actions">
          {renderCardButton('download', 'Download raw data CSV', () =>
            downloadRawCsv(rows, 'kavora-org-challenges.csv'),
          )}
          {renderCardButton('analytics', 'View Challenges timeline', this.presentChallengeTimeline)}
        </div>
      ),
    ];
  }

  render() {
    return <ReportCard title="Challenges at a glance">{this.renderFigures()}</ReportCard>;
  }
}
