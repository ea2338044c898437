export const POSITION_KEYS = ['up', 'down', 'forward', 'back'] as const;
export const COUNT_THRESHOLD_KEYS = ['a', 'b', 'both'] as const;

/** The two ends of a movement: "a" lies above the upper threshold, "b" below the lower one. */
export type Position = 'a' | 'b';

/** One counted movement. Thresholds are in the unit of the measure: degrees, metres or a ratio. */
export interface RepCriterion {
  /** Without a side: "knee" is read on both. */
  bodyPart: string;
  dataKey: string;
  thresholdA: number;
  positionA: string;
  thresholdB: number;
  positionB: string;
  /** Where an arrival is a repetition. */
  countThreshold: (typeof COUNT_THRESHOLD_KEYS)[number];
  countSidesSeparately?: boolean;
  /** The threshold that `thresholdZoneStart` replaces to tell a shallow attempt. */
  targetThresholdZone?: Position;
  thresholdZoneStart?: number;
}

/** Must hold, on both sides, for anything to count. */
export interface PositionCriterion {
  bodyPart: string;
  dataKey: string;
  threshold: number;
  type: 'max' | 'min';
}

/** A measure that is coached while it is beyond its goal. */
export interface CoachingCriterion {
  /** A body part, or one side of it: "knee" or "knee_left". */
  coachArea: string;
  dataKey: string;
  /** Everybody is coached as a beginner. */
  goals: { beginner: number; intermediate: number; advanced: number };
  type: 'max' | 'min';
}

export interface Criteria {
  repCriteria: RepCriterion[];
  positionCriteria: PositionCriterion[];
  coachingCriteria: CoachingCriterion[];
}

interface ContentRecord {
  id?: string;
  slug: string;
  name: string;
  releaseTimestamp?: number;
  isAlpha?: boolean;
  isBeta?: boolean;
  isDev?: boolean;
  isKids?: boolean;
  isProd?: boolean;
}

/** A measured exercise, assessmentExercises/{id}. Its slug is that of the catalogue's exercise. */
export interface AssessmentExerciseObject extends ContentRecord, Partial<Criteria> {
  dataType?: 'assessmentExercises';
  /** Seconds. */
  defaultExerciseLength?: number | string;
}

/** assessments/{id} */
export interface Assessment extends ContentRecord {
  dataType?: 'assessments';
  description?: string;
  /** Slugs of assessment exercises, in the order in which they are done. */
  exercises?: string[];
}

/** One second of a run. A segment is a lead-in or an exercise. */
export interface AssessmentSecond {
  /** Left in the segment: from `maxSeconds` down to 1. */
  second: number;
  maxSeconds: number;
  secondType: 'lead-in' | 'exercise';
  slug: string;
  /** The cues that start now, one after the other. */
  audio?: string[];
}

export interface AssessmentResult {
  exerciseSlug: string;
  reps: number;
  /** The length of the exercise in seconds. */
  totalTime: number;
}
