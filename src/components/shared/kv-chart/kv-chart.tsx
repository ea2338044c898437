import Chart from 'chart.js/auto';
import 'chartjs-adapter-date-fns';
import { Component, Element, h, Prop } from '@stencil/core';
import type { ChartData, ChartOptions, ChartType } from 'chart.js';
import { enUS } from 'date-fns/locale';
import { uiPreferencesStore } from '../../../stores/ui-preferences';

Chart.defaults.locale = 'en-US';

/** One chart. It follows the width of its place and the device's colour scheme. */
@Component({ tag: 'kv-chart', styleUrl: 'kv-chart.css' })
export class KvChart {
  @Element() el!: HTMLKvChartElement;

  /** The kind of chart; it stays as it was first. */
  @Prop() type!: ChartType;

  @Prop() data!: ChartData;

  @Prop() options?: ChartOptions;

  private chart?: Chart;

  componentDidLoad() {
    this.useSchemeColors();
    this.chart = new Chart(this.el.querySelector('canvas') as HTMLCanvasElement, {
      type: this.type,
      data: this.data,
      options: this.localOptions(),
    });
  }

  componentWillUpdate() {
    if (!this.chart) return;
    this.useSchemeColors();
    this.chart.data = this.data;
    this.chart.options = this.localOptions();
    this.chart.update();
  }

  disconnectedCallback() {
    this.chart?.destroy();
    this.chart = undefined;
  }

  private useSchemeColors() {
    const scheme = getComputedStyle(this.el);
    Chart.defaults.color = scheme.getPropertyValue('--kv-text-quiet');
    Chart.defaults.borderColor = scheme.getPropertyValue('--color-kv-grey-2');
    Chart.defaults.font.family = scheme.fontFamily;
  }

  /** The page's options, with a time axis that knows the names of days and months. */
  private localOptions(): ChartOptions {
    const { options } = this;
    const x = { ...options?.scales?.x, adapters: { date: { locale: enUS } } };
    return { maintainAspectRatio: false, ...options, scales: { ...options?.scales, x } } as ChartOptions;
  }

  render() {
    return <canvas data-scheme={uiPreferencesStore.prefersDark ? 'dark' : 'light'} />;
  }
}
