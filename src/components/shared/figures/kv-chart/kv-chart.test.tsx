/*
 * Mounts the chart element and checks it through the Chart.js instance bound to its canvas, so the
 * tests see what was drawn and not just the markup. They cover new data, differences by chart
 * type, size and colour scheme, and leaving and rejoining the page.
 */
import { afterEach, describe, expect, h, it, render } from '@stencil/vitest';
import Chart from 'chart.js/auto';
import { uiPreferencesStore } from '../../../../stores/ui-preferences';
import { askForReducedMotion } from '../../testing/reduced-motion';
import './kv-chart';

const steps = (data: number[]) => ({ labels: ['2025-03-01', '2025-03-02'], datasets: [{ label: 'Steps', data }] });

/**
 * Hands back `chart` as a lookup, not an instance: each call asks Chart.js again, so it yields
 * undefined once the chart is destroyed.
 */
async function renderChart(type: HTMLKvChartElement['type'], options?: HTMLKvChartElement['options']) {
  const { root, setProps } = await render<HTMLKvChartElement>(
    <kv-chart
      type={type}
      data={steps([3, 8])}
      options={options}
      style={{ width: '300px', '--kv-text-quiet': 'black' }}
    />,
  );
  return { root, setProps, chart: () => Chart.getChart(root.querySelector('canvas') as HTMLCanvasElement) };
}

describe('kv-chart', () => {
  afterEach(() => {
    // The tests share this store, so a dark scheme left on would reach the next one.
    uiPreferencesStore.prefersDark = false;
  });

  it('draws new data into the same chart, with days on a time axis and figures for a screen reader', async () => {
    const { root, setProps, chart } = await renderChart('line', {
      scales: { x: { type: 'time', time: { unit: 'day' } } },
    });
    const first = chart();
    await setProps({ data: steps([0, 900]) });
    expect(chart()).toBe(first);
    expect(chart()?.scales.y.max).toBe(900);
    expect(chart()?.scales.x.ticks.map(({ label }) => label)).toEqual(['Mar 1', 'Mar 2']);
    // The first day's 0 gets no list item, so only March 2 is left.
    expect(root.querySelector('[aria-label="Steps"]')?.textContent).toBe('March 2, 2025: 900');
  });

  it('draws no axis under a doughnut, and doesn’t move for whoever wants less of that', async () => {
    askForReducedMotion();
    const { chart } = await renderChart('doughnut');
    expect(chart()?.scales).toEqual({});
    expect(chart()?.options.animation).toBe(false);
  });

  it('follows its size and the colour scheme', async () => {
    const { root, chart } = await renderChart('bar');
    root.style.width = '200px';
    await expect.poll(() => chart()?.width).toBe(200);
    // Setting the property renders nothing by itself. The store's change does, and the colours are
    // read again then, so the property has to come first.
    root.style.setProperty('--kv-text-quiet', 'white');
    uiPreferencesStore.prefersDark = true;
    await expect.poll(() => chart()?.options.scales?.y?.ticks?.color).toBe('white');
  });

  it('releases its chart when it leaves the page, and draws again when it comes back', async () => {
    const { root, chart } = await renderChart('bar');
    const place = root.parentElement;
    root.remove();
    // No polling here: disconnectedCallback destroys the chart during remove().
    expect(chart()).toBeUndefined();
    place?.append(root);
    await expect.poll(chart).toBeDefined();
  });
});
