import type { Side } from '../body/body-parts';
import type { Reading } from '../body/pose-data';
import type { Position } from '../records';

/** How far a body has come in going back and forth between two positions. */
interface Alternation extends Record<Side, Position | 'either'> {
  /** Where the body as a whole was last. `left` and `right` say where each side can arrive next. */
  reached: Position;
}

/** Everybody starts by going to B, so that standing there is no repetition. */
export const START: Alternation = { reached: 'b', left: 'b', right: 'b' };

interface Thresholds {
  upper: number;
  lower: number;
}

interface Step {
  arrivals: { side?: Side; position: Position }[];
  /** Where the body as a whole went in this frame. Never set for sides that go separately. */
  movedTo?: Position;
  changes: Partial<Alternation>;
}

const opposite = (position: Position): Position => (position === 'a' ? 'b' : 'a');

/** What one frame does to an alternation. A part without sides takes the place of the left one. */
export function advance(
  before: Alternation,
  readings: Reading[],
  { upper, lower }: Thresholds,
  separately = false,
): Step {
  const isAt = (position: Position, value: number) => (position === 'a' ? value > upper : value < lower);
  const arrivals: Step['arrivals'] = [];
  const changes: Step['changes'] = {};

  for (const { side, value } of readings) {
    const expected = before[side ?? 'left'];
    const candidates = expected === 'either' ? [before.reached, opposite(before.reached)] : [expected];
    const position = candidates.find((candidate) => isAt(candidate, value));
    if (!position) continue;
    arrivals.push({ side, position });
    changes[side ?? 'left'] = opposite(position);
  }

  const movedTo = opposite(before.reached);
  if (separately || !arrivals.some(({ position }) => position === movedTo)) return { arrivals, changes };

  // On a slow device the next frame may show the body at the other end already, so either end is an arrival now.
  // Only a side that still lags at the old end has to follow first, or it would turn the same repetition into two.
  const after: Alternation = { reached: movedTo, left: 'either', right: 'either' };
  for (const { side, value } of readings) {
    if (isAt(before.reached, value)) after[side ?? 'left'] = movedTo;
  }
  return { arrivals, movedTo, changes: after };
}
