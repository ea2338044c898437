/*
 * Turns the members' figures and the period into a line chart with a legend, or into a notice when
 * there is nothing to draw. Data and options are both built within the render, so the chart
 * follows its two props and the colour scheme without any state of its own.
 */
import { Component, Host, h, Prop } from '@stencil/core';
import type { ChartOptions, Point } from 'chart.js';
import type { ReportDateRange } from '../../../../global/date-range/date-range';
import type { MemberStats } from '../../../../global/member-reports/report-figures';
import { createActivityChart, dailyUsageChartOptions } from '../../../../global/member-reports/usage-charts';
import { translate } from '../../../../global/translations/translate';
import { uiPreferencesStore } from '../../../../stores/ui-preferences';
import { renderNoData } from '../report-card/no-data';

/** How much the members did on each day of a period. */
@Component({ tag: 'kv-daily-usage-chart' })
export class KvDailyUsageChart {
  @Prop() dateRange!: ReportDateRange;
  @Prop() members: Partial<MemberStats>[] = [];

  render() {
    const data = createActivityChart(this.members, this.dateRange);
    // The first dataset alone decides. A y of 0 counts like a missing one: 0, 0, 3 draws the
    // chart, while 0, 0, 0 gives the notice.
    const hasData = data.datasets[0].data.some((point) => (point as Point).y);
    return (
      // The options hold the text colour, so they are made anew with the scheme.
      <Host class={{ dark: uiPreferencesStore.prefersDark }}>
        {hasData ? (
          <kv-chart
            type="line"
            role="figure"
            aria-label={translate('DAILY_USAGE_CHART_LABEL')}
            data={data}
            options={dailyUsageChartOptions({ showsLegend: true }) as ChartOptions}
          />
        ) : (
          renderNoData('bar-chart')
        )}
      </Host>
    );
  }
}
