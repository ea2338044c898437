import { bodyPartSides, sideOf } from '../body/body-parts';
import { type PoseData, readVisible } from '../body/pose-data';
import type { ExerciseEmitter } from '../events';
import type { CoachingCriterion } from '../records';

/** One side of a coached area. */
interface CoachingSlot {
  criterion: CoachingCriterion;
  key: string;
  /** The time of the latest frame beyond the goal, for as long as the side stays there. */
  badTimer?: number;
}

/** Remembers from frame to frame which sides are beyond their goals. */
export class Coach {
  private readonly slots: CoachingSlot[];

  constructor(
    criteria: CoachingCriterion[],
    private readonly events: ExerciseEmitter,
  ) {
    this.slots = criteria.flatMap((criterion) => bodyPartSides(criterion.coachArea).map((key) => ({ criterion, key })));
  }

  trackCoachingTimers(pose: PoseData, now: number) {
    for (const slot of this.slots) {
      const { dataKey, goals, type } = slot.criterion;
      const [reading] = readVisible(pose, slot.key, dataKey);
      if (!reading) {
        slot.badTimer = undefined;
        continue;
      }
      const excess = type === 'max' ? reading.value - goals.beginner : goals.beginner - reading.value;
      if (excess > 0) slot.badTimer = now;
      else if (excess < 0) slot.badTimer = undefined;
    }
  }

  clearTimers() {
    for (const slot of this.slots) slot.badTimer = undefined;
  }

  emitCoaching() {
    for (const { criterion, key, badTimer } of this.slots) {
      if (badTimer === undefined) continue;
      this.events.emit('coaching', {
        lastTimeThresholdCrossed: badTimer,
        side: sideOf(key),
        coachingCriteria: criterion,
        coachArea: criterion.coachArea,
      });
    }
  }
}
