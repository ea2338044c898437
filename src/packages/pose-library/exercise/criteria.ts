import { bodyPartSides, measureFor } from '../body/body-parts';
import { type PoseData, readVisible } from '../body/pose-data';
import type { AssessmentExerciseObject, Criteria, PositionCriterion, RepCriterion } from '../records';

/** Form fields have left some numbers in the records as text. A missing one is not a number, and crosses nothing. */
const toNumber = (stored: unknown) => Number.parseFloat(String(stored));

/** An exercise's criteria as the rules need them: every list there, numbers as numbers, measures that exist. */
export function readCriteria(exercise: AssessmentExerciseObject): Criteria {
  return {
    repCriteria: (exercise.repCriteria ?? []).map((criterion) => ({
      ...criterion,
      dataKey: measureFor(criterion.bodyPart, criterion.dataKey),
      thresholdA: toNumber(criterion.thresholdA),
      thresholdB: toNumber(criterion.thresholdB),
      thresholdZoneStart: toNumber(criterion.thresholdZoneStart) || undefined,
    })),
    positionCriteria: (exercise.positionCriteria ?? []).map((criterion) => ({
      ...criterion,
      dataKey: measureFor(criterion.bodyPart, criterion.dataKey),
      threshold: toNumber(criterion.threshold),
    })),
    coachingCriteria: (exercise.coachingCriteria ?? []).map((criterion) => ({
      ...criterion,
      dataKey: measureFor(criterion.coachArea, criterion.dataKey),
      goals: { ...criterion.goals, beginner: toNumber(criterion.goals?.beginner) },
    })),
  };
}

/** One visible side of each movement is enough. */
export const isInView = (criteria: RepCriterion[], pose: PoseData) =>
  criteria.every(({ bodyPart, dataKey }) => readVisible(pose, bodyPart, dataKey).length > 0);

/** A side that is out of view fails. */
export const positionCriteriaMet = (criteria: PositionCriterion[], pose: PoseData) =>
  criteria.every(({ bodyPart, dataKey, threshold, type }) => {
    const holding = readVisible(pose, bodyPart, dataKey).filter(({ value }) =>
      type === 'max' ? value < threshold : value > threshold,
    );
    return holding.length === bodyPartSides(bodyPart).length;
  });
