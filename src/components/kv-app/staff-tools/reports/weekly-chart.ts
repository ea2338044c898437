/*
 * Turns weekly rows into the data and options of a Chart.js bar chart. Both functions must get the
 * same measure, as it selects the points in one and the title in the other. The rows become two
 * sets of bars, with and without challenges, which the options stack week by week.
 */
import type { ChartData, ChartDataset, ChartOptions } from 'chart.js';
import type { ReportRange, WeekEndRow, WeeklyRow } from '../../../../global/staff-reports/report-rows';
import { activationPoints, type WeeklyMeasure, weeklyPoints } from '../../../../global/staff-reports/weekly-figures';

export const MEASURES: [WeeklyMeasure, string][] = [
  ['people', 'Unique People Working Out'],
  ['minutes', 'Total Minutes'],
  ['workouts', 'Total Workouts'],
];

const TITLES: Record<WeeklyMeasure, string> = {
  people: 'Unique People Working Out Per Week',
  minutes: 'Total Time Worked Out Per Week (Minutes)',
  workouts: 'Number of Workouts Per Week',
};

/** The licences count people, so their line goes with that measure alone. */
export function weeklyChartData(
  rows: WeeklyRow[],
  weekEnds: WeekEndRow[],
  range: ReportRange,
  measure: WeeklyMeasure,
): ChartData {
  // Both sets are taken from the same rows and range; withChallenges alone tells them apart.
  const bars = (label: string, backgroundColor: string, withChallenges: boolean): ChartDataset => ({
    label,
    backgroundColor,
    barPercentage: 1,
    data: weeklyPoints(rows, range, measure, withChallenges),
  });
  // Its own type makes this set a line within the bar chart.
  const activations: ChartDataset = {
    type: 'line',
    label: 'Total Activations',
    borderColor: 'red',
    backgroundColor: 'red',
    data: activationPoints(weekEnds),
  };
  const members = [bars('With Challenges', '#ff7b00', true), bars('Without Challenges', '#0a8ee6', false)];
  // Chart.js draws the first dataset on top by default, so the line stays visible over the bars.
  return { datasets: measure === 'people' ? [activations, ...members] : members };
}

/**
 * Rounding to the week brings both sets to the same x value, which stacking needs: 12 workouts
 * with challenges and 30 without reach 42. A precision of 0 keeps the ticks whole.
 */
export const weeklyChartOptions = (measure: WeeklyMeasure): ChartOptions => ({
  plugins: { legend: { display: true }, title: { display: true, text: TITLES[measure] } },
  scales: {
    x: {
      type: 'time',
      stacked: true,
      time: { unit: 'week', round: 'week', tooltipFormat: 'MMM d', displayFormats: { week: 'MMM d' } },
    },
    y: { stacked: true, beginAtZero: true, ticks: { precision: 0 } },
  },
});
