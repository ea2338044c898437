import type { ChartDataset, ChartOptions } from 'chart.js';
import { parseDayStart } from '../clock/days';
import { formatDate, localPattern } from '../translations/dates';
import { translate } from '../translations/translate';
import { countable } from '../utils/numbers';
import { getThemeTextColor } from '../utils/page';
import { distanceUnitKey, metersToUnit } from './distances';
import type { StepEntry } from './step-log';
import type { StepSegment, StepView } from './step-views';

type DistanceUnit = string | null | undefined;

/** `x` is the start of the day in milliseconds. */
type Point = { x: number; y: number };

const DEFAULT_DAILY_STEP_GOAL = 10_000;

/** A canvas can't read the theme's tokens; these colours hold on light and on dark. */
const VIEWS = {
  steps: { title: 'STEPS', total: 'TOTAL_STEPS', color: '#ef4852' },
  distance: { title: 'DISTANCE', total: 'TOTAL_DISTANCE', color: '#0a8ee6' },
};
const GOAL_COLOR = '#bbb';

export const stepChartTitle = (view: StepView): string => translate(VIEWS[view].title);

export const stepTotalLabel = (view: StepView): string => translate(VIEWS[view].total);

export const stepChartColor = (view: StepView): string => VIEWS[view].color;

export const stepChartUnitLabel = (view: StepView, unit: DistanceUnit): string =>
  translate(view === 'steps' ? 'STEPS' : distanceUnitKey(unit));

export const stepChartValue = (view: StepView, entry: StepEntry, unit: DistanceUnit): number =>
  view === 'steps' ? countable(entry.stepCount) : metersToUnit(countable(entry.distanceMeters), unit);

export const stepTooltipValue = (view: StepView, value: string, unit: DistanceUnit): string =>
  view === 'steps' ? value : value + translate(unit === 'kilometers' ? 'KILOMETERS_ABRV' : 'MILES_ABRV');

export const stepTooltipDateFormat = (segment: StepSegment): string =>
  segment === 'year' ? 'MMM' : localPattern('MMM d');

/** Such as "Mar 3 - Mar 9", "March" or "2024". */
export function stepRangeLabel(start: Date | number, end: Date | number, segment: StepSegment = 'week'): string {
  if (segment === 'week') return [start, end].map((day) => formatDate(day, 'MMM d')).join(' - ');
  return formatDate(start, segment === 'month' ? 'MMMM' : 'yyyy') ?? '';
}

const pointAt = ({ stepDay }: StepEntry, y: number): Point => ({ x: Number(parseDayStart(stepDay)), y });

export function stepChartDatasets(view: StepView, entries: StepEntry[], unit: DistanceUnit) {
  const bars: ChartDataset<'bar', Point[]> & { fill: string } = {
    type: 'bar',
    label: stepChartTitle(view),
    backgroundColor: stepChartColor(view),
    borderColor: stepChartColor(view),
    fill: 'origin',
    borderRadius: 5,
    maxBarThickness: 36,
    data: entries.map((entry) => pointAt(entry, stepChartValue(view, entry, unit))),
  };
  return [bars];
}

/** The dashed line across the bars. */
export function stepGoalDataset(entries: StepEntry[], dailyStepGoal?: number | null): ChartDataset<'line', Point[]> {
  return {
    type: 'line',
    label: translate('DAILY_STEP_GOAL'),
    backgroundColor: GOAL_COLOR,
    borderColor: GOAL_COLOR,
    borderDash: [5, 15],
    pointRadius: 0,
    borderWidth: 2,
    // A stack of its own, or it would ride on top of the bars.
    stack: 'goal',
    order: -1,
    spanGaps: true,
    data: entries.map((entry) => pointAt(entry, dailyStepGoal || DEFAULT_DAILY_STEP_GOAL)),
  };
}

/** For a time axis between two moments in milliseconds. The text colour is that of the theme at the time of the call. */
export function stepChartOptions(
  view: StepView,
  unit: DistanceUnit,
  min: number,
  max: number,
  segment: StepSegment = 'week',
): ChartOptions<'bar'> {
  const color = getThemeTextColor();
  const timePerBar = segment === 'year' ? 'month' : 'day';
  return {
    responsive: true,
    plugins: {
      legend: { display: false },
      title: { display: false },
      tooltip: {
        yAlign: 'bottom',
        titleAlign: 'center',
        bodyAlign: 'center',
        titleFont: { weight: 'normal' },
        bodyFont: { weight: 'bold' },
        displayColors: false,
        callbacks: { label: ({ formattedValue }) => stepTooltipValue(view, formattedValue, unit) },
      },
    },
    scales: {
      x: {
        type: 'time',
        min,
        max,
        stacked: true,
        time: {
          unit: timePerBar,
          round: timePerBar,
          displayFormats: { day: segment === 'month' ? 'd' : 'eeeee', month: 'MMM', year: 'yyyy' },
          tooltipFormat: stepTooltipDateFormat(segment),
        },
        grid: { display: false },
        ticks: { color, maxRotation: 0, autoSkipPadding: 10 },
      },
      // Whole numbers by precision: a step size of 1 would have the chart work out a tick for every step walked.
      y: {
        stacked: true,
        beginAtZero: true,
        // A period without data would be measured in parts of a step.
        suggestedMax: view === 'steps' ? 1000 : 1,
        position: 'right',
        ticks: { color, precision: 0, maxTicksLimit: 6 },
      },
    },
  };
}
