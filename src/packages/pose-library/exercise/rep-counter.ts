/*
 * Turns the readings of each frame into repetitions, threshold events, praise and correction.
 * `advance` compares the readings with two thresholds and gives back the arrivals of single sides,
 * the move of the whole, and the changes to remember. `countReps` uses the full thresholds,
 * `countTargetZones` an easier one, and the gap between their two counts shows how many attempts
 * fell short.
 */
import { type PoseData, readVisible } from '../body/pose-data';
import type { ExerciseEmitter } from '../events';
import type { Position, RepCriterion } from '../records';
import { advance, START } from './alternation';

/** So many attempts may go uncounted before the member is told to go further. */
const TOLERATED_SHORTFALL = 2;

const counts = ({ countThreshold }: RepCriterion, position: Position) =>
  countThreshold === position || countThreshold === 'both';

const nameOf = ({ positionA, positionB }: RepCriterion, position: Position) =>
  position === 'a' ? positionA : positionB;

function countPositionOf(criterion: RepCriterion): string {
  const { countThreshold } = criterion;
  return countThreshold === 'a' || countThreshold === 'b' ? nameOf(criterion, countThreshold) : 'any';
}

/**
 * Counts repetitions, and attempts that only reach the easier target zone. All criteria share one count, and each
 * sees the values from before the frame: a frame adds one repetition at most.
 */
export class RepCounter {
  count = 0;
  private goodRepStreak = 0;
  private targetZoneCount = 0;
  private reps = START;
  private zones = START;

  constructor(
    private readonly criteria: RepCriterion[],
    private readonly events: ExerciseEmitter,
  ) {}

  countReps(pose: PoseData) {
    const { reps, count, goodRepStreak } = this;
    const addRepetition = () => {
      // Adds to the count from before the frame, so two legs that arrive together take 4 to 5, not
      // to 6. Setting the zone count as well forgives earlier shallow attempts.
      this.count = count + 1;
      this.targetZoneCount = count + 1;
      this.goodRepStreak = goodRepStreak + 1;
      this.events.emit('event-count', this.count);
    };

    for (const criterion of this.criteria) {
      const { bodyPart, dataKey, thresholdA: upper, thresholdB: lower, countSidesSeparately } = criterion;
      const readings = readVisible(pose, bodyPart, dataKey);
      const { arrivals, movedTo, changes } = advance(reps, readings, { upper, lower }, countSidesSeparately);
      this.reps = { ...this.reps, ...changes };

      for (const { side, position } of arrivals) {
        this.events.emit('threshold', {
          repCriteria: criterion,
          position: nameOf(criterion, position),
          side,
          countPosition: countPositionOf(criterion),
        });
      }
      if (movedTo) {
        if (counts(criterion, movedTo)) addRepetition();
        // Also reached at the end that does not count, so a running streak is announced there
        // again.
        this.praise(criterion);
      } else if (countSidesSeparately) {
        for (const { position } of arrivals) {
          if (!counts(criterion, position)) continue;
          addRepetition();
          this.praise(criterion);
        }
      }
    }
  }

  /** Follows `countReps` of the same frame. Sides that count separately get no word about shallow attempts. */
  countTargetZones(pose: PoseData) {
    const { zones, targetZoneCount } = this;
    // Read before this frame's arrival is added. The frame of a counted repetition also arrives in
    // the zone and puts the zone count one ahead, so the shallow descents after it meet 1, 2 and
    // 3, and the third is the first to be told.
    const shortfall = targetZoneCount - this.count;

    for (const criterion of this.criteria) {
      const { bodyPart, dataKey, targetThresholdZone, thresholdZoneStart } = criterion;
      if (!targetThresholdZone || !thresholdZoneStart || criterion.countSidesSeparately) continue;

      // Only one threshold is replaced. With "b" as the zone, a shallow descent arrives early, but
      // the rise still has to reach the full upper threshold.
      const { movedTo, changes } = advance(zones, readVisible(pose, bodyPart, dataKey), {
        upper: targetThresholdZone === 'a' ? thresholdZoneStart : criterion.thresholdA,
        lower: targetThresholdZone === 'b' ? thresholdZoneStart : criterion.thresholdB,
      });
      this.zones = { ...this.zones, ...changes };
      if (!movedTo) continue;

      if (counts(criterion, movedTo)) this.targetZoneCount = targetZoneCount + 1;
      // In a full repetition both followers reach the same end, so nothing is said however large
      // the shortfall is.
      if (movedTo !== this.reps.reached && shortfall > TOLERATED_SHORTFALL) {
        this.goodRepStreak = 0;
        this.events.emit('rep-coaching', { type: 'fail', count: shortfall, repCriteria: criterion });
      }
    }
  }

  private praise(repCriteria: RepCriterion) {
    if (this.goodRepStreak > 0)
      this.events.emit('rep-coaching', { type: 'success', count: this.goodRepStreak, repCriteria });
  }
}
