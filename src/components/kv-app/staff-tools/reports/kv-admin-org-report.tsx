/*
 * Shows the figures of one organisation in a modal and offers its member totals as a CSV file. The
 * figures are taken from the report state shared with the other report components, while the
 * download makes a request of its own for the same range. Weekly rows may still be missing when
 * the modal opens; until they are there, the figures that depend on them read "loading" and there
 * is no download button.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import type { OrgEntry } from '../../../../global/staff-reports/org-figures';
import { downloadRawCsv } from '../../../../global/staff-reports/report-csv';
import { getReportData } from '../../../../global/staff-reports/report-sources';
import { countEngagement } from '../../../../global/staff-reports/weekly-figures';
import { showErrorToast } from '../../../../global/toast/toast';
import { whileLoading } from '../../../../global/ui/loading';
import { allOrgs, orgChallengeData, orgReportState } from '../../../../stores/org-report';
import { submitting } from '../../../shared/inputs/form/form';
import { ReportCard } from '../../../shared/reports/report-card/report-card';
import { describeRange, renderActivityCounts, renderLine, renderModalHeader } from './report-parts';

const MONTHS = {
  month_1: '1 month',
  month_3: '3 months',
  month_6: '6 months',
  month_9: '9 months',
  month_12: '1 year',
};

/** How the members of one organisation took part in the range. It opens above the reports page, whose styles it uses. */
@Component({ tag: 'kv-admin-org-report' })
export class KvAdminOrgReport {
  @Element() el!: HTMLElement;

  /**
   * The entry as it was when the modal was opened. Its id is what identifies the organisation;
   * render prefers the current entry with that id.
   */
  @Prop() org!: OrgEntry;

  private downloadOrgWorkoutsCSV = submitting(async () => {
    const { id: orgId, name } = this.org;
    // Taken out before anything is awaited, so a range changed in the meantime doesn't affect this
    // request.
    const { startDate, endDate } = orgReportState;
    // Covers both the request and the writing of the file. Whichever fails, the user gets the same
    // message and the cause goes to the console.
    try {
      const rows = await whileLoading(() => getReportData('memberReport', { orgId, startDate, endDate }));
      // An organisation without a name gets a dash: "Kavora - Member Totals.csv".
      await downloadRawCsv(rows, `Kavora ${name || '-'} Member Totals.csv`);
    } catch (error) {
      console.error('member totals not read', error);
      void showErrorToast();
    }
  });

  render() {
    const isThisOne = ({ id }: OrgEntry) => id === this.org.id;
    // The list may hold newer figures than the prop. The prop stands in when the list doesn't
    // contain the organisation.
    const org = allOrgs().find(isThisOne) ?? this.org;
    // Undefined means that the rows haven't arrived, which is not the same as an empty list: an
    // empty list is truthy, so it is counted and replaces "loading" with figures.
    const weeklyRows = orgReportState.orgWorkoutData[org.id];
    const members = weeklyRows && countEngagement(weeklyRows, orgReportState);
    return [
      renderModalHeader(
        this.el,
        `Report: ${describeRange()}`,
        weeklyRows && (
          <ion-button class="kv-staff-download" aria-label="Download Raw Totals" onClick={this.downloadOrgWorkoutsCSV}>
            <ion-icon name="download-outline" aria-hidden="true" />
            <span>Download Raw Totals</span>
          </ion-button>
        ),
      ),
      <ion-content>
        <div class="kv-staff-report">
          <h1>{org.name || org.id}</h1>
          <div class="cards">
            <ReportCard title="Engagement">
              {renderLine('Total Activations:', org.totalActivatedRedemptions ?? 0)}
              {renderLine('Engagement After 30 days:', members?.first30days ?? 'loading')}
              {renderLine('Engagement Total:', members?.total ?? 'loading')}
            </ReportCard>
            <ReportCard title="Challenges">
              {renderLine('Number created:', orgChallengeData().find(isThisOne)?.challenges.length ?? 0)}
              {renderLine('Members participating:', members?.inChallenges ?? 'loading')}
            </ReportCard>
          </div>
          <ReportCard title="Members Active over">
            <dl class="counts">{renderActivityCounts(org, MONTHS)}</dl>
          </ReportCard>
          <kv-challenge-workouts-report org={this.org} />
        </div>
      </ion-content>,
    ];
  }
}
