/*
 * Adds up a member's workouts and steps over a range of days, from month documents already loaded.
 * Workouts are picked by their moment, whichever month holds them, while steps are looked up day
 * by day under their day key. The step totals then feed the daily average, which treats today
 * apart.
 */
import { eachDayOfInterval, endOfDay } from 'date-fns';
import { today } from '../clock/clock';
import { toDayKey } from '../clock/days';
import { type StepTotals, sumSteps } from '../steps/step-log';
import { sumOf } from '../utils/numbers';
import { logsOfMonths, type StatsByMonth } from './member-months';

export interface ActivityTotals extends StepTotals {
  workoutCount: number;
  workoutMinutes: number;
  activeStepDays: number;
  /**
   * Steps per day with steps, not per calendar day of the range.
   */
  dailyAverageSteps: number;
}

/** What the member did from a moment to the end of a day. Steps count by whole days. */
export function getMemberStatsInRange(memberStats: StatsByMonth | undefined, from: Date, to: Date): ActivityTotals {
  const logs = logsOfMonths(Object.values(memberStats ?? {}), from, endOfDay(to));
  // A range that ends before it begins has no days; eachDayOfInterval is not left to deal with
  // one. Days without a step log are dropped.
  const days =
    from <= to ? eachDayOfInterval({ start: from, end: to }).flatMap((day) => stepsOn(memberStats, day) ?? []) : [];
  const { stepCount, distanceMeters } = sumSteps(days);
  const activeStepDays = days.filter((day) => day.stepCount).length;
  const stepsToday = from <= today() && today() <= to ? stepsOn(memberStats, today())?.stepCount : 0;
  return {
    workoutCount: logs.length,
    workoutMinutes: sumOf(logs, (log) => log.minutesCompleted),
    stepCount,
    distanceMeters,
    activeStepDays,
    dailyAverageSteps: dailyAverage(stepCount, activeStepDays, stepsToday),
  };
}

function stepsOn(memberStats: StatsByMonth | undefined, day: Date): StepTotals | undefined {
  const dayKey = toDayKey(day);
  return memberStats?.[dayKey.slice(0, 7)]?.stepLogs?.[dayKey];
}

/** A day that is still under way never lowers the average. */
function dailyAverage(steps: number, days: number, stepsToday = 0): number {
  if (!days) return 0;
  // Without steps today, today isn't among the counted days, so there is nothing to take out. If
  // it is the only counted day, leaving it out would divide by zero.
  const beforeToday = stepsToday && days > 1 ? (steps - stepsToday) / (days - 1) : 0;
  return Math.round(Math.max(steps / days, beforeToday));
}
