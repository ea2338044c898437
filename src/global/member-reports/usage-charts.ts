import type { Chart, ChartData, ChartOptions } from 'chart.js';
import { eachDayOfInterval } from 'date-fns';
import { parseDayStart, toDayKey } from '../clock/days';
import type { ReportDateRange } from '../date-range/date-range';
import { localPattern } from '../translations/dates';
import { translate } from '../translations/translate';
import { countable, percentOf, sumOf } from '../utils/numbers';
import { getThemeTextColor } from '../utils/page';
import type { MemberStats, ReportType } from './report-figures';

/** A canvas can't read the theme's tokens; these colours hold on light and on dark. */
const USAGE_COLOR = '#0a8ee6';

/** Assessments have no slice. */
const categories = (): [type: ReportType, label: string, color: string][] => [
  ['strength', translate('STRENGTH'), '#60baf8'],
  ['cardio', translate('CARDIO'), '#ff8614'],
  ['yoga', translate('YOGA'), '#ffce00'],
  ['stretching', translate('STRETCHING'), '#47dc80'],
  ['meditation', translate('MEDITATION'), '#ef4852'],
  ['nutrition', translate('NUTRITION_AND_WELLNESS'), '#ED26E7'],
  ['other', translate('OTHER'), '#8e25aa'],
];

/** The members' workouts, meditations and articles on every day of the period, newest first. */
export function createActivityChart(members: Partial<MemberStats>[], range: ReportDateRange): ChartData<'line'> {
  const counts = new Map(
    eachDayOfInterval({ start: range.startDate, end: range.endDate }).map((day) => [toDayKey(day), 0]),
  );
  const add = (day: string, count: number) => counts.set(day, countable(counts.get(day)) + count);
  for (const { workoutsByDate = {}, learningLibraryByDate = {} } of members) {
    for (const [day, done] of Object.entries(workoutsByDate)) add(day, done.workoutCount + done.meditationCount);
    for (const [day, read] of Object.entries(learningLibraryByDate)) add(day, read.learningLibaryViews);
  }
  const days = [...counts.keys()].sort().reverse();
  const data = days.map((day) => ({ x: Number(parseDayStart(day)), y: countable(counts.get(day)) }));
  const look = {
    backgroundColor: USAGE_COLOR,
    borderColor: USAGE_COLOR,
    borderWidth: 1,
    // A line takes two days: one alone is a point.
    pointRadius: days.length > 1 ? 0 : 4,
    fill: 'origin',
  };
  return { labels: days, datasets: [{ label: translate('TOTAL_WORKOUTS'), data, ...look }] };
}

export function dailyUsageChartOptions({ showsLegend = false } = {}): ChartOptions<'line'> {
  const color = getThemeTextColor();
  return {
    responsive: true,
    interaction: { mode: 'index', intersect: false },
    plugins: { legend: { display: showsLegend, labels: { color } } },
    scales: {
      x: {
        type: 'time',
        stacked: true,
        time: { unit: 'day', round: 'day', displayFormats: { day: localPattern('MMM d') }, tooltipFormat: 'PP' },
        grid: { display: false },
        ticks: { color, maxRotation: 0, autoSkipPadding: 12 },
      },
      // Whole numbers by precision: a step size of 1 would make a tick for every workout of an organisation.
      y: { beginAtZero: true, suggestedMax: 2, ticks: { color, precision: 0 } },
    },
  };
}

export function createDonutChart(counts: Partial<Record<ReportType, number>> = {}): ChartData<'doughnut'> {
  const slices = categories();
  return {
    labels: slices.map(([, label]) => label),
    datasets: [
      { data: slices.map(([type]) => countable(counts[type])), backgroundColor: slices.map(([, , color]) => color) },
    ],
  };
}

/** Beside a doughnut there is no room for its legend on a small screen. */
const isSmallScreen = (widest = 576) => matchMedia(`(max-width: ${widest}px)`).matches;

/** Beside a doughnut, a legend would get half the width at most, which cuts long words. */
const AS_WIDE_AS_ITS_WORDS = Number.POSITIVE_INFINITY;

/** A phone may be turned while it shows the chart. */
const renewLegend =
  (optionsNow: () => ChartOptions<'doughnut'>) =>
  ({ options }: Pick<Chart, 'options'>) => {
    if (options.plugins) options.plugins.legend = optionsNow().plugins?.legend;
  };

export const donutChartOptions = (): ChartOptions<'doughnut'> => ({
  responsive: true,
  onResize: renewLegend(donutChartOptions),
  plugins: {
    legend: {
      // These cards share their row with another.
      position: isSmallScreen(767) ? 'bottom' : 'right',
      maxWidth: AS_WIDE_AS_ITS_WORDS,
      labels: { color: getThemeTextColor(), usePointStyle: true, font: { size: 13 } },
    },
    tooltip: {
      callbacks: {
        label: ({ label, parsed, dataset }) => `${label}: ${percentOf(parsed, sumOf(dataset.data, Number))}%`,
      },
    },
  },
});

/** The largest slice first, each labelled with its share of all sessions, of which assessments are a part. */
export function createRankedDonutChart(counts: Partial<Record<ReportType, number>>): ChartData<'doughnut'> {
  const total = sumOf(Object.values(counts), countable);
  const slices = categories()
    .map(([type, label, color]) => ({ label, color, count: countable(counts[type]) }))
    .sort((a, b) => b.count - a.count);
  return {
    labels: slices.map(({ label, count }) => `${label}    ${percentOf(count, total)}%`),
    datasets: [
      { data: slices.map(({ count }) => count), backgroundColor: slices.map(({ color }) => color), hoverOffset: 8 },
    ],
  };
}

export function rankedDonutChartOptions(): ChartOptions<'doughnut'> {
  const isSmall = isSmallScreen();
  return {
    responsive: true,
    onResize: renewLegend(rankedDonutChartOptions),
    layout: { padding: 8 },
    plugins: {
      legend: {
        position: isSmall ? 'bottom' : 'right',
        maxWidth: AS_WIDE_AS_ITS_WORDS,
        align: isSmall ? 'start' : 'center',
        labels: {
          color: getThemeTextColor(),
          usePointStyle: true,
          boxWidth: 10,
          boxHeight: 10,
          padding: isSmall ? 8 : 12,
          font: { size: isSmall ? 12 : 16 },
        },
      },
      tooltip: { callbacks: { label: ({ parsed }) => `  ${translate('SESSION_COUNT', parsed)}` } },
    },
  };
}
