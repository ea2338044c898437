/*
 * Totals licences and engagement over the organisations of the chosen type. Two reads started on
 * connect fill orgReportState with participation and activity, while the organisations themselves
 * are put there from elsewhere. The figures appear as soon as the organisations are there; those
 * that rest on participation show an ellipsis until it arrives.
 */
import { Component, h } from '@stencil/core';
import { PageReads } from '../../../../global/pages/page-reads';
import { formatShare, sumOrgs } from '../../../../global/staff-reports/org-figures';
import { downloadRawCsv } from '../../../../global/staff-reports/report-csv';
import { getReportData } from '../../../../global/staff-reports/report-sources';
import { allOrgs, filteredOrgs, orgReportState } from '../../../../stores/org-report';
import { ReportCard } from '../../../shared/reports/report-card/report-card';
import { renderCardButton, renderLine } from './report-parts';

/** The licences and the engagement of the chosen organisations. It reads the activity that their rows show too. */
@Component({ tag: 'kv-orgs-report' })
export class KvOrgsReport {
  private reads = new PageReads(this);

  connectedCallback() {
    // The two reads have their own names and store fields, so either may finish first.
    void this.reads.once(
      'participation',
      () => getReportData('orgParticipation'),
      (rows) => (orgReportState.orgParticipationData = rows),
    );
    void this.reads.once(
      'activity',
      () => getReportData('orgActiveUsers'),
      (rows) => (orgReportState.orgActiveUsers = rows),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /** Of every type, whichever is shown. */
  private downloadOrgsCSV = () => downloadRawCsv(allOrgs(), `kavora-${orgReportState.orgType}-orgs.csv`);

  private renderFigures() {
    const { organizations, orgActiveUsers, orgParticipationData, orgType } = orgReportState;
    // Undefined means not loaded yet; an empty list means that there are none.
    if (!organizations) return <p>Loading...</p>;
    if (!organizations.length) return <p>no orgs</p>;
    // The filter may leave none of them. The lines still show then, with a count of 0.
    const orgs = filteredOrgs();
    const {
      totalActivatedRedemptions: activated,
      totalAvailableRedemptions: available,
      totalMembersParticipating: participating,
    } = sumOrgs(orgs, orgParticipationData ?? []);
    // Without participation the sum above rests on an empty list, so its figure must not be shown.
    // A loaded but empty list counts as known.
    const onceKnown = (figure: string | number) => (orgParticipationData ? figure : '…');
    // For the type 'education' the first label reads "EDUCATION Organization Count:". Activation
    // is activated licences over available ones, and engagement is participants over activated
    // licences. The download button waits for the activity, but a failed read brings it out too.
    return [
      renderLine(`${orgType.toUpperCase()} Organization Count:`, orgs.length),
      renderLine('Total Available Licenses:', available),
      renderLine('Total Activated Licenses:', activated),
      renderLine('Average activation for all clients:', formatShare(activated, available)),
      renderLine('Total Members in client orgs who worked out:', onceKnown(participating)),
      renderLine('Average engagement over time period', onceKnown(formatShare(participating, activated))),
      (orgActiveUsers || this.reads.hasFailed()) && (
        <div class="actions">{renderCardButton('download', 'Download raw data CSV', this.downloadOrgsCSV)}</div>
      ),
    ];
  }

  render() {
    return (
      <ReportCard title="Organizations at a glance">
        {this.renderFigures()}
        {this.reads.hasFailed() && <kv-load-failed onRetry={this.reads.retry} />}
      </ReportCard>
    );
  }
}
