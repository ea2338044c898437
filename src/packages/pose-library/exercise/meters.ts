/*
 * Turns each visible side's reading into a fill level and emits it, marking the highest and lowest
 * side of each criterion as well. It keeps no state, so the meters run whether or not counting is
 * on.
 */
import { type PoseData, readVisible } from '../body/pose-data';
import type { ExerciseEmitter } from '../events';
import { COUNT_THRESHOLD_KEYS, type RepCriterion } from '../records';

/** Where a value lies between two bounds, from 0 to 100. */
function rangeMeter(value: number, lower: number, upper: number): number {
  // Equal bounds end in one of these two returns, so the division never meets a zero range.
  if (value >= upper) return 100;
  if (value <= lower) return 0;
  return Math.round(((value - lower) / (upper - lower)) * 100);
}

/** Fills towards the position that counts; towards B where both do. */
const meterOf = (value: number, { countThreshold, thresholdA, thresholdB }: RepCriterion) =>
  countThreshold === 'a' ? rangeMeter(value, thresholdB, thresholdA) : rangeMeter(-value, -thresholdA, -thresholdB);

export function emitExerciseMeters(events: ExerciseEmitter, slug: string, criteria: RepCriterion[], pose: PoseData) {
  for (const criterion of criteria) {
    const { bodyPart, dataKey, countThreshold, countSidesSeparately } = criterion;
    if (!COUNT_THRESHOLD_KEYS.includes(countThreshold)) continue;

    const readings = readVisible(pose, bodyPart, dataKey);
    // Counting at "b" mirrors the scale by negation: with thresholds 160 and 80, a value of 100
    // becomes -100 between -160 and -80, which is 75.
    const meters = readings.map(({ value }) => meterOf(value, criterion));
    meters.forEach((meter, index) => {
      const event = { slug, bodyPart: readings[index].key, countSidesSeparately, meter };
      events.emit('exercise-meter', { ...event, type: 'body-part' });
      if (meter === Math.max(...meters)) events.emit('exercise-meter', { ...event, type: 'max' });
      if (meter === Math.min(...meters)) events.emit('exercise-meter', { ...event, type: 'min' });
    });
  }
}
