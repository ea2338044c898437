import type { StepTotals } from '../steps/step-log';

/** The kinds of activity that reports tell apart. */
export const REPORT_TYPES = [
  'strength',
  'yoga',
  'cardio',
  'stretching',
  'other',
  'meditation',
  'nutrition',
  'assessment',
] as const;

export type ReportType = (typeof REPORT_TYPES)[number];

export interface WorkoutDayStats {
  workoutCount: number;
  meditationCount: number;
  assessmentCount: number;
}

export interface LearningDayStats {
  /** Spelt so wherever it is kept, unlike the total. */
  learningLibaryViews: number;
  learningLibraryMinutes: number;
}

/**
 * One member's activity over the period of a report. Days are "yyyy-MM-dd". Steps are only summed: no report shows them
 * by day, and keeping them so would be most of the work for a large organisation.
 */
export interface MemberStats extends WorkoutDayStats, StepTotals {
  /** Days with activity of any kind. */
  activeDaysCount: number;
  /** The minutes of what `workoutCount` counts. */
  activeMinutes: number;
  meditationMinutes: number;
  assessmentMinutes: number;
  learningLibraryMinutes: number;
  learningLibraryViews: number;
  workoutSlugCount: Record<string, number>;
  workoutTypeCount: Record<ReportType, number>;
  workoutsByDate: Record<string, WorkoutDayStats>;
  learningLibraryByDate: Record<string, LearningDayStats>;
}

/** By uid. */
export type StatsByUser = Record<string, MemberStats>;

export const countByType = (count: (type: ReportType) => number) =>
  Object.fromEntries(REPORT_TYPES.map((type) => [type, count(type)])) as Record<ReportType, number>;

/** Without a prototype the engine makes a hash table of it at once, which takes a year of days far faster. */
const emptyMap = <Value>(): Record<string, Value> => Object.create(null);

export const emptyMemberStats = (): MemberStats => ({
  activeDaysCount: 0,
  activeMinutes: 0,
  workoutCount: 0,
  meditationCount: 0,
  meditationMinutes: 0,
  assessmentCount: 0,
  assessmentMinutes: 0,
  learningLibraryMinutes: 0,
  learningLibraryViews: 0,
  stepCount: 0,
  distanceMeters: 0,
  workoutSlugCount: emptyMap(),
  workoutTypeCount: countByType(() => 0),
  workoutsByDate: emptyMap(),
  learningLibraryByDate: emptyMap(),
});

/** A row of a report: the member with every figure, which is 0 for who did nothing. */
export const withDefaultMemberStats = <Member extends object>(
  member: Member,
  stats?: Partial<MemberStats>,
): Member & MemberStats => ({ ...member, ...emptyMemberStats(), ...stats });

/** The members in their order, each with their figures. Who is only invited has no uid yet. */
export const mergeMemberStats = <Member extends { uid: string | null }>(statsByUid: StatsByUser, members: Member[]) =>
  members.map((member) => withDefaultMemberStats(member, member.uid ? statsByUid[member.uid] : undefined));
