import Chart from 'chart.js/auto';
import { formatNumber, numberLocale } from '../../../../global/translations/numbers';
import 'chartjs-adapter-date-fns';
import { Component, Element, h, Prop } from '@stencil/core';
import type { ChartData, ChartOptions, ChartType } from 'chart.js';
import { dateLocaleFor } from '../../../../global/translations/date-locales';
import { formatDate } from '../../../../global/translations/dates';
import { phraseStore } from '../../../../global/translations/translate';
import { prefersReducedMotion } from '../../../../global/ui/reduced-motion';
import { uiPreferencesStore } from '../../../../stores/ui-preferences';

/** One chart. It follows the size of its place and the device's colour scheme. */
@Component({ tag: 'kv-chart', styleUrl: 'kv-chart.css' })
export class KvChart {
  @Element() el!: HTMLKvChartElement;

  /** The kind of chart; it stays as it was first. */
  @Prop() type!: ChartType;

  /** Labels and data sets. A new record redraws the chart. */
  @Prop() data!: ChartData;

  @Prop() options?: ChartOptions;

  private chart?: Chart;

  /** Coming back after it left the page; the first time there is no canvas yet. */
  connectedCallback() {
    this.draw();
  }

  componentDidRender() {
    this.draw();
  }

  disconnectedCallback() {
    this.chart?.destroy();
    this.chart = undefined;
  }

  private draw() {
    const canvas = this.el.querySelector('canvas');
    if (!canvas?.isConnected) return;
    this.useSchemeColors();
    const { chart, data, type } = this;
    const options = this.localOptions();
    if (chart) Object.assign(chart, { data, options }).update();
    else this.chart = new Chart(canvas, { type, data, options });
  }

  private useSchemeColors() {
    const scheme = getComputedStyle(this.el);
    Chart.defaults.color = scheme.getPropertyValue('--kv-text-quiet');
    Chart.defaults.borderColor = scheme.getPropertyValue('--color-kv-grey-2');
    Chart.defaults.elements.arc.borderColor = scheme.getPropertyValue('--kv-surface');
    Chart.defaults.font.family = scheme.fontFamily;
  }

  /** The page's options, with a time axis that names days and months in the member's language. */
  private localOptions(): ChartOptions {
    const options = { maintainAspectRatio: false, locale: numberLocale(), ...this.options };
    if (prefersReducedMotion()) options.animation = false;
    // Only where there is one: merely naming the axis would draw it under a doughnut.
    if (!options.scales?.x) return options;
    const x = { ...options.scales.x, adapters: { date: { locale: dateLocaleFor(phraseStore.locale()) } } };
    return { ...options, scales: { ...options.scales, x } } as ChartOptions;
  }

  /** What a canvas doesn't say to a screen reader. Days without anything would only be in the way. */
  private renderFigures() {
    const { datasets = [], labels = [] } = this.data ?? {};
    const axis = this.options?.scales?.x;
    const momentPattern = axis?.type === 'time' && (axis.time?.unit === 'month' ? 'LLLL yyyy' : 'MMMM d, yyyy');
    return datasets.map(({ data, label }) => (
      <ul aria-label={label}>
        {data.flatMap((point, index) => {
          const { x, y } = typeof point === 'object' && point && 'x' in point ? point : { x: labels[index], y: point };
          const place = momentPattern ? formatDate(x as number | string, momentPattern) : String(labels[index] ?? x);
          return y ? [<li>{`${place}: ${typeof y === 'number' ? formatNumber(y) : y}`}</li>] : [];
        })}
      </ul>
    ));
  }

  render() {
    return [
      // Reading the scheme here is what draws the chart anew when it changes.
      <canvas data-scheme={uiPreferencesStore.prefersDark ? 'dark' : 'light'} aria-hidden="true" />,
      <div class="kv-visually-hidden" data-html2canvas-ignore>
        {this.renderFigures()}
      </div>,
    ];
  }
}
