/*
 * Defines three exercises and one assessment as plain records. The `exercise` helper fills in what
 * the exercises share, so each call gives only its names, its coached posture and the thresholds
 * of its movement. The assessment refers to exercises by slug, so a renamed slug must change in
 * both places.
 */
import type { Assessment, AssessmentExerciseObject, CoachingCriterion, RepCriterion } from './records';

const releaseTimestamp = 1718131484223;

const goalOfAll = (goal: number) => ({ beginner: goal, intermediate: goal, advanced: goal });

/**
 * For a `max` goal `Coach` takes a larger value as bad: a lean of 35 is 5 beyond 30. For a `min`
 * goal it is the reverse: a waist of 130 is 10 beyond 140.
 */
const UPRIGHT_BACK: CoachingCriterion = {
  coachArea: 'back',
  dataKey: 'angleFromVertical',
  goals: goalOfAll(30),
  type: 'max',
};
const STRAIGHT_WAIST: CoachingCriterion = { coachArea: 'waist', dataKey: 'angle', goals: goalOfAll(140), type: 'min' };

function exercise(
  slug: string,
  name: string,
  coaching: CoachingCriterion,
  movement: Omit<RepCriterion, 'dataKey' | 'positionA' | 'positionB'>,
): AssessmentExerciseObject {
  // The type of `movement` leaves out the three fields set before the spread, so a call cannot
  // override them.
  return {
    slug,
    name,
    defaultExerciseLength: 60,
    releaseTimestamp,
    dataType: 'assessmentExercises',
    repCriteria: [{ dataKey: 'angle', positionA: 'up', positionB: 'down', ...movement }],
    positionCriteria: [],
    coachingCriteria: [coaching],
  };
}

/** For callers who bring no exercises of their own. */
export const BUILT_IN_ASSESSMENT_EXERCISES = [
  exercise('squat', 'Squat', UPRIGHT_BACK, {
    bodyPart: 'knee',
    thresholdA: 155,
    thresholdB: 110,
    countThreshold: 'a',
    targetThresholdZone: 'b',
    thresholdZoneStart: 130,
  }),
  exercise('push-up', 'Pushup', STRAIGHT_WAIST, {
    bodyPart: 'elbow',
    thresholdA: 150,
    thresholdB: 120,
    countThreshold: 'a',
    targetThresholdZone: 'a',
    thresholdZoneStart: 140,
  }),
  exercise('running-in-place', 'Running in Place', UPRIGHT_BACK, {
    bodyPart: 'knee',
    thresholdA: 150,
    thresholdB: 100,
    countThreshold: 'b',
    countSidesSeparately: true,
    targetThresholdZone: 'b',
    thresholdZoneStart: 125,
  }),
];

export const BUILT_IN_ASSESSMENTS: Assessment[] = [
  {
    slug: 'basic',
    name: 'Basic Assessment',
    releaseTimestamp,
    dataType: 'assessments',
    exercises: ['squat', 'push-up', 'running-in-place'],
  },
];
