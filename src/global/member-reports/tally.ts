/** Adds one log or one day's steps to a member's figures, in place: a large organisation has a million of them a year. */
import type { StepTotals } from '../steps/step-log';
import { isDayKey, toDayKey } from '../utils/days';
import { countable } from '../utils/numbers';
import type { LearningLibraryLog, WorkoutLog } from '../workout-logs/workout-log';
import { type MemberStats, REPORT_TYPES, type WorkoutDayStats } from './member-stats';

/** The minutes are the caller's to add: reports differ in where they count. */
export function tallyWorkout(stats: MemberStats, log: WorkoutLog, counter: keyof WorkoutDayStats) {
  const day = dayOf(log);
  noteActiveDay(stats, day);
  stats.workoutsByDate[day] ??= { workoutCount: 0, meditationCount: 0, assessmentCount: 0 };
  stats.workoutsByDate[day][counter]++;
  stats[counter]++;
  if (log.slug) stats.workoutSlugCount[log.slug] = countable(stats.workoutSlugCount[log.slug]) + 1;
  tallyType(stats, log);
}

/** Before any log of the member: a day has one step record, so nothing need be looked up to count it. */
export function tallySteps(stats: MemberStats, day: string, steps?: Partial<StepTotals>) {
  const walked = isWhole(steps)
    ? steps
    : { stepCount: countable(steps?.stepCount), distanceMeters: countable(steps?.distanceMeters) };
  if (hasWalked(walked)) stats.activeDaysCount++;
  stats.stepsByDate[day] = walked;
  stats.stepCount += walked.stepCount;
  stats.distanceMeters += walked.distanceMeters;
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

/** The day on the member's own clock. Members write their logs, so the text is checked before it becomes a key. */
export function dayOf({ createdOn, timestampMillis }: WorkoutLog): string {
  const day = String(createdOn).slice(0, 10);
  return isDayKey(day) ? day : toDayKey(countable(timestampMillis));
}

/** Such a record is kept as it is, which spares a copy for every member and day. */
const isWhole = (steps?: Partial<StepTotals>): steps is StepTotals =>
  Number.isFinite(steps?.stepCount) && Number.isFinite(steps?.distanceMeters);

const hasWalked = (steps?: StepTotals) => Boolean(steps?.stepCount || steps?.distanceMeters);

/** Before the activity is entered: only the first of a day counts it. */
function noteActiveDay(stats: MemberStats, day: string) {
  const isCounted = stats.workoutsByDate[day] || stats.learningLibraryByDate[day] || hasWalked(stats.stepsByDate[day]);
  if (!isCounted) stats.activeDaysCount++;
}

function tallyType(stats: MemberStats, { type }: WorkoutLog) {
  stats.workoutTypeCount[REPORT_TYPES.find((known) => known === type) ?? 'other']++;
}
