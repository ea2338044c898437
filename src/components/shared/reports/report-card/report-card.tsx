/*
 * Holds the frame that report cards share and a function that fills two of them with charts. The
 * members' figures go into the line chart day by day, together with the period, while the doughnut
 * gets their sums by type of workout. Both are plain functions without state or styles of their
 * own, so they draw anew whenever the page that calls them does.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import type { ChartOptions } from 'chart.js';
import type { ReportDateRange } from '../../../../global/date-range/date-range';
import { sumMemberStats } from '../../../../global/member-reports/member-stats-totals';
import type { MemberStats } from '../../../../global/member-reports/report-figures';
import {
  createActivityChart,
  createDonutChart,
  dailyUsageChartOptions,
  donutChartOptions,
} from '../../../../global/member-reports/usage-charts';
import { translate } from '../../../../global/translations/translate';
import { renderNoData } from './no-data';

/** A titled card of a report. It has a border and no shadow, so that it prints well. Its page lists report-card.css. */
export const ReportCard: FunctionalComponent<{ title?: string }> = ({ title }, children) => (
  <section class="kv-report-card">
    <h2 class="kv-section-title">{title}</h2>
    {children}
  </section>
);

/** The cards of the daily usage and of the top categories. */
export function renderUsageCharts(members: Partial<MemberStats>[], dateRange: ReportDateRange) {
  // The period is not applied here: it goes to the line chart alone, so the members' figures must
  // already belong to it for the two cards to agree.
  const { workoutTypeCount } = sumMemberStats(members);
  // An array without a wrapper, so the cards become direct children of whatever element the caller
  // puts them in. The line chart is drawn even if every day is 0, but a doughnut of zeros would
  // have no segments, so a notice takes its place.
  return [
    <ReportCard title={translate('DAILY_USAGE')}>
      <kv-chart
        type="line"
        role="figure"
        aria-label={translate('DAILY_USAGE_CHART_LABEL')}
        data={createActivityChart(members, dateRange)}
        options={dailyUsageChartOptions() as ChartOptions}
      />
    </ReportCard>,
    <ReportCard title={translate('TOP_CATEGORIES')}>
      {Object.values(workoutTypeCount).some(Boolean) ? (
        <kv-chart
          type="doughnut"
          role="figure"
          aria-label={translate('TOP_CATEGORIES_CHART_LABEL')}
          data={createDonutChart(workoutTypeCount)}
          options={donutChartOptions() as ChartOptions}
        />
      ) : (
        renderNoData('pie-chart')
      )}
    </ReportCard>,
  ];
}
