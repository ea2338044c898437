/*
 * Charts one organisation's activity per week and lets the reader switch the measure. Connecting
 * starts the reads, whose rows land in orgReportState under the organisation's id, not in the
 * component. Rendering takes them back from there, so rows already held can be drawn before a new
 * read ends.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { PageReads } from '../../../../global/pages/page-reads';
import type { OrgEntry } from '../../../../global/staff-reports/org-figures';
import { getReportData } from '../../../../global/staff-reports/report-sources';
import type { WeeklyMeasure } from '../../../../global/staff-reports/weekly-figures';
import { orgReportState } from '../../../../stores/org-report';
import { Select } from '../../../shared/inputs/select';
import { MEASURES, weeklyChartData, weeklyChartOptions } from './weekly-chart';

/** An organisation's weeks, with and without challenges. It reads the rows that the report above it counts too. */
@Component({ tag: 'kv-challenge-workouts-report', styleUrl: 'kv-challenge-workouts-report.css' })
export class KvChallengeWorkoutsReport {
  @Prop() org!: OrgEntry;

  /**
   * Changing it redraws from the rows at hand; nothing is read again.
   */
  @State() dataType: WeeklyMeasure = 'people';

  private reads = new PageReads(this);

  connectedCallback() {
    // Taken once, so that rows arriving late are filed under the id they were asked for.
    const orgId = this.org.id;
    // Asked for even when rows are held, unlike the week ends below. The spread keeps the weeks of
    // other organisations.
    void this.reads.once(
      'weeks',
      () => getReportData('workoutsPerWeek', { orgId }),
      (rows) => (orgReportState.orgWorkoutData = { ...orgReportState.orgWorkoutData, [orgId]: rows }),
    );
    // An empty list is truthy and counts as held, so it is not asked for again.
    if (orgReportState.orgWeekEndData[orgId]) return;
    void this.reads.once(
      'activations',
      () => getReportData('orgWeekEnd', { orgId }),
      (rows) => (orgReportState.orgWeekEndData = { ...orgReportState.orgWeekEndData, [orgId]: rows }),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private renderChart() {
    const rows = orgReportState.orgWorkoutData[this.org.id];
    if (!rows) return !this.reads.hasFailed() && <kv-loading-items />;
    // The chart does not wait for the week ends; until they come, its activation line is built
    // from an empty list.
    const weekEnds = orgReportState.orgWeekEndData[this.org.id] ?? [];
    return (
      <kv-chart
        type="bar"
        role="figure"
        aria-label="Activity per week"
        data={weeklyChartData(rows, weekEnds, orgReportState, this.dataType)}
        options={weeklyChartOptions(this.dataType)}
      />
    );
  }

  render() {
    return (
      <section class="kv-report-card">
        <Select
          aria-label="Measure"
          placeholder="Select One"
          value={this.dataType}
          options={MEASURES}
          onChange={(measure) => (this.dataType = measure)}
        />
        {this.renderChart()}
        {this.reads.hasFailed() && <kv-load-failed onRetry={this.reads.retry} />}
      </section>
    );
  }
}
