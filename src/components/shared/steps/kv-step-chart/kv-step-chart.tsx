import { Component, Host, h, Prop } from '@stencil/core';
import type { ChartData, ChartOptions } from 'chart.js';
import {
  stepChartDatasets,
  stepChartOptions,
  stepChartTitle,
  stepChartUnitLabel,
  stepGoalDataset,
} from '../../../../global/steps/step-charts';
import type { StepEntry } from '../../../../global/steps/step-log';
import type { StepSegment, StepView } from '../../../../global/steps/step-views';
import { uiPreferencesStore } from '../../../../stores/ui-preferences';

/** Bars of steps or distance. Its data are worked out when a property changes, not whenever its page is drawn. */
@Component({ tag: 'kv-step-chart', styleUrl: 'kv-step-chart.css' })
export class KvStepChart {
  @Prop() view: StepView = 'steps';

  /** A bar each; nothing while they load. */
  @Prop() entries?: StepEntry[];

  @Prop() segment: StepSegment = 'week';

  /** Where the time axis begins, in milliseconds. */
  @Prop() min = 0;

  /** Where it ends. */
  @Prop() max = 0;

  @Prop() distanceUnit?: string | null;

  /** Draws the daily goal as a line across the bars. */
  @Prop() goal?: number;

  render() {
    const { view, entries = [], distanceUnit, goal } = this;
    const goalLine = goal === undefined ? [] : [stepGoalDataset(entries, goal)];
    const data: ChartData = {
      labels: entries.map(({ stepDay }) => stepDay),
      datasets: [...stepChartDatasets(view, entries, distanceUnit), ...goalLine] as ChartData['datasets'],
    };
    const options = stepChartOptions(view, distanceUnit, this.min, this.max, this.segment) as ChartOptions;
    return (
      // The options hold the text colour, so they are made anew with the scheme.
      <Host class={{ dark: uiPreferencesStore.prefersDark }}>
        <small>{stepChartUnitLabel(view, distanceUnit)}</small>
        <kv-chart type="bar" role="figure" aria-label={stepChartTitle(view)} data={data} options={options} />
      </Host>
    );
  }
}
