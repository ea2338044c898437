/*
 * Keeps one table of what each challenge type counts, and derives the types, the list of goal
 * fields and the lookups from it. A type added to the table therefore reaches `ChallengeType`,
 * `GoalField` and `GOAL_FIELDS` by itself. The lookups go through `typeRecord` and accept a
 * missing type, for which they answer undefined, null or a default instead of throwing.
 */
import { distanceUnitKey } from '../steps/distances';
import type { TotalField } from './challenge-participants';

/**
 * Distance belongs to the steps format as well, which is what `requiresConnectedSteps` goes by.
 */
export type ChallengeFormat = 'workouts' | 'steps';

export type ChallengeDistanceUnit = 'miles' | 'kilometers';

/** What a challenge can count, with the fields and the text keys that belong to each. */
export const CHALLENGE_TYPES = {
  minutes: {
    format: 'workouts',
    goal: 'minutesGoal',
    perMemberGoal: 'perMemberMinutesGoal',
    total: 'totalMinutes',
    icon: 'workouts',
    texts: { unit: 'MINUTE', total: 'TOTAL_MINUTES', perMember: 'MINUTE_PER_MEMBER' },
  },
  collection: {
    format: 'workouts',
    goal: 'collectionWorkoutsGoal',
    perMemberGoal: 'perMemberCollectionWorkoutsGoal',
    total: 'totalCollectionWorkouts',
    icon: 'workouts',
    texts: { unit: 'WORKOUTS', total: 'TOTAL_CHALLENGE_WORKOUTS', perMember: 'WORKOUTS_PER_MEMBER' },
  },
  workouts: {
    format: 'workouts',
    goal: 'workoutsGoal',
    perMemberGoal: 'perMemberWorkoutsGoal',
    total: 'totalWorkouts',
    icon: 'flame',
    texts: { unit: 'WORKOUTS', total: 'TOTAL_ACTIVITIES', perMember: 'ACTIVITIES_PER_MEMBER' },
  },
  activeDays: {
    format: 'workouts',
    goal: 'activeDaysGoal',
    perMemberGoal: 'perMemberActiveDaysGoal',
    total: 'totalActiveDays',
    icon: 'workouts',
    texts: { unit: 'ACTIVE_DAYS', total: 'TOTAL_ACTIVE_DAYS', perMember: 'ACTIVE_DAYS_PER_MEMBER' },
  },
  steps: {
    format: 'steps',
    goal: 'stepsGoal',
    perMemberGoal: 'perMemberStepsGoal',
    total: 'totalSteps',
    icon: 'steps',
    texts: { unit: 'STEPS', total: 'TOTAL_STEPS', perMember: 'STEPS_PER_MEMBER' },
  },
  distance: {
    format: 'steps',
    goal: 'distanceGoal',
    perMemberGoal: 'perMemberDistanceGoal',
    total: 'totalDistanceMeters',
    icon: 'walk-sharp',
    texts: { unit: 'MILES', total: 'TOTAL_DISTANCE', perMember: 'MILES_PER_MEMBER' },
  },
} as const;

export type ChallengeType = keyof typeof CHALLENGE_TYPES;

/**
 * The union of the table's entries. Because of `as const` their strings stay literal, so field
 * names taken from it are checked against the records they index.
 */
type TypeRecord = (typeof CHALLENGE_TYPES)[ChallengeType];

/**
 * Covers the total and the per-member goal of every type.
 */
export type GoalField = TypeRecord['goal' | 'perMemberGoal'];

/** A total goal of 0 is none: the goal per member then counts for each of them. */
export type ChallengeGoals = Partial<Record<GoalField, number>>;

/**
 * The same names at runtime, in the table's order, each type's total goal before its goal per
 * member.
 */
export const GOAL_FIELDS: GoalField[] = Object.values(CHALLENGE_TYPES).flatMap((type) => [
  type.goal,
  type.perMemberGoal,
]);

/**
 * Just the two fields that the lookups need, or null, so a challenge that is still absent can be
 * passed as it is.
 */
type Typed = { challengeType?: ChallengeType; challengeDistanceUnit?: ChallengeDistanceUnit } | null;

/**
 * The cast lets a plain string index the table; the return type keeps callers aware that there may
 * be no entry.
 */
const typeRecord = (type?: string): TypeRecord | undefined => CHALLENGE_TYPES[type as ChallengeType];

export const getTotalKeyForStatType = (type?: string): TotalField | undefined => typeRecord(type)?.total;

export const getChallengeGoalField = (challenge?: Typed) => typeRecord(challenge?.challengeType)?.goal;

/**
 * Null rather than undefined when there is no type; `getPerMemberGoal` treats both as no field.
 */
export const getPerMemberGoalField = (challenge?: Typed) => typeRecord(challenge?.challengeType)?.perMemberGoal ?? null;

/** Their amounts come from the step source that the member has connected. */
export const requiresConnectedSteps = (type?: string): boolean => typeRecord(type)?.format === 'steps';

/**
 * Without a known type the workouts icon stands in.
 */
export const getChallengeTypeIcon = (type?: string) => typeRecord(type)?.icon ?? 'workouts';

/**
 * For a distance the table's own unit text is bypassed, as it names miles alone.
 */
export const challengeUnitKey = (type?: string, distanceUnit?: ChallengeDistanceUnit): string | undefined =>
  type === 'distance' ? distanceUnitKey(distanceUnit) : typeRecord(type)?.texts.unit;

export const challengeTotalKey = (challenge?: Typed): string | undefined =>
  typeRecord(challenge?.challengeType)?.texts.total;

/**
 * The table holds the text for miles, so kilometres are the exception. A distance challenge
 * without a unit reads as miles.
 */
export const challengePerMemberKey = (challenge?: Typed): string | undefined =>
  challenge?.challengeType === 'distance' && challenge.challengeDistanceUnit === 'kilometers'
    ? 'KILOMETERS_PER_MEMBER'
    : typeRecord(challenge?.challengeType)?.texts.perMember;
