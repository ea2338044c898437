import Chart from 'chart.js/auto';
import { numberLocale } from '../../../../global/translations/numbers';
import 'chartjs-adapter-date-fns';
import { Component, Element, h, Prop } from '@stencil/core';
import type { ChartData, ChartOptions, ChartType } from 'chart.js';
import { dateLocaleFor } from '../../../../global/translations/date-locales';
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

  private hasTimeAxis = () => this.options?.scales?.x?.type === 'time';

  /** A canvas says nothing to a screen reader, but what stands inside it is read out. */
  private renderFigures() {
    const { datasets = [], labels = [] } = this.data ?? {};
    return datasets.map(({ data, label }) => (
      <ul aria-label={label}>
        {data.map((point, index) => (
          <li>{describePoint(point, labels[index], this.hasTimeAxis())}</li>
        ))}
      </ul>
    ));
  }

  render() {
    // Reading the scheme here is what draws the chart anew when it changes.
    return <canvas data-scheme={uiPreferencesStore.prefersDark ? 'dark' : 'light'}>{this.renderFigures()}</canvas>;
  }
}

/** A point is a figure that belongs to a label, or a record that holds both. */
function describePoint(point: unknown, label: unknown, isOnTimeAxis: boolean): string {
  const [place, ...figures] = typeof point === 'object' && point ? Object.values(point) : [label, point];
  const moment = isOnTimeAxis && typeof place === 'number' ? new Date(place) : place;
  const parts = [label ?? moment, ...figures];
  return parts
    .flatMap((part) => (part instanceof Date ? part.toLocaleDateString(numberLocale()) : (part ?? [])))
    .join(': ');
}
