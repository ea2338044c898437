/*
 * Draws the counts it is given as a ranked doughnut, or a notice when all of them are empty. It
 * keeps no state: data and options are made in each render from the one prop and the colour
 * scheme.
 */
import { Component, Host, h, Prop } from '@stencil/core';
import type { ChartOptions } from 'chart.js';
import type { ReportType } from '../../../../global/member-reports/report-figures';
import { createRankedDonutChart, rankedDonutChartOptions } from '../../../../global/member-reports/usage-charts';
import { translate } from '../../../../global/translations/translate';
import { uiPreferencesStore } from '../../../../stores/ui-preferences';
import { renderNoData } from '../report-card/no-data';

/** How the sessions divide among the kinds of activity. */
@Component({ tag: 'kv-top-categories-chart' })
export class KvTopCategoriesChart {
  /**
   * A type may be missing or 0, which comes to the same for the choice below: counts of 0 and 2
   * draw the ring, while 0 and 0, or the empty default, give the notice.
   */
  @Prop() workoutTypeCount: Partial<Record<ReportType, number>> = {};

  render() {
    return (
      // The options hold the text colour, so they are made anew with the scheme.
      <Host class={{ dark: uiPreferencesStore.prefersDark }}>
        {Object.values(this.workoutTypeCount).some(Boolean) ? (
          <kv-chart
            type="doughnut"
            role="figure"
            aria-label={translate('TOP_CATEGORIES_CHART_LABEL')}
            data={createRankedDonutChart(this.workoutTypeCount)}
            options={rankedDonutChartOptions() as ChartOptions}
          />
        ) : (
          renderNoData('pie-chart')
        )}
      </Host>
    );
  }
}
