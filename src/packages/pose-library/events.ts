import type { Side } from './body/body-parts';
import type { PoseEventEmitter } from './emitter';
import type { AssessmentResult, AssessmentSecond, CoachingCriterion, RepCriterion } from './records';

export interface ExerciseEvents {
  /** Everything that is counted came into view, or something left it. */
  'exercise-ready': { slug: string; ready: boolean };
  'event-count': number;
  /** A side arrived at one end of the movement. `countPosition` is "any" where both ends count. */
  threshold: { repCriteria: RepCriterion; position: string; side?: Side; countPosition: string };
  /** `count` is the streak of a success, and the number of shallow attempts of a fail. */
  'rep-coaching': { type: 'success' | 'fail'; count: number; repCriteria: RepCriterion };
  /** 100 at the position that counts. The highest and the lowest side are sent again as "max" and "min". */
  'exercise-meter': {
    slug: string;
    bodyPart: string;
    countSidesSeparately?: boolean;
    meter: number;
    type: 'body-part' | 'max' | 'min';
  };
  coaching: { lastTimeThresholdCrossed: number; side?: Side; coachingCriteria: CoachingCriterion; coachArea: string };
}

export const EXERCISE_EVENT_NAMES = [
  'exercise-ready',
  'event-count',
  'threshold',
  'rep-coaching',
  'exercise-meter',
  'coaching',
] as const;

export type ExerciseEmitter = PoseEventEmitter<ExerciseEvents>;

export interface AssessmentEvents {
  'assessment-start': { assessmentSlug: string };
  'exercise-initialized': { listener: ExerciseEmitter; slug: string };
  'assessment-second': AssessmentSecond;
  'exercise-end': { assessmentSlug: string; exerciseSlug: string };
  /** `totalTime` is in seconds, without pauses. */
  'assessment-end': { assessmentSlug: string; results: AssessmentResult[]; totalTime: number };
}

export type AssessmentEmitter = PoseEventEmitter<AssessmentEvents>;
