import { sumOf } from '../utils/numbers';
import type { ReportRange, WeekEndRow, WeeklyRow } from './report-rows';

export type WeeklyMeasure = 'people' | 'minutes' | 'workouts';

interface ChartPoint {
  /** Milliseconds. */
  x: number;
  y: number;
}

/** What one member adds to a week at most, in minutes as in workouts. */
const WEEKLY_CAP = 35;

/** What the report calls the first thirty days. */
const FIRST_WEEKS = 3;

/** The earliest week first. */
function groupByWeek(rows: WeeklyRow[]): [week: string, rows: WeeklyRow[]][] {
  const weeks = new Map<string, WeeklyRow[]>();
  for (const row of rows) {
    const week = row.wk.value.slice(0, 10);
    if (!weeks.get(week)?.push(row)) weeks.set(week, [row]);
  }
  return [...weeks].sort(([a], [b]) => a.localeCompare(b));
}

const countMembers = (rows: WeeklyRow[]) => new Set(rows.map(({ uid }) => uid)).size;

/** Days are compared with times as texts, so a week on the range's first day is left out. */
export function countEngagement(rows: WeeklyRow[], { startDate, endDate }: ReportRange) {
  const weeks = groupByWeek(rows)
    .filter(([week]) => week >= startDate && week <= endDate)
    .map(([, ofWeek]) => ofWeek);
  return {
    first30days: countMembers(weeks.slice(0, FIRST_WEEKS).flat()),
    total: countMembers(weeks.flat()),
    inChallenges: countMembers(weeks.flat().filter((row) => row.active_challenges)),
  };
}

function rowValue(row: WeeklyRow, measure: WeeklyMeasure): number {
  const value = { people: 1, minutes: row.minutes_this_week, workouts: row.workouts_this_week }[measure];
  return Math.min(Number(value), WEEKLY_CAP);
}

/** The weeks of the range, the latest first: the sum of those members who were, or were not, in a challenge. */
export function weeklyPoints(
  rows: WeeklyRow[],
  { startDate, endDate }: ReportRange,
  measure: WeeklyMeasure,
  withChallenges: boolean,
): ChartPoint[] {
  return groupByWeek(rows)
    .map(([week, ofWeek]) => ({
      x: Date.parse(week),
      y: sumOf(ofWeek, (row) => (Boolean(row.active_challenges) === withChallenges ? rowValue(row, measure) : 0)),
    }))
    .filter(({ x }) => x >= Date.parse(startDate) && x <= Date.parse(endDate))
    .reverse();
}

export const activationPoints = (rows: WeekEndRow[]): ChartPoint[] =>
  rows.map((row) => ({ x: Date.parse(row.week_end_date.value), y: row.totalActivatedRedemptions }));
