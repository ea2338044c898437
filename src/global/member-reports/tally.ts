/** Adds one log or one day's steps to a member's figures, in place: a large organisation has a million of them a year. */

import { isDayKey, toDayKey } from '../clock/days';
import type { StepTotals } from '../steps/step-log';
import { countable } from '../utils/numbers';
import type { LearningLibraryLog, WorkoutLog } from '../workout-logs/workout-log';
import { type MemberStats, REPORT_TYPES, type ReportType, type WorkoutDayStats } from './report-figures';

/** The minutes are the caller's to add: reports differ in where they count. */
export function tallyWorkout(stats: MemberStats, log: WorkoutLog, counter: keyof WorkoutDayStats) {
  const day = dayOf(log);
  (stats.workoutsByDate[day] ?? beginWorkoutDay(stats, day))[counter]++;
  stats[counter]++;
  const { slug } = log;
  if (isText(slug)) stats.workoutSlugCount[slug] = countable(stats.workoutSlugCount[slug]) + 1;
  tallyType(stats, log);
}

function beginWorkoutDay(stats: MemberStats, day: string): WorkoutDayStats {
  if (!stats.learningLibraryByDate[day]) stats.activeDaysCount++;
  const counts = { workoutCount: 0, meditationCount: 0, assessmentCount: 0 };
  stats.workoutsByDate[day] = counts;
  return counts;
}

/** After all logs of the member, which have counted their own days. */
export function tallySteps(stats: MemberStats, day: string, steps?: Partial<StepTotals>) {
  const stepCount = countable(steps?.stepCount);
  const distanceMeters = countable(steps?.distanceMeters);
  if (stepCount || distanceMeters) noteActiveDay(stats, day);
  stats.stepCount += stepCount;
  stats.distanceMeters += distanceMeters;
}

export function tallyLearning(stats: MemberStats, log: LearningLibraryLog) {
  const day = dayOf(log);
  const minutes = countable(log.minutesCompleted);
  noteActiveDay(stats, day);
  stats.learningLibraryByDate[day] ??= { learningLibaryViews: 0, learningLibraryMinutes: 0 };
  stats.learningLibraryByDate[day].learningLibaryViews++;
  stats.learningLibraryByDate[day].learningLibraryMinutes += minutes;
  stats.learningLibraryViews++;
  stats.learningLibraryMinutes += minutes;
  tallyType(stats, log);
}

/** Members write their logs. A record in place of a text may throw where it becomes a key, and end everybody's report. */
const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** The day on the member's own clock. The text is checked before it becomes a key. */
export function dayOf({ createdOn, timestampMillis }: WorkoutLog): string {
  const day = isText(createdOn) ? createdOn.slice(0, 10) : '';
  return isDayKey(day) ? day : toDayKey(countable(timestampMillis));
}

/** Before the activity is entered: only the first of a day counts it. */
function noteActiveDay(stats: MemberStats, day: string) {
  if (!stats.workoutsByDate[day] && !stats.learningLibraryByDate[day]) stats.activeDaysCount++;
}

const KNOWN_TYPES = new Map<unknown, ReportType>(REPORT_TYPES.map((type) => [type, type]));

function tallyType(stats: MemberStats, { type }: WorkoutLog) {
  stats.workoutTypeCount[KNOWN_TYPES.get(type) ?? 'other']++;
}
